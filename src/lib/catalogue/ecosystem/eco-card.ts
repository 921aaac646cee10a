import type { Tables } from '@/lib/backend/database-types'

/** A One Piece card whose `image_url` is the preferred picture: our own copy, else the provider's. */
export type EcoCardRow = Pick<
  Tables<'dozad_cards'>,
  | 'code'
  | 'name'
  | 'set_code'
  | 'type'
  | 'color'
  | 'cost'
  | 'power'
  | 'counter'
  | 'keywords'
  | 'rarity'
  | 'effect'
  | 'image_url'
  | 'holvane_image_url'
>

/** Cards by code, without those that the catalogue lacks. */
export type CardRows = ReadonlyMap<string, EcoCardRow>

/** Loads cards by their codes. Each call sends a request, so pass all codes together. */
export type LookUpCards = (codes: readonly string[]) => Promise<CardRows>

export type CardRole = 'counter2k' | 'searcher' | 'removal' | 'blocker' | 'finisher'

const SEARCHER_TEXTS = [
  /search/,
  /look at \d+ card/,
  /reveal up to/,
  /reveal \d+ card/,
  /top \d+ cards? of your deck/,
  /add (?:up to )?\d+ .*to (?:your )?hand/,
]

const REMOVAL_TEXTS = [
  /\bk\.?o\b/,
  /return .*to (?:the )?(?:owner'?s? )?hand/,
  /return.*to (?:the )?bottom of (?:their|the) (?:owner'?s? )?deck/,
  // Card texts contain the minus sign U+2212.
  /[-\u2212](?:[3-9]|1\d)000 power/,
]

export function classifyCardRoles(card: EcoCardRow | undefined): CardRole[] {
  if (!card) return []
  const effect = (card.effect ?? '').toLowerCase()
  const isCounter = card.counter === 2000
  const isBig = (card.cost ?? 0) >= 7 || (card.power ?? 0) >= 8000
  const roles: [CardRole, boolean][] = [
    ['counter2k', isCounter],
    ['searcher', SEARCHER_TEXTS.some((text) => text.test(effect))],
    ['removal', REMOVAL_TEXTS.some((text) => text.test(effect))],
    ['blocker', effect.includes('[blocker]') || card.keywords.some((word) => /^blocker$/i.test(word))],
    ['finisher', /character/i.test(card.type ?? '') && isBig && !isCounter],
  ]
  return roles.filter(([, hasRole]) => hasRole).map(([role]) => role)
}
