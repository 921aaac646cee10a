// What the five analyses of the log share. Each takes the entries as stored, and none fails on an odd one.
import { groupBy } from '@/lib/base/group-by'
import { isRecord } from '@/lib/base/own-keys'
import type { AttackDecisionEntry } from './attack-decision-log'

/** Opens a log for one analysis; the analysis calls `stamp` when its figures stand. */
export function openLog(stored: readonly AttackDecisionEntry[]) {
  const start = performance.now()
  // Storage may hold anything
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

/** The largest group first; of equal ones, that which occurred first. */
export function rankGroups<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): [Key, Item[]][] {
  return [...groupBy(items, keyOf)].sort(([, a], [, b]) => b.length - a.length)
}

/** How many rows a report keeps: of its main table, of a side table, and of a ranking. */
export const TABLE_ROWS = 500
export const SAMPLE_ROWS = 200
export const RANKING_ROWS = 50

type Pairing = Pick<AttackDecisionEntry, 'attacker' | 'attackerPower' | 'target' | 'targetPower'>

export function describePairing({ attacker, attackerPower, target, targetPower }: Pairing): string {
  return `${attacker}(${attackerPower}) → ${target}(${targetPower})`
}
