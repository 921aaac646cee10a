/*
 * Lays out a benchmark report as a stack of cards, from the verdict on the engine down to single
 * games. The rows come straight from the report and the columns from `benchmark-columns`, so a new
 * figure usually needs a change there and not here. Only the matrix builds its columns from the
 * report, since it has one for each deck. The results are memoised on the `report` object, so a
 * changed report must arrive as a new object to be shown.
 */
import { CircleCheckIcon, CircleXIcon, TriangleAlertIcon } from 'lucide-react'
import { memo } from 'react'
import { Note } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { AiProfileBadge } from '@/components/simulator/AiProfileBadge'
import { Badge } from '@/components/ui/badge'
import {
  type BenchmarkReport,
  getRunId,
  profileOf,
} from '@/lib/audits/simulation-analytics/benchmark/benchmark-report'
import { formatDateTime } from '@/lib/base/format-date'
import { DeckConfidencePanel } from '../DeckConfidencePanel'
import {
  ANOMALY_COLUMNS,
  GAME_COLUMNS,
  LEADERBOARD_COLUMNS,
  MATCHUP_COLUMNS,
  matrixColumns,
} from './benchmark-columns'

/** Memoised, because every step of a run's progress re-renders the panel. */
export const BenchmarkResults = memo(function BenchmarkResults({ report }: { report: BenchmarkReport }) {
  // `confidence` can be missing, and its panel is then left out. `decksUsed` gives the rows of the
  // matrix and, through `matrixColumns`, its columns too. So 4 decks make 4 rows, each with a name
  // cell and 4 result cells.
  const { confidence, totalGames, decksUsed } = report
  return (
    <>
      {confidence && (
        <DeckConfidencePanel
          confidence={confidence}
          contextLabel={`${totalGames} games · ${decksUsed.length} decks`}
        />
      )}
      <EngineHealthCard report={report} />
      <ReportCard title="Overall Leaderboard" description="Win rate across all matchups (both sides).">
        {table(report.leaderboard, LEADERBOARD_COLUMNS, { label: 'Overall Leaderboard' })}
      </ReportCard>
      <ReportCard
        title="Matchup Matrix"
        description="Row = deck A (player). Column = deck B (enemy). Cell = deck A win %."
      >
        {table(decksUsed, matrixColumns(report), { label: 'Matchup Matrix' })}
      </ReportCard>
      <ReportCard
        title="Per-Matchup Metrics"
        description="Attack / defense / resource / AI behaviour aggregated per matchup."
      >
        {table(report.matchups, MATCHUP_COLUMNS, { label: 'Per-Matchup Metrics' })}
      </ReportCard>
      <ReportCard
        title="Anomaly Summary"
        icon={TriangleAlertIcon}
        description="Patterns automatically flagged across the tournament."
      >
        {table(report.anomalies, ANOMALY_COLUMNS, {
          label: 'Anomaly Summary',
          empty: 'No anomalies detected.',
        })}
      </ReportCard>
      <ReportCard
        title="Top 50 Interesting Games"
        description="Closest games · fastest wins · longest games · highest-damage turns · most counter-heavy."
      >
        {table(report.interesting, GAME_COLUMNS, { label: 'Top 50 Interesting Games' })}
      </ReportCard>
    </>
  )
})

/**
 * Takes the verdict from `engine.pass` and does not work it out from the figures, so the rule for
 * passing must be changed where the report is built. The reasons are listed whatever the verdict
 * is, and an empty list adds nothing.
 */
function EngineHealthCard({ report }: { report: BenchmarkReport }) {
  const { engine } = report
  // The tone, the icon and the text of the badge all depend on the same flag, so they cannot
  // contradict each other.
  const tone = engine.pass ? 'good' : 'bad'
  // The capital letter matters: JSX would read a lowercase name as an HTML tag.
  const VerdictIcon = engine.pass ? CircleCheckIcon : CircleXIcon
  // Each key is both the shown label and the React key, and the list keeps the order written here.
  // Decks that failed to finish are stored as a list, so its length is shown.
  const figures = {
    Crashes: engine.crashes,
    'Max-turn / infinite-loop hits': engine.infiniteLoops,
    'Validator failure matchups': engine.validatorFailures,
    'Unresolved cards': engine.unresolvedCards,
    'Failed effect resolutions': engine.failedEffects,
    'Decks that failed to finish': engine.decksThatFailedToFinish.length,
  }
  return (
    <ReportCard
      title="Engine Health Report"
      tone={tone}
      badges={
        <Badge tone={tone}>
          <VerdictIcon aria-hidden />
          {engine.pass ? 'PASS' : 'FAIL'}
        </Badge>
      }
      description={
        <div className="flex flex-wrap items-center gap-1.5">
          {`Run ${getRunId(report)} · ${formatDateTime(report.ts)} · ${report.totalGames} games`}
          <AiProfileBadge prefix="Player AI" {...profileOf(report, 'player')} />
          <AiProfileBadge prefix="Opponent AI" {...profileOf(report, 'opponent')} />
        </div>
      }
    >
      <ul className="grid grid-cols-1 gap-1.5 text-ink-soft text-sm sm:grid-cols-2">
        {Object.entries(figures).map(([label, count]) => (
          <li key={label}>
            {label}: <b className="font-semibold text-ink">{count}</b>
          </li>
        ))}
      </ul>
      {engine.reasons.map((reason) => (
        <Note key={reason} tone="bad" icon={TriangleAlertIcon}>
          {reason}
        </Note>
      ))}
    </ReportCard>
  )
}
