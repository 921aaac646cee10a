// Shared code of the five analyses of the attack log. Each takes the entries as saved, and none fails on a
// malformed one.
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
    /** All entries but the missed opportunities. */
    decisions: entries.filter((entry) => !entry.missedOpportunity),
    bySource: { solo: 0, 'ai-vs-ai': 0, ...Object.fromEntries(sources) } as Record<
      AttackDecisionEntry['source'],
      number
    >,
    stamp: () => ({ generatedAt: Date.now(), durationMs: Math.round(performance.now() - start) }),
  }
}

/** Groups the items, the largest group first; among equals, the one that occurred first. */
export function rankGroups<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): [Key, Item[]][] {
  return [...groupBy(items, keyOf)].sort(([, a], [, b]) => b.length - a.length)
}

/** Maximum number of rows in a report's main table, in a side table and in a ranking. */
export const TABLE_ROWS = 500
export const SAMPLE_ROWS = 200
export const RANKING_ROWS = 50

type Pairing = Pick<AttackDecisionEntry, 'attacker' | 'attackerPower' | 'target' | 'targetPower'>

export function describePairing({ attacker, attackerPower, target, targetPower }: Pairing): string {
  return `${attacker}(${attackerPower}) → ${target}(${targetPower})`
}
