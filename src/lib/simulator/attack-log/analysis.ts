// Shared code of the five analyses of the attack log. They take the saved entries without validation, so they
// must not fail on malformed ones.
import { groupBy } from '@/lib/base/group-by'
import { isRecord } from '@/lib/base/own-keys'
import type { AttackDecisionEntry } from './attack-decision-log'

/** Prepares the log for one analysis, which calls `stamp` once its figures are complete. */
export function openLog(stored: readonly AttackDecisionEntry[]) {
  const start = performance.now()
  // Storage may contain anything
  const entries = stored.filter((entry) => isRecord(entry))
  const sources = [...groupBy(entries, ({ source }) => source)].map(([source, group]) => [
    source,
    group.length,
  ])
  return {
    entries,
    /** All entries except missed opportunities. */
    decisions: entries.filter((entry) => !entry.missedOpportunity),
    bySource: { solo: 0, 'ai-vs-ai': 0, ...Object.fromEntries(sources) } as Record<
      AttackDecisionEntry['source'],
      number
    >,
    stamp: () => ({ generatedAt: Date.now(), durationMs: Math.round(performance.now() - start) }),
  }
}

/**
 * Groups the items, largest group first. Groups of equal size stay in the order in which they first occur.
 */
export function rankGroups<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): [Key, Item[]][] {
  return [...groupBy(items, keyOf)].sort(([, a], [, b]) => b.length - a.length)
}

/** Maximum number of rows in a report's main table. */
export const TABLE_ROWS = 500
/** Maximum number of rows in a report's side table. */
export const SAMPLE_ROWS = 200
/** Maximum number of rows in a ranking. */
export const RANKING_ROWS = 50

type Pairing = Pick<AttackDecisionEntry, 'attacker' | 'attackerPower' | 'target' | 'targetPower'>

export function describePairing({ attacker, attackerPower, target, targetPower }: Pairing): string {
  return `${attacker}(${attackerPower}) → ${target}(${targetPower})`
}
