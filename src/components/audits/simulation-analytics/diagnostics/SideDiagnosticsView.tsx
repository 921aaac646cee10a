/*
 * Renders one side's AI diagnostics from a simulation run: a profile badge, count tiles, the
 * lethal figures, two share tables and a bar chart of decisions. The record passed in is
 * normalised once, and everything drawn afterwards reads the normalised copy, except for one look
 * at the original to see whether race data exists. The label maps drive the failure and target
 * tables through `sharesOf`. Race and confidence blocks are added only when the side's profile is
 * `hard`.
 */
import { Block, Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { AiProfileBadge } from '@/components/simulator/AiProfileBadge'
import { Badge } from '@/components/ui/badge'
import { column } from '@/lib/audits/frame/column'
import { pct, ratio } from '@/lib/audits/simulation-analytics/figures'
import {
  FAILURE_LABELS,
  normalizeSideDiagnostics,
  type SideDiagnostics,
  TARGET_LABELS,
} from '@/lib/audits/simulation-analytics/side-diagnostics'
import { sumOf } from '@/lib/base/sum-of'
import { barColumn, ShareBars } from '../bars'
import { figureTable } from '../figure-table'
import { LethalConfidence, RaceStates } from './hard-blocks'

/**
 * Builds table rows from a label map and a count map that share the same keys. Shares are
 * fractions, which the tables format with `pct`: counts of 3 and 1 give a total of 4 and shares of
 * 0.75 and 0.25.
 */
function sharesOf<Key extends string>(labels: Record<Key, string>, counts: Record<Key, number>) {
  // `labels` decides which rows exist and in what order. A key found only in `counts` gets no row
  // and doesn't enter the total either, so the shares always relate to the rows shown. The cast is
  // needed because `Object.keys` returns plain strings.
  const keys = Object.keys(labels) as Key[]
  const total = sumOf(keys, (key) => counts[key])
  return keys.map((key) => ({ label: labels[key], count: counts[key], share: ratio(counts[key], total) }))
}

/**
 * Takes the saved record before it is normalised, to distinguish a run with race counts of 0 from one that
 * didn't record them.
 */
export function SideDiagnosticsView({ side: stored }: { side?: Partial<SideDiagnostics> }) {
  // `stored` may be undefined or partial, so take figures from `side`. `stored` itself is only
  // good for asking whether a field was present.
  const side = normalizeSideDiagnostics(stored)
  // The failed count in the lethal table is the difference of these two, held at 0 or above: 5
  // attempts with 3 successes give 2, while 3 attempts with 4 successes give 0 and not -1.
  const { lethalAttempts, lethalSucceeded } = side
  const isHard = side.profile === 'hard'
  return (
    <>
      <div className="flex flex-wrap items-center gap-1.5">
        <Badge>{side.side.toUpperCase()}</Badge>
        <AiProfileBadge profileId={side.profile} />
        {!isHard && <Note>(proxy metrics — Hard AI not active on this side)</Note>}
      </div>
      <Tiles>
        <MetricCard label="Lethal Checks" value={side.lethalChecks} />
        <MetricCard label="Lethal Opportunities" value={side.lethalOpportunitiesFound} />
        <MetricCard label="Lethal Attempts" value={lethalAttempts} />
        <MetricCard
          label="Lethal Success Rate"
          value={pct(side.lethalSuccessRate)}
          sub={`${lethalSucceeded} / ${lethalAttempts}`}
        />
        <MetricCard label="Threat Evaluations" value={side.threatEvaluations} />
        <MetricCard label="Leader Pressure" value={side.leaderPressureDecisions} />
        <MetricCard label="Threat Removal" value={side.threatRemovalDecisions} />
        <MetricCard label="Normal Fallbacks" value={side.normalFallbacks} />
      </Tiles>
      <div className="grid grid-cols-1 items-start gap-x-6 gap-y-3.5 md:grid-cols-2">
        {figureTable(
          ['Metric', 'Count'],
          {
            'Lethal Checks': side.lethalChecks,
            'Lethal Found': side.lethalOpportunitiesFound,
            'Lethal Attempted': lethalAttempts,
            'Lethal Succeeded': lethalSucceeded,
            'Success %': pct(side.lethalSuccessRate),
            'Failed Lethals': Math.max(0, lethalAttempts - lethalSucceeded),
          },
          { title: 'Hard AI Lethal Analytics' },
        )}
        {table(
          sharesOf(FAILURE_LABELS, side.failureReasons),
          {
            'Failure Reason': column.view(({ label }) => <div className="whitespace-normal">{label}</div>),
            Count: column.count('count'),
            '%': column.figure('share', pct),
            Bar: barColumn(({ share }) => share, 'bad'),
          },
          { title: 'Failed Lethal Breakdown' },
        )}
        {table(
          sharesOf(TARGET_LABELS, side.targetSelection),
          { 'Target Type': 'label', 'Times Chosen': column.count('count'), '%': column.figure('share', pct) },
          { title: 'Threat Target Selection' },
        )}
        <Block title="Hard AI Decision Distribution">
          <ShareBars
            shares={[
              { label: 'Leader Pressure', count: side.leaderPressureDecisions },
              { label: 'Threat Removal', count: side.threatRemovalDecisions },
              { label: 'Lethal Attempt', count: lethalAttempts },
              { label: 'Normal Fallback', count: side.normalFallbacks },
            ]}
          />
        </Block>
      </div>
      {isHard && <RaceStates side={side} isRecorded={Boolean(stored?.raceStateDistribution)} />}
      {isHard && <LethalConfidence side={side} />}
    </>
  )
}
