import type { NormalizedCard } from '@/lib/dozad-cards'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type CardRoleTag, type CardTagMap, effectiveTags } from './card-tags'

/** Derives a One Piece card's roles from its cost, counter, type and effect text. */
export function tagsFromCard(card: NormalizedCard): CardRoleTag[] {
  const { cost } = card
  const counter = card.counter ?? 0
  // Card texts use U+2212 as the minus sign.
  const effect = card.effect?.toLowerCase().replaceAll('\u2212', '-') ?? ''
  const roles: [CardRoleTag, boolean][] = [
    ['Low Cost', cost !== null && cost <= 3],
    ['High Cost', cost !== null && cost >= 7],
    ['Counter', counter > 0],
    ['2k Counter', counter >= 2000],
    ['Event', /event/i.test(card.type ?? '')],
    ['Defensive', effect.includes('blocker')],
    ['Searcher', /look at|reveal|search|top of your deck/.test(effect)],
    ['Removal', /k\.o\.|knock out|return|rest your opponent|-[123]000|minus/.test(effect)],
    ['Finisher', cost !== null && cost >= 8 && counter === 0],
  ]
  return roles.filter(([, applies]) => applies).map(([tag]) => tag)
}

/** Tags the cards that have no tags yet, so that tags set by hand are never replaced. */
export function mergeAutoTags(tags: CardTagMap, lookups: CardLookups): CardTagMap {
  const added = Object.entries(lookups).flatMap(([name, { card }]) => {
    const roles = card && effectiveTags(name, tags).length === 0 ? tagsFromCard(card) : []
    return roles.length > 0 ? [[name.toLowerCase(), roles] as const] : []
  })
  return { ...tags, ...Object.fromEntries(added) }
}
