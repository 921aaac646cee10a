/*
 * Writes a benchmark report as a Markdown document, from the run details through the tables to the
 * interesting games. The tables are built as rows of cells, by `csvTable` or by hand, and `grid`
 * turns them into lines. `writeMarkdown` then flattens the nested lists of lines into one text and
 * leaves out parts that are `false`.
 */
import { type Cell, type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { writeMarkdown } from '@/lib/audits/frame/markdown'
import { fmt, pct, plural } from '../figures'
import { type BenchmarkReport, describeRun, winRateMatrix } from './benchmark-report'
import { type MatchupStats, matchupLabel } from './matchup-stats'

/** Writes a table with spaces in its separator line and no alignment, unlike those of the other audits. */
function grid([header = [], ...rows]: Cell[][]): string[] {
  // The first row serves as the header and sets the width of the separator: Deck and Games give `|
  // Deck | Games |`, then `| --- | --- |`.
  return [header, header.map(() => '---'), ...rows].map((cells) => `| ${cells.join(' | ')} |`)
}

/**
 * Keys are the headings, in the order shown. A string names the field to copy, while a function
 * works out the cell, as for a rate of 0.5 that is shown as 50.0%.
 */
const MATCHUP_COLUMNS: Columns<MatchupStats> = {
  Matchup: matchupLabel,
  G: 'games',
  'A-W': 'deckAWins',
  'B-W': 'deckBWins',
  D: 'draws',
  'A WR': (row) => pct(row.deckAWinRate),
  'Avg T': (row) => fmt(row.avgTurns, 1),
  Short: 'shortestGame',
  Long: 'longestGame',
  Life: 'victoryLife',
  DeckOut: 'victoryDeckOut',
  MaxT: 'victoryMaxTurns',
  Atk: 'totalAttacks',
  Ldr: 'leaderAttacks',
  Char: 'characterAttacks',
  Cntr: 'counterUses',
  Blk: 'blockerUses',
  Trig: 'triggerActivations',
  'Life Trig': 'lifeTriggerActivations',
  'DON Sp': (row) => fmt(row.avgDonSpent),
  'DON Un': (row) => fmt(row.avgDonUnused),
  'Rej Atk': 'rejectedAttacks',
  'Val Rej': 'validatorRejections',
  'Fail FX': 'failedEffectResolutions',
}

export function buildMarkdown(report: BenchmarkReport): string {
  // `filters` gets no default here: a report without them loses the filter line, whereas the CSV
  // and JSON files fill in the empty filters.
  const { filters, engine, decksUsed, matchups, anomalies, interesting } = report
  const run = describeRun(report)
  // `csvTable` returns plain cells with the headings first, which is just the shape that `grid`
  // takes, so it serves Markdown as well.
  const leaderboard = csvTable(report.leaderboard, {
    '#': column.rank(),
    Deck: 'deckName',
    Games: 'games',
    Wins: 'wins',
    Losses: 'losses',
    'Win Rate': (row) => pct(row.winRate),
    'Avg Turns': (row) => fmt(row.avgTurns),
  })
  const games = csvTable(interesting, {
    'Game ID': 'gameId',
    Matchup: 'matchup',
    Category: 'category',
    Turns: 'turns',
    Outcome: 'outcome',
    Winner: 'winner',
    Metric: 'metric',
  })
  // The heading names and the matrix rows both follow the order of `decksUsed`, which keeps each
  // rate under its opponent's name.
  const matrix = [['Deck', ...decksUsed.map(({ name }) => name)], ...winRateMatrix(report, pct)]
  // Empty strings are blank lines, which Markdown needs around headings and tables. Each anomaly
  // ends with one, so the next heading stays apart; with no anomalies the list adds nothing, and
  // the blank line after their heading does that job.
  return writeMarkdown([
    ['# AI Benchmark Tournament Report', ''],
    `- **Run ID:** \`${run.runId}\``,
    `- **Timestamp:** ${run.timestamp}`,
    `- **Deck source:** ${run.deckSource}`,
    filters !== undefined &&
      `- **Filters:** leader=${filters.leader} · color=${filters.color} · format=${filters.format}`,
    `- **Decks:** ${decksUsed.length}`,
    `- **Matchups:** ${run.matchupCount}`,
    `- **Games per matchup:** ${report.gamesPerMatchup}`,
    `- **Total games:** ${report.totalGames}`,
    `- **Engine Health:** ${engine.pass ? 'PASS ✅' : 'FAIL ❌'}`,
    ['', '## Engine Health', ''],
    grid([
      ['Field', 'Value'],
      ['Crashes', engine.crashes],
      ['Infinite-loop / max-turn hits', engine.infiniteLoops],
      ['Validator failure matchups', engine.validatorFailures],
      ['Unresolved cards', engine.unresolvedCards],
      ['Failed effect resolutions', engine.failedEffects],
      ['Decks that failed to finish', engine.decksThatFailedToFinish.join(', ') || '—'],
    ]),
    engine.reasons.length > 0 && ['', '**Reasons:**', engine.reasons.map((reason) => `- ${reason}`)],
    ['', '## Leaderboard', '', grid(leaderboard)],
    ['', '## Win-Rate Matrix (row deck vs column deck)', '', grid(matrix)],
    ['', `## Matchups (all ${matchups.length})`, '', grid(csvTable(matchups, MATCHUP_COLUMNS))],
    ['', `## Anomalies (${anomalies.length} type${plural(anomalies.length)})`, ''],
    anomalies.map(({ severity, label, count, examples }) => [
      `### [${severity.toUpperCase()}] ${label} — ${count}`,
      examples.map(({ gameId, matchup, detail }) => `- \`${gameId}\` · ${matchup} — ${detail}`),
      '',
    ]),
    [`## Interesting Games (${interesting.length})`, '', grid(games), ''],
  ])
}
