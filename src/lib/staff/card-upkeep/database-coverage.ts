/*
 * Computes coverage figures from what this browser has stored. Cached lookups, overrides and the
 * missing-card report become one list of `KnownCode`, which `measure` counts as a whole and again
 * for each set family. Each source adds its own entries, so a code that is both cached and
 * overridden counts once in each. The export bundles the figures with the data behind them.
 */
import { groupBy } from '@/lib/base/group-by'
import { getCardOverrides } from '@/lib/decks/lookup/card-overrides'
import { lookupCache } from '@/lib/decks/lookup/lookup-cache'
import { getMissingCardReport } from '@/lib/decks/lookup/missing-cards'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import { lastCoverageReport } from '@/lib/simulator/playtest/diagnostics/last-coverage-report'
import { getPatternMappings } from './pattern-mappings'

type KnownCode = {
  code: string | null
  kind: 'cached' | 'override' | 'missing'
  image?: string | null
  effect?: string | null
}

export type DatabaseCoverage = ReturnType<typeof buildDatabaseCoverage>
export type FamilyCoverage = DatabaseCoverage['sets'][number]

/**
 * Takes the leading letters, so `op01-001` belongs to `OP`. A null code, or one that starts with a
 * digit, falls under `UNKNOWN`.
 */
const setFamilyOf = (code: string | null) => code?.toUpperCase().match(/^[A-Z]+/)?.[0] ?? 'UNKNOWN'

/** Measures how many of the cards that this browser has looked up were found. Doesn't query the backend. */
export function buildDatabaseCoverage() {
  const codes = listKnownCodes()
  const all = measure(codes)
  // `sets` holds the same measures for each family, sorted by found and missing codes together,
  // largest first.
  return {
    totalCards: all.total,
    totalCached: all.cached,
    totalOverrides: all.overrides,
    totalMissing: all.missing,
    withImagePct: pctOf(all.withImage, all.total),
    withEffectPct: pctOf(all.withEffect, all.total),
    coveragePct: all.coveragePct,
    sets: [...groupBy(codes, ({ code }) => setFamilyOf(code))]
      .map(([family, ofFamily]) => ({ family, ...measure(ofFamily) }))
      .sort((a, b) => b.total + b.missing - (a.total + a.missing)),
  }
}

function listKnownCodes(): KnownCode[] {
  // Keeps the first match of each active answer. For other answers the expression ends in `[]`,
  // which `flatMap` drops.
  const cached = [...lookupCache.read().values()].flatMap(
    ({ result }) => (result.status === 'active' && result.matches[0]) || [],
  )
  return [
    ...cached.map(
      (card): KnownCode => ({
        kind: 'cached',
        code: card.cardCode,
        image: card.imageUrl || card.image,
        effect: card.effect,
      }),
    ),
    ...getCardOverrides().map(
      ({ code, imageUrl, effect }): KnownCode => ({ kind: 'override', code, image: imageUrl, effect }),
    ),
    ...getMissingCardReport().map(
      (entry): KnownCode => ({ kind: 'missing', code: entry.normalizedCode ?? entry.code }),
    ),
  ]
}

function measure(codes: KnownCode[]) {
  // `filter` keeps whatever is truthy, so an empty image URL or an effect of spaces only doesn't
  // count.
  const count = (holds: (code: KnownCode) => unknown) => codes.filter(holds).length
  // Missing codes are left out of `total`, the base for the image and effect percentages, but are
  // part of the base for `coveragePct`.
  const total = count(({ kind }) => kind !== 'missing')
  return {
    cached: count(({ kind }) => kind === 'cached'),
    overrides: count(({ kind }) => kind === 'override'),
    missing: codes.length - total,
    withImage: count(({ image }) => image),
    withEffect: count(({ effect }) => effect?.trim()),
    total,
    coveragePct: pctOf(total, codes.length),
  }
}

export function exportCoverageReportJSON(now: Date): string {
  // `JSON.stringify` writes a Map as `{}`, so the pattern mappings are turned into a plain object.
  const report = {
    generatedAt: now.toISOString(),
    database: buildDatabaseCoverage(),
    lastRun: lastCoverageReport.read(),
    overrides: getCardOverrides(),
    missing: getMissingCardReport(),
    patternMappings: Object.fromEntries(getPatternMappings()),
  }
  return JSON.stringify(report, null, 2)
}
