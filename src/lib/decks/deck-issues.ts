import { type DeckCards, MAX_MAIN_DECK, totalMain } from './deck'

export type ValidationIssue = {
  level: 'error' | 'warn'
  msg: string
  /** Only the builder's colour issue has this field and `details`. */
  leaderColors?: string[]
  details?: { name: string; code: string; colors: string[] }[]
}

/**
 * Checks for a Leader and the deck's size. The builder and the profile share these checks, but each has its
 * own rules for copies, colours and unknown cards.
 */
export function findLeaderAndSizeIssues(deck: DeckCards): ValidationIssue[] {
  const issues: ValidationIssue[] = []
  const total = totalMain(deck)
  if (!deck.leader) issues.push({ level: 'error', msg: 'No Leader selected.' })
  if (total !== MAX_MAIN_DECK) {
    issues.push({
      level: total > MAX_MAIN_DECK ? 'error' : 'warn',
      msg: `Main deck is ${total} / ${MAX_MAIN_DECK}.`,
    })
  }
  return issues
}
