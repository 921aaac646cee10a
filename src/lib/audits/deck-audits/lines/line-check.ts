/*
 * Compares a line of a starter deck with the card that the sources returned for its code and words
 * the outcome for the audits. checkLine yields problem keys; the other helpers build messages and
 * shared report fields from the same kinds of data.
 */
import type { StarterDeck } from '@/data/starter-decks'
import { truthyKeys } from '@/lib/audits/lists'
import { normalizeName } from '../card-names'
import { type AuthoritativeCardInfo, describeFailedSources } from '../query-sources'
import { isDeclaredLeaderOf, nameDeck, type StarterLine } from '../starter-lines'

export type LineProblem =
  'unanswered' | 'unresolved' | 'leader_slot_mismatch' | 'leader_in_main' | 'name_mismatch'

/** Returns every problem of a line, the most serious first. */
export function checkLine(deck: StarterDeck, line: StarterLine, card: AuthoritativeCardInfo): LineProblem[] {
  // Without a card the other checks have nothing to compare, so this problem stands alone.
  if (card.source === 'none') return [card.silent.length > 0 ? 'unanswered' : 'unresolved']
  const isDeclared = isDeclaredLeaderOf(deck, line.code)
  const isLeader = card.type?.toUpperCase() === 'LEADER'
  // The order of the keys sets the order of seriousness. A declared leader that resolves to a
  // Character with another name gives leader_slot_mismatch, then name_mismatch.
  return truthyKeys({
    leader_slot_mismatch: isDeclared && !isLeader,
    leader_in_main: !isDeclared && isLeader,
    name_mismatch: card.name && normalizeName(card.name) !== normalizeName(line.label),
  })
}

/**
 * Uses || so that an empty type also becomes UNKNOWN.
 */
export const typeOrUnknown = (card: AuthoritativeCardInfo) => card.type?.toUpperCase() || 'UNKNOWN'

export const describeNameMismatch = (line: StarterLine, card: AuthoritativeCardInfo) =>
  `Deck label "${line.label}" does not match API name "${card.name}".`

export const describeNoAnswer = ({ silent }: AuthoritativeCardInfo) =>
  `No answer from ${silent.join(' and ')}: run the audit again.`

/** Describes which sources failed to respond while an audit looked up these lines. */
export function describeFailedLookups(
  lines: readonly { line: { code: string }; card: AuthoritativeCardInfo }[],
) {
  // A code used on several lines counts once.
  const answers = new Map(lines.map(({ line, card }) => [line.code, card.silent]))
  return describeFailedSources([...answers.values()].flat(), answers.size)
}

export const apiFields = (card: AuthoritativeCardInfo) => ({
  apiName: card.name,
  apiType: card.type,
  apiColor: card.color,
  apiSource: card.source,
})

export const nameDeckAndLeader = (deck: StarterDeck) => ({
  ...nameDeck(deck),
  declaredLeaderCode: deck.leader_code,
  declaredLeaderName: deck.leader_name,
})
