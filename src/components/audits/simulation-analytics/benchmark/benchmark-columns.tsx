/*
 * Defines how each table of the benchmark results turns a row into cells. Most tables have fixed
 * columns, but the matrix gets one column for each deck of the report and looks up a matchup for
 * each cell. Related figures often share a cell, divided by a slash, to keep wide tables readable.
 */
import { Lines } from '@/components/audits/frame/blocks'
import { type Column, type Columns, column } from '@/lib/audits/frame/column'
import type { NamedDeck } from '@/lib/audits/simulation-analytics/batch-metrics'
import {
  type BenchmarkReport,
  findMatchup,
} from '@/lib/audits/simulation-analytics/benchmark/benchmark-report'
import {
  type LeaderboardRow,
  type MatchupStats,
  matchupLabel,
} from '@/lib/audits/simulation-analytics/benchmark/matchup-stats'
import { fmt, pct } from '@/lib/audits/simulation-analytics/figures'
import { barColumn } from '../bars'

/** The first column is sticky, so long names must wrap to leave room for the figures on a phone. */
const narrow = (text: string) => <div className="w-36 whitespace-normal md:w-44">{text}</div>

/**
 * The win rate feeds two columns, once as text and once as a bar. It must be a share from 0 to 1,
 * since the bar multiplies it by 100: 0.55 fills 55% of the width.
 */
export const LEADERBOARD_COLUMNS: Columns<LeaderboardRow> = {
  Rank: column.rank(),
  Deck: column.prose('deckName', { isBold: true }),
  Games: column.count('games'),
  Wins: column.count('wins'),
  Losses: column.count('losses'),
  'Win rate': column.figure('winRate', pct, { isBold: true }),
  'Avg turns': column.count((row) => fmt(row.avgTurns, 1)),
  Bar: barColumn((row) => row.winRate),
}

export function matrixColumns(report: BenchmarkReport): Columns<NamedDeck> {
  // The name column has to be added first, as the table follows the order of the keys. The `deck `
  // prefix below protects that order: JavaScript lists integer-like keys such as '7' before all
  // others.
  const columns: Columns<NamedDeck> = { 'A \\ B': column.view(({ name }) => narrow(name)) }
  // Keyed by id, as two decks may have the same name.
  for (const deckB of report.decksUsed) columns[`deck ${deckB.id}`] = matrixColumn(report, deckB)
  return columns
}

/**
 * The row is deck A and the column is deck B, so swapping the two looks up the opposite matchup.
 */
function matrixColumn(report: BenchmarkReport, deckB: NamedDeck): Column<NamedDeck> {
  function resultOf(deckA: NamedDeck) {
    const matchup = findMatchup(report, deckA, deckB)
    // If no matchup is found, the result is undefined instead of text. Otherwise the wins follow
    // the rate, so 7 wins against 3 end in (7-3).
    return matchup && `${pct(matchup.deckAWinRate)} (${matchup.deckAWins}-${matchup.deckBWins})`
  }
  function toneOf(deckA: NamedDeck) {
    // A missing matchup counts as even, which leaves its cell without a tone. Both limits are
    // exclusive: 0.61 is good and 0.39 bad, while exactly 0.6 or 0.4 stays plain.
    const rate = findMatchup(report, deckA, deckB)?.deckAWinRate ?? 0.5
    if (rate > 0.6) return 'good'
    return rate < 0.4 ? 'bad' : undefined
  }
  // The key of the column contains the id, so the name to show has to be given as a heading.
  const heading = <div className="ms-auto min-w-28 whitespace-normal">{deckB.name}</div>
  return column.count(resultOf, { tone: toneOf, heading })
}

export const MATCHUP_COLUMNS: Columns<MatchupStats> = {
  Matchup: column.view((row) => narrow(matchupLabel(row))),
  'A win%': column.figure('deckAWinRate', pct),
  'Turns avg': column.count((row) => fmt(row.avgTurns, 1)),
  'Short / Long': column.count((row) => `${row.shortestGame} / ${row.longestGame}`),
  'Atks (L / C)': column.count((row) => `${row.totalAttacks} (${row.leaderAttacks}/${row.characterAttacks})`),
  'Avg atk pwr': column.count((row) => fmt(row.avgAttackPower, 0)),
  'Under-pwr': column.count('underPowerAttacks'),
  Rejected: column.count('rejectedAttacks'),
  'Counter / Block': column.count((row) => `${row.counterUses} / ${row.blockerUses}`),
  'Triggers (life)': column.count((row) => `${row.triggerActivations} (${row.lifeTriggerActivations})`),
  'DON spent / att / unused': column.count((row) =>
    [row.avgDonSpent, row.avgDonAttached, row.avgDonUnused].map((mean) => fmt(mean, 1)).join(' / '),
  ),
  'Plays/turn': column.count((row) => fmt(row.cardsPlayedPerTurn)),
  'No-atk / No-play': column.count((row) => `${row.noAttackTurns} / ${row.noPlayTurns}`),
  'Validator rej.': column.count('validatorRejections'),
  'Crashes / loops': column.count((row) => `${row.crashes} / ${row.infiniteLoops}`),
}

/**
 * `as const` keeps the exact words as types. With plain strings, the compiler would not accept
 * them as tones.
 */
const SEVERITY_TONES = { error: 'bad', warn: 'warn', info: 'neutral' } as const

export const ANOMALY_COLUMNS: Columns<BenchmarkReport['anomalies'][number]> = {
  Anomaly: column.prose('label', { isBold: true }),
  Severity: column.badge('severity', { tone: ({ severity }) => SEVERITY_TONES[severity] }),
  Count: column.count('count'),
  'Example games': column.view(
    ({ examples }) => (
      <div className="wrap-anywhere grid grid-cols-1 gap-1 text-ink-soft text-xs">
        <Lines items={examples.map(({ gameId, matchup, detail }) => `${gameId} · ${matchup} · ${detail}`)} />
      </div>
    ),
    { look: 'prose' },
  ),
}

/**
 * The row type is taken from the report, so a field renamed there shows up here as a type error.
 */
export const GAME_COLUMNS: Columns<BenchmarkReport['interesting'][number]> = {
  'Game ID': column.view(({ gameId }) => <span className="wrap-anywhere">{gameId}</span>, {
    look: 'prose',
    isMonospace: true,
  }),
  Matchup: column.prose('matchup', { isBold: true }),
  Category: 'category',
  Turns: column.count('turns'),
  Outcome: 'outcome',
  Winner: 'winner',
  Metric: 'metric',
}
