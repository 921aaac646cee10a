import { type DeckCards, MAX_MAIN_DECK, totalMain } from './deck'

export type ValidationIssue = {
  level: 'error' | 'warn'
  msg: string
  /** On the builder's colour issue only, like `details`. */
  leaderColors?: string[]
  details?: { name: string; code: string; colors: string[] }[]
}

/**
 * Returns the issues that the builder and the profile share. On copies, colours and unknown cards, each has
 * its own rules.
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
