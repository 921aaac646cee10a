/*
 * Turns a finished run into a readable report: wins per side, totals, lethal figures for hard
 * profiles, the last game's result, issues, coverage and a suggested next step. Everything is
 * derived from the one report object, which holds the batch together with the decks and profiles
 * it was played with. The parts therefore describe that run even if other decks are loaded later.
 * The helpers here do light formatting, while the sums over games come from the batch or from the
 * batch report functions.
 */
import { memo } from 'react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import type { BoardSide } from '@/lib/dozad-rules'
import type { BatchResult } from '@/lib/dozad-test-runner/run-batch'
import {
  aggregateHardLethal,
  describeOutcome,
  type HardLethalSummary,
  recommendFix,
  winRate,
} from '@/lib/simulator/playtest/diagnostics/batch-report'
import type { RunReport } from '@/lib/simulator/playtest/diagnostics/test-run'
import { CoverageView } from './CoverageView'
import { IssueGroups } from './IssueGroups'
import { ProfileBadge } from './ProfileBadge'
import { ReportPart, Stat } from './report-parts'

/**
 * Fixes the player before the enemy wherever both are drawn. `as const` keeps the literal types,
 * so a side can index the profiles and names below.
 */
const SIDES = ['player', 'enemy'] as const
const SIDE_NAMES = { player: 'Player', enemy: 'Enemy' }

/** Memoised, since it goes through every turn of up to thousands of games. */
export const ReportView = memo(function ReportView({ report }: { report: RunReport }) {
  const { batch, decks, profiles } = report
  // Lethal telemetry is drawn for sides that played with the `hard` profile. With one such side
  // there is one card; with none the whole section is left out.
  const hardSides = SIDES.filter((side) => profiles[side] === 'hard')
  // Undefined when the batch holds no games, in which case the result block is skipped. The result
  // and life lines describe this last game and not the batch as a whole.
  const lastGame = batch.games.at(-1)
  // `memo` compares the `report` prop by identity, so progress or settings changes in the parent
  // don't redraw this tree as long as the same object is passed. A report changed in place would
  // not show up.
  return (
    <section aria-label="AI Playtest Report" className="flex flex-col gap-4 rounded-md bg-ground p-3">
      <header className="flex flex-wrap items-center gap-2">
        <h3 className="text-base">AI Playtest Report</h3>
        {batch.stoppedEarly && <Badge tone="bad">Stopped early on error</Badge>}
      </header>
      <div className="grid gap-2 sm:grid-cols-2">
        {SIDES.map((side) => (
          <SideCard key={side} side={side} report={report} />
        ))}
      </div>
      <Totals batch={batch} />
      {hardSides.length > 0 && (
        <ReportPart title="Hard AI · Lethal Telemetry">
          <div className="grid gap-2 sm:grid-cols-2">
            {hardSides.map((side) => (
              <HardLethalCard
                key={side}
                label={SIDE_NAMES[side]}
                summary={aggregateHardLethal(batch, side)}
              />
            ))}
          </div>
        </ReportPart>
      )}
      {lastGame && (
        <div className="text-sm">
          <p>
            <b className="font-semibold">Result:</b>&nbsp;{describeOutcome(lastGame)} on Turn {lastGame.turns}
          </p>
          <p className="text-ink-soft">
            Life — Player {lastGame.finalLife.player} · Enemy {lastGame.finalLife.enemy}
          </p>
        </div>
      )}
      <IssueGroups batch={batch} />
      <CoverageView
        key={batch.coverage.computedAt}
        report={batch}
        playerLookups={decks.player.lookups}
        enemyLookups={decks.enemy.lookups}
      />
      <RecommendedFix batch={batch} />
    </section>
  )
})

/**
 * The title falls back from leader name to deck name to a text such as "Enemy deck". `||` is used
 * so that an empty name falls through as well, which `??` would not do.
 */
function SideCard({ side, report: { batch, decks, profiles } }: { side: BoardSide; report: RunReport }) {
  const wins = side === 'player' ? batch.playerWins : batch.enemyWins
  return (
    <Panel className="flex min-w-0 flex-col items-start gap-1">
      <b className="font-semibold">
        {decks[side].leaderName || decks[side].deckName || `${SIDE_NAMES[side]} deck`}
      </b>
      <ProfileBadge side={side} profiles={profiles} prefix={`${SIDE_NAMES[side]} AI`} />
      <p className="text-ink-soft text-sm">
        {wins} wins · {winRate(wins, batch)}% win rate
      </p>
    </Panel>
  )
}

/**
 * Counts that point to trouble are highlighted from 1 upwards; wins, draws and turns never are.
 * Missing patterns are counted from the batch's list of unique patterns, so a pattern in that list
 * adds one however often it came up in play.
 */
function Totals({ batch }: { batch: BatchResult }) {
  const { candidatesBuilt, legalCandidates, illegalFiltered } = batch.playAuditTotals
  const missingPatterns = batch.uniqueMissingPatterns.length
  return (
    <FigureGrid className="sm:grid-cols-4 lg:grid-cols-6">
      <Stat label="Games" value={batch.totalGames} />
      <Stat label="Player wins" value={batch.playerWins} />
      <Stat label="Enemy wins" value={batch.enemyWins} />
      <Stat label="Draws / stalls" value={batch.draws} />
      <Stat label="Avg turns" value={batch.avgTurns} />
      <Stat label="Illegal actions" value={batch.totalIllegal} highlight={batch.totalIllegal > 0} />
      <Stat label="Manual prompts" value={batch.totalManual} highlight={batch.totalManual > 0} />
      <Stat label="Missing patterns" value={missingPatterns} highlight={missingPatterns > 0} />
      <Stat label="Candidates built" value={candidatesBuilt} />
      <Stat label="Legal candidates" value={legalCandidates} />
      <Stat label="Illegal filtered" value={illegalFiltered} highlight={illegalFiltered > 0} />
    </FigureGrid>
  )
}

/**
 * Spreads the failure counts into pairs of reason and count and prints each as `reason=count`, so
 * two reasons seen 3 times and once give "a=3, b=1". The line is left out when no failure was
 * recorded.
 */
function HardLethalCard({ label, summary }: { label: string; summary: HardLethalSummary }) {
  const reasons = [...summary.lethalFailedReason].map(([reason, count]) => `${reason}=${count}`)
  return (
    <Panel className="grid grid-cols-2 gap-x-3 text-ink-soft text-sm">
      <h5 className="col-span-2 font-sans font-semibold text-ink">{label}</h5>
      <span>checks: {summary.lethalCheckPerformed}</span>
      <span>available: {summary.lethalAvailable}</span>
      <span>attempted: {summary.lethalAttempted}</span>
      <span>succeeded: {summary.lethalSucceeded}</span>
      {reasons.length > 0 && <p className="col-span-2">Failed reasons: {reasons.join(', ')}</p>}
    </Panel>
  )
}

/**
 * The advice depends on the batch alone, as the decks and profiles of the report aren't passed in.
 * The section is drawn for any batch, including one without issues.
 */
function RecommendedFix({ batch }: { batch: BatchResult }) {
  return (
    <div className="rounded-md border border-gold/45 p-3">
      <ReportPart title="Recommended Next Fix">
        <p className="text-sm">{recommendFix(batch)}</p>
      </ReportPart>
    </div>
  )
}
