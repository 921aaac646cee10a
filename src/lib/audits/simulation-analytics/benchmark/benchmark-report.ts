/*
 * Defines the saved form of a benchmark and the reading helpers shared by its CSV, JSON and
 * Markdown files. The helpers supply fallbacks for optional fields, so that the writers agree on a
 * run's id, counts and AI profiles. Matchups are directed: a deck's row in the matrix is read from
 * those where it is `deckA`.
 */
import type { DeckFilters } from '@/lib/decks/library/library-deck'
import type { NamedDeck } from '../batch-metrics'
import type { DeckConfidence } from '../deck-confidence'
import type { PoolSource } from '../use-deck-pool'
import type { buildAnomalies } from './anomalies'
import type { buildInteresting } from './interesting-games'
import type { EngineHealth, LeaderboardRow, MatchupStats } from './matchup-stats'

/** Saved reports from older versions may lack the optional fields. */
export type BenchmarkReport = {
  runId?: string
  ts: number
  deckSource?: PoolSource
  filters?: DeckFilters
  decksUsed: (NamedDeck & { source?: string })[]
  deckCount?: number
  matchupCount?: number
  gamesPerMatchup: number
  totalGames: number
  leaderboard: LeaderboardRow[]
  matchups: MatchupStats[]
  anomalies: ReturnType<typeof buildAnomalies>
  interesting: ReturnType<typeof buildInteresting>
  engine: EngineHealth
  scope?: 'full'
  aiProfile?: string
  aiVersion?: string
  playerAiProfile?: string
  playerAiVersion?: string
  opponentAiProfile?: string
  opponentAiVersion?: string
  confidence?: DeckConfidence
}

/**
 * The fallback depends on the timestamp alone, so a report gets the same id each time: a `ts` of
 * 36 is 10 in base 36 and gives `bench-10`.
 */
export const getRunId = ({ runId, ts }: BenchmarkReport) => runId ?? `bench-${ts.toString(36)}`

/**
 * Counts ordered pairs, so 3 decks make 3 × 2 = 6 matchups. The `Math.max` keeps zero decks at 0,
 * where a plain product would give -0.
 */
export const countMatchups = (decks: number) => decks * Math.max(0, decks - 1)

/** Returns a run's details for its files, with defaults for those that an older report lacks. */
export function describeRun(report: BenchmarkReport) {
  return {
    runId: getRunId(report),
    timestamp: new Date(report.ts).toISOString(),
    deckSource: report.deckSource ?? 'starter',
    deckCount: report.deckCount ?? report.decksUsed.length,
    matchupCount: report.matchupCount ?? countMatchups(report.decksUsed.length),
  }
}

/**
 * Id and version fall back separately: a side that has a profile but no version is paired with the
 * report's overall version.
 */
export const profileOf = (report: BenchmarkReport, side: 'player' | 'opponent') => ({
  profileId: report[`${side}AiProfile`] ?? report.aiProfile,
  version: report[`${side}AiVersion`] ?? report.aiVersion,
})

/**
 * The direction matters, as the reverse pairing is a matchup of its own. Returns undefined if the
 * pair was not played.
 */
export const findMatchup = ({ matchups }: BenchmarkReport, row: NamedDeck, column: NamedDeck) =>
  matchups.find(({ deckA, deckB }) => deckA === row.id && deckB === column.id)

/** Returns a row for each deck: its name, then its win rate against every deck. */
export function winRateMatrix(report: BenchmarkReport, write: (rate: number) => string): string[][] {
  return report.decksUsed.map((row) => [
    row.name,
    ...report.decksUsed.map((column) => {
      // A dash marks a deck against itself, while an empty cell marks a pair without a matchup.
      if (row.id === column.id) return '—'
      const matchup = findMatchup(report, row, column)
      return matchup ? write(matchup.deckAWinRate) : ''
    }),
  ])
}
