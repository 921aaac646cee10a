/*
 * Keeps a browser-stored report of cards that couldn't be fully looked up. Repeated sightings are
 * merged into one entry per reason and card, which counts them and gathers their sources. The
 * sorted report feeds both exports, so they list entries in the same order. Removal goes by
 * normalized code and therefore covers all reasons at once.
 */
import { browserMap } from '@/lib/base/browser-store'
import { writeCsv } from '@/lib/base/write-csv'
import { normalizeCode } from './card-code-key'

export type MissingCardReason = 'no_code' | 'no_match' | 'no_image' | 'lookup_error'

/**
 * A card that this browser couldn't look up, or found only without a picture. Each reason has its own entry.
 */
export type MissingCardEntry = {
  /**
   * The code as first reported. `normalizedCode` is the form used for comparisons.
   */
  code: string | null
  normalizedCode: string | null
  rawName: string
  reason: MissingCardReason
  /** The tools that looked the card up, in the order first seen. */
  sources: string[]
  deckName: string | null
  deckId: string | null
  /**
   * How many times the card was recorded for this reason, not how many copies a deck has.
   */
  count: number
  firstSeenAt: number
  lastSeenAt: number
  /** The first of `sources`. */
  source: string
  /** The same as `lastSeenAt`. */
  at: number
}

export type MissingCard = Pick<MissingCardEntry, 'rawName' | 'code' | 'reason' | 'source'> &
  Partial<Pick<MissingCardEntry, 'deckName' | 'deckId'>>

const store = browserMap<MissingCardEntry>('holvaneMissingCards')

export function recordMissingCard({ rawName, code, reason, source, deckName, deckId }: MissingCard): void {
  const now = Date.now()
  const normalizedCode = normalizeCode(code)
  // With a code, the key is "no_match::OP01-016". Without one, the lower-case name stands in, as
  // in "no_match::nami", so different spellings of a code or cases of a name share an entry.
  const key = `${reason}::${normalizedCode ?? rawName.toLowerCase()}`
  const report = store.read()
  const known = report.get(key)
  // The spread keeps the first code, name, time and source of a known entry, and the fields after
  // it are updated. A second report from another tool gives `count` 2 and two `sources`, but
  // leaves `firstSeenAt` alone. Deck details change only if the new report has them.
  report.set(key, {
    ...(known ?? { code, normalizedCode, rawName, reason, firstSeenAt: now, source }),
    sources: [...new Set([...(known?.sources ?? []), source])],
    deckName: deckName || (known?.deckName ?? null),
    deckId: deckId || (known?.deckId ?? null),
    count: (known?.count ?? 0) + 1,
    lastSeenAt: now,
    at: now,
  })
  store.tryWrite(report)
  console.warn(`[card-missing] code=${code ?? '?'} name="${rawName}" reason=${reason} source=${source}`)
}

/** Returns the entries with the highest count first, and the latest first among equals. */
export function getMissingCardReport(): MissingCardEntry[] {
  return [...store.read().values()].sort((a, b) => b.count - a.count || b.lastSeenAt - a.lastSeenAt)
}

/** Removes a card's entries, whatever their reason. */
export function removeMissingCard(code: string | null): void {
  const normalizedCode = normalizeCode(code)
  // Entries without a code have a null `normalizedCode`. Without this exit, a null code would
  // match and remove all of them.
  if (!normalizedCode) return
  const report = store.read()
  // The map's keys start with the reason, so the entries themselves have to be compared.
  const others = new Map([...report].filter(([, entry]) => entry.normalizedCode !== normalizedCode))
  if (others.size < report.size) store.tryWrite(others)
}

export function clearMissingCardReport(): void {
  store.tryWrite(new Map())
}

export function exportMissingCardsJSON(): string {
  // Leaves out `source` and `at`, which only repeat other fields.
  const entries = getMissingCardReport().map((entry) => ({
    code: entry.code,
    normalizedCode: entry.normalizedCode,
    rawName: entry.rawName,
    reason: entry.reason,
    sources: entry.sources,
    deckName: entry.deckName,
    deckId: entry.deckId,
    count: entry.count,
    firstSeenAt: toIso(entry.firstSeenAt),
    lastSeenAt: toIso(entry.lastSeenAt),
  }))
  return JSON.stringify(entries, null, 2)
}

export function exportMissingCardsCSV(): string {
  // Sources are joined with "|" so that they fill a single column. The order of the values must
  // match the header below.
  const lines = getMissingCardReport().map((entry) =>
    writeCsv([
      [
        entry.code,
        entry.count,
        entry.sources.join('|'),
        toIso(entry.firstSeenAt),
        toIso(entry.lastSeenAt),
        entry.reason,
        entry.rawName,
      ],
    ]),
  )
  return ['code,count,sources,firstSeenAt,lastSeenAt,reason,rawName', ...lines].join('\n')
}

const toIso = (time: number) => new Date(time).toISOString()
