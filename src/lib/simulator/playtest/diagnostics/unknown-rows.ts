// Rows of the coverage view: the effect blocks in which the parser understood nothing.
import { groupBy } from '@/lib/base/group-by'
import type { DeckMap } from '@/lib/decks/library/deck-integrity'
import type { UnknownFamily } from '@/lib/simulator/effect-text/coverage'
import { type ParserTrace, traceParseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'

/**
 * One row for all entries with the same card, text and reason. The other fields come from the first entry.
 */
export type UnknownRowData = UnknownFamily & { key: string; count: number; timings: EffectTiming[] }

export function mergeUnknownRows(entries: UnknownFamily[]): UnknownRowData[] {
  const alike = groupBy(entries, ({ cardCode, effectText, reason }) =>
    JSON.stringify([cardCode, effectText, reason]),
  )
  return [...alike].map(([key, merged]) => ({
    ...merged[0]!,
    key,
    count: merged.length,
    timings: [...new Set(merged.map(({ timing }) => timing))],
  }))
}

export function searchUnknownRows(rows: UnknownRowData[], search: string): UnknownRowData[] {
  const wanted = search.trim().toLowerCase()
  return rows.filter(({ card, cardCode, reason, effectText }) =>
    [card, cardCode, reason, effectText].some((text) => text.toLowerCase().includes(wanted)),
  )
}

/** Groups the rows, the largest group first. */
export function groupUnknownRows(rows: UnknownRowData[], by: 'card' | 'reason') {
  const groups = groupBy(rows, ({ card, cardCode, reason }) =>
    by === 'card' ? `${card} (${cardCode})` : reason,
  )
  return [...groups].map(([title, rows]) => ({ title, rows })).sort((a, b) => b.rows.length - a.rows.length)
}

/**
 * Traces how the parser reads a row. The row contains only the start of its card's text, so the full text is
 * taken from the decks.
 */
export function traceUnknownRow(
  row: UnknownFamily,
  playerLookups: DeckMap,
  enemyLookups: DeckMap,
): ParserTrace {
  const lookups = [...new Map([...playerLookups, ...enemyLookups]).values()]
  const found = lookups.find(
    ({ card, code, rawName }) => card?.effect && (card.cardCode || code || rawName) === row.cardCode,
  )
  return traceParseGuidedSteps(found?.card?.effect ?? row.effectText, row.timing)
}
