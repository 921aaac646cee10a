/*
 * Turns a deck's entries into the numbers shown about it: totals by kind, colours, a cost curve,
 * an average cost and counter values. Placeholders are filtered out once at the start, and nearly
 * every figure is then a sum of copies over the entries that pass a test. The input is only read,
 * and an empty deck gives zeros.
 */
import { cardColors, type DeckEntry, entryKind, totalMain } from './deck'

/**
 * These labels are also the keys of `curve`. `toBucket` must return exactly the same text, or the
 * copies are counted nowhere.
 */
export const COST_BUCKETS = ['0–1', '2', '3', '4', '5', '6', '7+'] as const

export type CostBucket = (typeof COST_BUCKETS)[number]

/** Statistics of a deck, counted in copies. Placeholders count only towards `total` and `counts.Unknown`. */
export type DeckStats = {
  total: number
  /**
   * Cards of kind "Other" have no count here, so the sum can be less than `total`.
   */
  counts: Record<'Character' | 'Event' | 'Stage' | 'Unknown', number>
  /** Copies of each colour, in the order of first appearance. */
  colors: Map<string, number>
  curve: Record<CostBucket, number>
  /** 0 when no card has a cost. */
  avgCost: number
  counter1k: number
  counter2k: number
  /** Copies without a counter value. Events and Stages are left out, because they never have one. */
  noCounter: number
}

export function computeDeckStats(entries: DeckEntry[]): DeckStats {
  const resolved = entries.filter(({ unknown }) => !unknown)
  const copies = (counts: (entry: DeckEntry) => boolean) => totalMain({ entries: resolved.filter(counts) })
  // Filters all entries, not just the resolved ones, because "Unknown" consists of placeholders.
  const ofKind = (kind: string) =>
    totalMain({ entries: entries.filter((entry) => entryKind(entry) === kind) })
  // Without the null check, a card without a cost would land in "0–1", since `null <= 1` is true
  // in JavaScript.
  const inBucket = (bucket: CostBucket) =>
    copies(({ card }) => card.cost !== null && toBucket(card.cost) === bucket)
  // A missing cost adds 0 here and is left out of the divisor below, so it doesn't lower the
  // average. The divisor is at least 1, which avoids 0 / 0.
  const costSum = resolved.reduce((sum, { card, qty }) => sum + (card.cost ?? 0) * qty, 0)

  return {
    total: totalMain({ entries }),
    counts: {
      Character: ofKind('Character'),
      Event: ofKind('Event'),
      Stage: ofKind('Stage'),
      Unknown: ofKind('Unknown'),
    },
    colors: countColors(resolved),
    curve: Object.fromEntries(COST_BUCKETS.map((bucket) => [bucket, inBucket(bucket)])) as DeckStats['curve'],
    avgCost:
      costSum /
      Math.max(
        1,
        copies(({ card }) => card.cost !== null),
      ),
    counter1k: copies(has1kCounter),
    counter2k: copies(has2kCounter),
    noCounter: copies(
      (entry) => !has1kCounter(entry) && !has2kCounter(entry) && !/event|stage/i.test(entry.card.type ?? ''),
    ),
  }
}

/**
 * Cards that all cost 0 also give a dash, as their average is 0 too.
 */
export const formatAvgCost = ({ avgCost }: DeckStats) => (avgCost === 0 ? '—' : avgCost.toFixed(2))

const has1kCounter = ({ card }: DeckEntry) => card.counter === 1000
const has2kCounter = ({ card }: DeckEntry) => (card.counter ?? 0) >= 2000

function toBucket(cost: number): string {
  if (cost <= 1) return '0–1'
  return cost >= 7 ? '7+' : String(cost)
}

function countColors(entries: DeckEntry[]): Map<string, number> {
  const colors = new Map<string, number>()
  for (const { card, qty } of entries) {
    // A card of two colours adds its full quantity to both, so the colours can add up to more than
    // the deck.
    for (const color of cardColors(card)) colors.set(color, (colors.get(color) ?? 0) + qty)
  }
  return colors
}
