/*
 * Writes a benchmark report as one CSV text made of several tables, each under its own `#` title
 * line. `buildCsv` first gathers the sections as rows of cells, then writes each on its own and
 * joins them with blank lines. Run details come from `describeRun`, which fills in what older
 * reports lack, and the win rates come from the matrix that the Markdown report uses too.
 */
import { column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { type CsvLine, writeCsv } from '@/lib/base/write-csv'
import { EMPTY_FILTERS } from '@/lib/decks/library/library-deck'
import { type BenchmarkReport, describeRun, winRateMatrix } from './benchmark-report'
import { buildMatchupStats, type MatchupStats, matchupLabel } from './matchup-stats'

/**
 * Reads the column names off the statistics of an empty list of games, so a new field gets its
 * column without a list to maintain here. This relies on `buildMatchupStats` returning its full
 * set of keys even for no games.
 */
const MATCHUP_FIELDS = Object.keys(
  buildMatchupStats({ deckA: '', deckB: '' }, '', '', []),
) as (keyof MatchupStats)[]

/**
 * Gives fractions four decimals and leaves whole numbers and texts as they are: 0.5 becomes
 * 0.5000, but an average of exactly 16 stays 16.
 */
const writeFigure = (value: string | number) =>
  typeof value === 'number' && !Number.isInteger(value) ? value.toFixed(4) : value

export function buildCsv(report: BenchmarkReport): string {
  // Only `filters` needs a default here, as the other optional details are read through `run`.
  const { matchups, engine, filters = EMPTY_FILTERS } = report
  const run = describeRun(report)
  // The order of the keys is the order of the sections. In the anomalies section each example gets
  // its own line, so an anomaly with five examples repeats its key, label and count five times.
  // The rejection and failed-effect sections list just the matchups that have something to show.
  const sections: Record<string, CsvLine[]> = {
    'Benchmark Run': [
      ['Field', 'Value'],
      ['runId', run.runId],
      ['timestamp', run.timestamp],
      ['timestamp_ms', report.ts],
      ['deckSource', run.deckSource],
      ['filter.leader', filters.leader],
      ['filter.color', filters.color],
      ['filter.format', filters.format],
      ['deckCount', run.deckCount],
      ['matchupCount', run.matchupCount],
      ['gamesPerMatchup', report.gamesPerMatchup],
      ['totalGames', report.totalGames],
    ],
    Decks: csvTable(report.decksUsed, { id: 'id', name: 'name', source: 'source' }),
    Leaderboard: csvTable(report.leaderboard, {
      rank: column.rank(),
      deckId: 'deckId',
      deckName: 'deckName',
      games: 'games',
      wins: 'wins',
      losses: 'losses',
      // Fixed decimals even for whole numbers, unlike `writeFigure`: a rate of 0 is written as
      // 0.0000.
      winRate: (row) => row.winRate.toFixed(4),
      avgTurns: (row) => row.avgTurns.toFixed(2),
    }),
    'Win-rate Matrix (row vs col)': [
      ['deckA \\ deckB', ...report.decksUsed.map(({ name }) => name)],
      ...winRateMatrix(report, (rate) => rate.toFixed(4)),
    ],
    'Matchups (full)': [
      MATCHUP_FIELDS,
      ...matchups.map((matchup) => MATCHUP_FIELDS.map((field) => writeFigure(matchup[field]))),
    ],
    'Usage Summary': csvTable(matchups, {
      matchup: matchupLabel,
      games: 'games',
      deckOutWins: 'victoryDeckOut',
      counterUses: 'counterUses',
      blockerUses: 'blockerUses',
      triggerActivations: 'triggerActivations',
      lifeTriggerActivations: 'lifeTriggerActivations',
    }),
    Anomalies: csvTable(
      report.anomalies.flatMap((anomaly) => anomaly.examples.map((example) => ({ ...anomaly, ...example }))),
      {
        key: 'key',
        label: 'label',
        severity: 'severity',
        count: 'count',
        exampleGameId: 'gameId',
        exampleMatchup: 'matchup',
        exampleDetail: 'detail',
      },
    ),
    'Interesting Games': csvTable(report.interesting, {
      gameId: 'gameId',
      matchup: 'matchup',
      category: 'category',
      turns: 'turns',
      outcome: 'outcome',
      winner: 'winner',
      metric: 'metric',
    }),
    'Validator Rejections': csvTable(
      matchups.filter((matchup) => matchup.validatorRejections > 0 || matchup.rejectedAttacks > 0),
      {
        matchup: matchupLabel,
        validatorRejections: 'validatorRejections',
        rejectedAttacks: 'rejectedAttacks',
        illegalMoveAttempts: 'illegalMoveAttempts',
      },
    ),
    'Failed Effect Resolutions': csvTable(
      matchups.filter((matchup) => matchup.failedEffectResolutions > 0),
      {
        matchup: matchupLabel,
        failedEffectResolutions: 'failedEffectResolutions',
        missingEffects: 'missingEffects',
        unresolvedCards: 'unresolvedCards',
      },
    ),
    'Engine Health': [
      ['field', 'value'],
      ['pass', engine.pass ? 'PASS' : 'FAIL'],
      ['crashes', engine.crashes],
      ['infiniteLoops', engine.infiniteLoops],
      ['validatorFailures', engine.validatorFailures],
      ['unresolvedCards', engine.unresolvedCards],
      ['failedEffects', engine.failedEffects],
      ['decksThatFailedToFinish', engine.decksThatFailedToFinish.join('; ')],
      ...engine.reasons.map((reason, place) => [`reason_${place + 1}`, reason]),
    ],
  }
  // Each section ends with its own line feed, so joining with one more leaves a blank line between
  // sections, by which a reader can split the text.
  return Object.entries(sections)
    .map(([title, lines]) => writeCsv([[`# ${title}`], ...lines], CSV_STYLE))
    .join('\n')
}

/**
 * The line feed at the end is what makes the blank lines between sections. A name with a comma,
 * such as Red, "Zoro", comes out in quotes with its inner quotes doubled. The constant may stand
 * below `buildCsv` because it is read when that is called, not when it is defined.
 */
const CSV_STYLE = { quoting: 'quote-comma-lf-cr', endsWithLineFeed: true } as const
