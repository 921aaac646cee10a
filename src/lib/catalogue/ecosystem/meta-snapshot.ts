/*
 * Builds the overview of the most played cards and leaders in the given decks. Cards and leaders
 * are ranked independently, each with a lookup of its own, and the insights are then picked from
 * the two finished rankings. For this reason the insights need no further request, and depend on
 * both lists being sorted with the most played first.
 */
import { pluralize } from '@/lib/base/pluralize'
import { canonicalArchetype } from './archetype'
import { type CardRole, classifyCardRoles, type LookUpCards } from './eco-card'
import type { EcoDeck } from './eco-deck'
import { byDeckCount, countCardUses, rankArchetypes } from './rankings'

export type EcoMetaSnapshot = Awaited<ReturnType<typeof buildMetaSnapshot>>
export type TopCard = Awaited<ReturnType<typeof rankCards>>[number]
export type TopLeader = Awaited<ReturnType<typeof rankLeaders>>[number]

export async function buildMetaSnapshot(decks: EcoDeck[], lookUp: LookUpCards) {
  // Neither ranking needs the other, so they load side by side. If one lookup fails, the whole
  // snapshot fails.
  const [topCards, leaders] = await Promise.all([rankCards(decks, lookUp), rankLeaders(decks, lookUp)])
  return { decks, topCards, leaders, insights: pickInsights(topCards, leaders) }
}

async function rankCards(decks: EcoDeck[], lookUp: LookUpCards) {
  const top = countCardUses(decks)
    .sort((a, b) => byDeckCount(a, b) || b.totalCopies - a.totalCopies)
    .slice(0, 30)
  // Only the 30 cards that remain are looked up, not every card in the decks.
  const cards = await lookUp(top.map(({ code }) => code))
  return top.map((use) => {
    const card = cards.get(use.code)
    return {
      ...use,
      name: card?.name ?? null,
      image_url: card?.image_url ?? null,
      color: card?.color ?? null,
      roles: classifyCardRoles(card),
    }
  })
}

async function rankLeaders(decks: EcoDeck[], lookUp: LookUpCards) {
  // The saved colours are passed along because a colour string takes precedence over colours found
  // in the names.
  const ofEachDeck = decks.map((deck) =>
    canonicalArchetype({
      leaderCode: deck.leader_code,
      leaderName: deck.leader_name,
      colorString: deck.colors,
      fallbackName: deck.name,
    }),
  )
  const top = rankArchetypes(ofEachDeck).slice(0, 20)
  // Leaders known only by name have no code to look up. They stay in the ranking, with a null
  // picture.
  const cards = await lookUp(top.flatMap(({ leaderCode }) => leaderCode ?? []))
  return top.map(({ leaderCode, label, colors, colorLabel, deckCount }) => ({
    code: leaderCode,
    name: label,
    colors,
    colorLabel,
    deckCount,
    image_url: cards.get(leaderCode ?? '')?.image_url ?? null,
  }))
}

function pickInsights(topCards: TopCard[], leaders: TopLeader[]) {
  // Since the cards are sorted, the first with a role is its most played one, but only the top 30
  // are searched.
  const firstWith = (role: CardRole) => topCards.find(({ roles }) => roles.includes(role))
  // `as const` keeps each entry a pair, so that the label and the subject have separate types when
  // taken apart below.
  const subjects = [
    ['Most Played Leader', leaders[0]],
    ['Most Played Card', topCards[0]],
    ['Most Used Searcher', firstWith('searcher')],
    ['Most Used Removal', firstWith('removal')],
    ['Most Used 2k Counter', firstWith('counter2k')],
  ] as const
  return subjects.flatMap(([label, subject]) => {
    // A subject is missing if there are no decks or no top card has the role; its insight is then
    // left out.
    if (!subject) return []
    const { name, code, image_url, deckCount } = subject
    // A card that the catalogue lacks has no name and is shown by its code.
    return { label, value: name ?? code ?? '—', code, image_url, meta: pluralize(deckCount, 'deck') }
  })
}
