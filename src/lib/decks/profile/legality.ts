import { type DeckCards, MAX_COPIES, offColorEntries, totalMain } from '../deck'
import { findLeaderAndSizeIssues, type ValidationIssue } from '../deck-issues'

export type Legality = { issues: ValidationIssue[]; legal: boolean; offColor: number }

/**
 * Checks a deck for its profile. Unlike in the builder, a fifth copy is an error, a short deck is legal, and
 * off-colour cards are counted by copies.
 */
export function checkLegality(deck: DeckCards): Legality {
  const issues = findLeaderAndSizeIssues(deck)
  for (const { card, qty } of deck.entries.filter(({ qty }) => qty > MAX_COPIES)) {
    issues.push({ level: 'error', msg: `${card.cardCode}: ${qty} copies (max ${MAX_COPIES}).` })
  }
  const offColor = totalMain({ entries: offColorEntries(deck) })
  if (offColor > 0) issues.push({ level: 'warn', msg: `${offColor} off-color card(s) for Leader colors.` })
  const unresolved = totalMain({ entries: deck.entries.filter(({ unknown }) => unknown) })
  if (unresolved > 0) issues.push({ level: 'warn', msg: `${unresolved} unresolved card(s).` })
  return { issues, legal: issues.every(({ level }) => level !== 'error'), offColor }
}
