// Diagnostics that are only recorded for a side with the Hard AI.
import { Block, Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { column } from '@/lib/audits/frame/column'
import { fmt, pct, ratio } from '@/lib/audits/simulation-analytics/figures'
import type { SideDiagnostics } from '@/lib/audits/simulation-analytics/side-diagnostics'
import { ShareBars } from '../bars'

/**
 * The order here is the order of the bars and table rows. `as const` keeps each `state` a literal
 * type, so it can index the per-state records of `side` without a cast.
 */
const RACE_ROWS = [
  { state: 'ahead', label: 'Ahead', tone: 'good' },
  { state: 'even', label: 'Even', tone: 'warn' },
  { state: 'behind', label: 'Behind', tone: 'bad' },
] as const

/** Returns the share in per cent. If the whole is 0, returns `null`, which tables show as a dash. */
const shareIfAny = (part: number, whole: number) => (whole > 0 ? pct(part / whole) : null)

/**
 * Shows how the race state relates to the choice between pressing the leader and removing threats.
 */
export function RaceStates({ side, isRecorded }: { side: SideDiagnostics; isRecorded: boolean }) {
  // The decision rests on the flag alone. A run that recorded a count of 0 for each state still
  // gets its tiles and table.
  if (!isRecorded) return <Note>Race-balance telemetry not available for this run.</Note>
  // One set of rows feeds both views: the bars use `count` and `tone`, the table uses `pressure`
  // and `removal`. With pressure 6 and removal 2, 'Pressure %' is `pct(0.75)`; with both at 0 it
  // is `null`.
  const rows = RACE_ROWS.map(({ state, label, tone }) => ({
    label,
    tone,
    count: side.raceStateDistribution[state],
    pressure: side.leaderPressureByRaceState[state],
    removal: side.threatRemovalByRaceState[state],
  }))
  return (
    <>
      <Tiles>
        <MetricCard
          label="Redirected → Leader"
          value={side.redirectedToLeader}
          sub="low-value char ignored"
        />
        <MetricCard
          label="Redirected → Threat"
          value={side.redirectedToThreat}
          sub="leader pick overridden"
        />
        <MetricCard label="Low-Value Ignored" value={side.lowValueTargetsIgnored} />
        <MetricCard
          label="Avg Pressure / Removal"
          value={`${fmt(side.avgLeaderPressureScore, 1)} / ${fmt(side.avgThreatRemovalScore, 1)}`}
        />
      </Tiles>
      <Block title="Race State Distribution">
        <ShareBars shares={rows} />
      </Block>
      {table(
        rows,
        {
          'Race State': 'label',
          'Leader Pressure': column.count('pressure'),
          'Threat Removal': column.count('removal'),
          'Pressure %': column.count(({ pressure, removal }) => shareIfAny(pressure, pressure + removal)),
        },
        { title: 'Decisions by Race State' },
      )}
    </>
  )
}

/**
 * Splits lethals into high, medium and rejected tiers, with success rates for the two tiers that
 * were attempted.
 */
export function LethalConfidence({ side }: { side: SideDiagnostics }) {
  const {
    highConfidenceLethals: high,
    mediumConfidenceLethals: medium,
    lowConfidenceRejected: rejected,
  } = side
  const { successfulHighConfidenceLethals: highWon, successfulMediumConfidenceLethals: mediumWon } = side
  // Rejected lethals count towards the whole, so tiers of 5, 3 and 2 give a total of 10 and shares
  // of 0.5, 0.3 and 0.2.
  const total = high + medium + rejected
  // Besides choosing the note, this return keeps the division in `tierTile` from ever having 0 as
  // its divisor. Keep it ahead of the tiles.
  if (total === 0) return <Note>Lethal-confidence telemetry not available for this run.</Note>

  const tierTile = (label: string, count: number) => (
    <MetricCard label={label} value={count} sub={`${pct(count / total)} of lethals`} />
  )
  // A single tier can be empty although `total` isn't, for example high 0 and medium 4, so this
  // goes through `ratio` instead of a bare division. The table below handles the same case with
  // `shareIfAny`, which yields `null`. Its rejected row has `null` for successes and rate because
  // no such figures exist for that tier.
  const successTile = (label: string, won: number, count: number) => (
    <MetricCard label={label} value={pct(ratio(won, count))} sub={`${won} / ${count}`} />
  )
  return (
    <Block title="Lethal Confidence Analysis">
      <Tiles className="md:grid-cols-3">
        {tierTile('High Confidence', high)}
        {tierTile('Medium Confidence', medium)}
        {tierTile('Low Confidence Rejected', rejected)}
        {successTile('High Conf. Success Rate', highWon, high)}
        {successTile('Medium Conf. Success Rate', mediumWon, medium)}
      </Tiles>
      {table(
        [
          { tier: 'High', count: high, won: highWon, rate: shareIfAny(highWon, high) },
          { tier: 'Medium', count: medium, won: mediumWon, rate: shareIfAny(mediumWon, medium) },
          { tier: 'Low (rejected)', count: rejected, won: null, rate: null },
        ],
        {
          'Confidence Tier': 'tier',
          'Attempts / Rejected': column.count('count'),
          Successful: column.count('won'),
          'Success %': column.count('rate'),
        },
        { label: 'Lethal attempts by confidence' },
      )}
    </Block>
  )
}
