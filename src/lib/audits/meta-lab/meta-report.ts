/*
 * Combines the scans of a batch's decks into one report with an average and a ranked repair plan.
 * Each deck is scanned on its own first. The plan then pairs the matched cards of each deck with
 * the issues of its scan, groups these uses by card across the decks, and sorts the groups. The
 * report's top card is simply the first row of the plan, so it depends on that order.
 */
import { formatDateTime } from '@/lib/base/format-date'
import { groupBy } from '@/lib/base/group-by'
import type { CardLookups } from '@/lib/one-piece-cards'
import type { BatchDeck } from './batch-text'
import { type IssueCategory, suggestedFix } from './issue-categories'
import { type DeckCoverageScan, isLeader, matchCards, scanDeck } from './scan-deck'

export const PRIORITIES = ['P1', 'P2', 'P3'] as const

/** A row of the repair plan. */
export type CrossDeckIssue = {
  priority: (typeof PRIORITIES)[number]
  cardCode: string
  cardName: string
  category: IssueCategory
  problem: string
  /**
   * Counts distinct deck names, so decks with the same name count once.
   */
  decksUsing: number
  totalCopies: number
  isLeader: boolean
  suggestedFix: string
}

export type MetaCoverageReport = {
  computedAt: number
  batchName: string
  decks: DeckCoverageScan[]
  crossDeckIssues: CrossDeckIssue[]
  avgCoverage: number
  lowestConfidenceDeck: string | null
  topUnsupportedCard: string | null
}

export type LookedUpDeck = { deck: BatchDeck; lookups: CardLookups }

export function buildMetaReport(batch: LookedUpDeck[], batchName: string, now: Date): MetaCoverageReport {
  const scanned = batch.map((entry) => ({ ...entry, scan: scanDeck(entry.deck, entry.lookups) }))
  const decks = scanned.map(({ scan }) => scan)
  const crossDeckIssues = buildCrossDeckIssues(scanned)
  const [top] = crossDeckIssues
  // Adds up whole tenths, which avoids rounding errors.
  const coverageSum = decks.reduce((sum, { coveragePct }) => sum + Math.round(coveragePct * 10), 0)
  // Coverages of 37.5, 100 and 25 add up to 1625 tenths; a third of that rounds to 542, which
  // gives 54.2. A batch without decks gives an average of 0 and null for the deck and the card.
  // Sorting a copy keeps `decks` in the batch's order.
  return {
    computedAt: now.getTime(),
    batchName: batchName.trim() || `Batch ${formatDateTime(now.toISOString())}`,
    decks,
    crossDeckIssues,
    avgCoverage: Math.round(coverageSum / Math.max(1, decks.length)) / 10,
    lowestConfidenceDeck: [...decks].sort((a, b) => a.confidence - b.confidence)[0]?.name ?? null,
    topUnsupportedCard: top ? `${top.cardCode} ${top.cardName}` : null,
  }
}

/** Lists the cards with an issue, the most urgent first. Only a card's first issue is listed. */
function buildCrossDeckIssues(scanned: (LookedUpDeck & { scan: DeckCoverageScan })[]): CrossDeckIssue[] {
  // A scan doesn't keep the copies of each card, so the cards are matched again here. Cards
  // without an issue drop out, since `flatMap` adds nothing for an empty array.
  const uses = scanned.flatMap(({ deck, lookups, scan }) =>
    matchCards(deck, lookups).matched.flatMap(({ card, copies }) => {
      const issue = scan.issues.find(({ cardCode }) => cardCode === card.cardCode)
      return issue ? { deckName: deck.name, card, copies, issue } : []
    }),
  )
  // Groups by the card's own code, not the code as written, so two spellings that lead to one card
  // add up.
  const rows = [...groupBy(uses, ({ card }) => card.cardCode).values()].map((usesOfCard) => {
    const { card, issue } = usesOfCard[0]!
    const { cardCode, cardName, category, problem } = issue
    const reach = {
      decksUsing: new Set(usesOfCard.map(({ deckName }) => deckName)).size,
      totalCopies: usesOfCard.reduce((sum, { copies }) => sum + copies, 0),
      isLeader: isLeader(card),
    }
    return {
      priority: priorityOf(reach),
      cardCode,
      cardName,
      category,
      problem,
      ...reach,
      suggestedFix: suggestedFix(category),
    }
  })
  return rows.sort(
    (a, b) =>
      a.priority.localeCompare(b.priority) || b.decksUsing - a.decksUsing || b.totalCopies - a.totalCopies,
  )
}

function priorityOf(
  reach: Pick<CrossDeckIssue, 'decksUsing' | 'totalCopies' | 'isLeader'>,
): CrossDeckIssue['priority'] {
  // A leader is P1 even with a single copy. For other cards, 4 copies in one deck give P2 and 3
  // copies give P3, while 8 copies or a third deck give P1.
  if (reach.isLeader || reach.decksUsing >= 3 || reach.totalCopies >= 8) return 'P1'
  return reach.decksUsing >= 2 || reach.totalCopies >= 4 ? 'P2' : 'P3'
}

/** An empty repair plan is not enough: cards may be missing, or no effect was read at all. */
export function isFullySimulated({ decks, crossDeckIssues }: MetaCoverageReport): boolean {
  return (
    crossDeckIssues.length === 0 &&
    decks.every(({ missing }) => missing === 0) &&
    decks.some(({ supported }) => supported > 0)
  )
}
