/*
 * Renders the finished analytics report from top to bottom: deck confidence if there is one, the
 * metrics of the run, win rates, how the games ended, and the diagnostics. All figures come from
 * the one `report` object; this code formats and arranges them without recalculating. The props
 * are those of `AiDiagnosticsSection`, which receives them whole, while the other sections get
 * just the parts they need.
 */
import { memo } from 'react'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { AiProfileBadge } from '@/components/simulator/AiProfileBadge'
import { type Columns, column } from '@/lib/audits/frame/column'
import type { AiAnalyticsReport } from '@/lib/audits/simulation-analytics/analytics-report'
import { fmt, pct } from '@/lib/audits/simulation-analytics/figures'
import { formatDateTime } from '@/lib/base/format-date'
import { barColumn, ShareBars } from '../bars'
import { DeckConfidencePanel } from '../DeckConfidencePanel'
import { AiDiagnosticsSection, type AiDiagnosticsSectionProps } from '../diagnostics/AiDiagnosticsSection'
import { figureTable } from '../figure-table'

/**
 * `Win rate` and `Bar` read the same `winRate` field, once as text through `pct` and once as a
 * bar, so the two can't disagree.
 */
const DECK_COLUMNS: Columns<AiAnalyticsReport['deckStats'][number]> = {
  Deck: column.prose('deckName', { isBold: true }),
  // The side is stored as a plain word and put in capitals for display only.
  Side: (row) => row.side.toUpperCase(),
  Games: column.count('games'),
  Wins: column.count('wins'),
  Losses: column.count('losses'),
  'Win rate': column.figure('winRate', pct, { isBold: true }),
  Bar: barColumn((row) => row.winRate),
}

/** Memoised, because every step of a run's progress re-renders the panel. */
export const AnalyticsResults = memo(function AnalyticsResults(props: AiDiagnosticsSectionProps) {
  // The memo compares props shallowly, so it helps only while `report`, `showOverride` and
  // `onToggle` keep their identity between renders. The panel passes a state setter as `onToggle`,
  // which React keeps stable; an inline arrow function there would make this whole tree render
  // again at each progress step.
  const { report } = props
  // The confidence panel is left out when the report carries no confidence. The shares are raw
  // counts given together with `totalGames` as their total, so `ShareBars` gets no ready-made
  // percentages. The same four counts appear as plain numbers in the metrics table.
  return (
    <>
      {report.confidence && (
        <DeckConfidencePanel confidence={report.confidence} contextLabel={report.matchupLabel} />
      )}
      <LatestRun report={report} />
      <ReportCard title="Deck win rates" description="Wins for each side over the batch.">
        {table(report.deckStats, DECK_COLUMNS, { label: 'Deck win rates' })}
      </ReportCard>
      <ReportCard title="Loss-cause breakdown" description="How games ended.">
        <ShareBars
          total={report.totalGames}
          shares={[
            { label: 'Life-zero losses', count: report.lifeZeroLosses },
            { label: 'Deck-out losses', count: report.deckOutLosses },
            { label: 'Max-turn ceiling', count: report.maxTurnsHits },
            { label: 'Illegal state', count: report.illegalStates },
          ]}
        />
      </ReportCard>
      <AiDiagnosticsSection {...props} />
    </>
  )
})

/**
 * The heading names the matchup, and the line below it gives the time, the number of games and
 * both AI profiles. Profiles and versions are read from the report and not from the panel's
 * current choice, so changing the selectors afterwards does not relabel a finished run.
 */
function LatestRun({ report }: { report: AiAnalyticsReport }) {
  // The averages have different bases, which their labels name: per game, per turn or per attack
  // phase. They go through `fmt`, while whole counts are passed as they are. The object's keys
  // serve as row labels, so they have to be distinct, and they keep the order in which they are
  // written.
  return (
    <ReportCard
      title={`Latest run · ${report.matchupLabel}`}
      description={
        <div className="flex flex-wrap items-center gap-1.5">
          {`${formatDateTime(report.ts)} · ${report.totalGames} games`}
          <AiProfileBadge
            prefix="Player AI"
            profileId={report.playerAiProfile}
            version={report.playerAiVersion}
          />
          <AiProfileBadge
            prefix="Enemy AI"
            profileId={report.enemyAiProfile}
            version={report.enemyAiVersion}
          />
        </div>
      }
    >
      {figureTable(
        ['Metric', 'Value'],
        {
          'Total games': report.totalGames,
          'Average turns per game': fmt(report.avgTurns),
          'Average attacks per turn': fmt(report.avgAttacksPerTurn),
          'Average hand size at end turn': fmt(report.avgHandSizeEndTurn),
          'Average DON spent (per attack phase)': fmt(report.avgDonSpent),
          'Average life damage dealt (per game)': fmt(report.avgLifeDamageDealt),
          'Average counters used (per game)': fmt(report.avgCountersUsed),
          'Average blockers used (per game)': fmt(report.avgBlockersUsed),
          'Deck-out losses': report.deckOutLosses,
          'Life-zero losses': report.lifeZeroLosses,
          'Max-turn ceiling hits': report.maxTurnsHits,
          'Illegal state aborts': report.illegalStates,
        },
        { label: 'Metrics of the latest run' },
      )}
    </ReportCard>
  )
}
