import { pluralize } from '@/lib/base/pluralize'
import { cardColors, type DeckCards, MAX_COPIES, MAX_MAIN_DECK, offColorEntries } from '../deck'
import { findLeaderAndSizeIssues, type ValidationIssue } from '../deck-issues'
import type { DeckStats } from '../deck-stats'

export type DeckValidation = { issues: ValidationIssue[]; status: 'Legal' | 'Needs Fixing' | 'Incomplete' }

export type PublishValidation = { legal: boolean; errors: string[] }

/**
 * Checks a deck in the builder. Most issues are only warnings, because players may break the rules to test a
 * deck.
 */
export function validateDeck(deck: DeckCards, stats: DeckStats): DeckValidation {
  const issues = findLeaderAndSizeIssues(deck)
  for (const { card, qty } of deck.entries.filter(({ qty }) => qty > MAX_COPIES)) {
    issues.push({
      level: 'warn',
      msg: `${card.cardCode} has ${qty} copies — exceeds max ${MAX_COPIES} (override).`,
    })
  }
  if (stats.counts.Unknown > 0) {
    issues.push({
      level: 'warn',
      msg: `${pluralize(stats.counts.Unknown, 'unresolved card')}. Search the code to attach DB data.`,
    })
  }
  const offColor = offColorEntries(deck)
  if (offColor.length > 0) {
    issues.push({
      level: 'warn',
      msg: `${pluralize(offColor.length, 'card')} don't share a color with the Leader.`,
      leaderColors: cardColors(deck.leader),
      details: offColor.map(({ card }) => ({
        name: card.name,
        code: card.cardCode,
        colors: cardColors(card),
      })),
    })
  }

  if (!deck.leader || stats.total < MAX_MAIN_DECK) return { issues, status: 'Incomplete' }
  return { issues, status: issues.length > 0 ? 'Needs Fixing' : 'Legal' }
}

/**
 * Checks whether a deck can be published. Off-colour cards and extra copies don't prevent it here, but the
 * server rejects a fifth copy of a card.
 */
export function checkPublishable(
  deck: DeckCards,
  stats: DeckStats,
  { issues }: DeckValidation,
): PublishValidation {
  const errors: string[] = []
  if (!deck.leader) errors.push('Leader is required.')
  if (stats.total !== MAX_MAIN_DECK)
    errors.push(`Main deck must be exactly ${MAX_MAIN_DECK} cards (currently ${stats.total}).`)
  if (stats.counts.Unknown > 0) errors.push('Resolve all unknown cards first.')
  errors.push(...issues.filter(({ level }) => level === 'error').map(({ msg }) => msg))
  return { legal: errors.length === 0, errors }
}
