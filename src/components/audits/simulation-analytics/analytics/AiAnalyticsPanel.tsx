/*
 * Sets up AI against AI batches and starts any of three runs on them: the analytics, the integrity
 * audit and the deck initialization audit. The deck pool feeds the picks, and the picked matchup,
 * the profiles and the game count form the options that all three buttons share. A single runner
 * holds the progress and the reports, which are looked up by run object. The three reports are
 * independent, so several can be on screen together.
 */
import { ChartColumnIcon, LayersIcon, PlayIcon, ShieldCheckIcon, Trash2Icon } from 'lucide-react'
import { useState } from 'react'
import { AuditButton } from '@/components/audits/frame/AuditButton'
import { ReportBoundary } from '@/components/audits/frame/AuditSection'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { RunProgress } from '@/components/audits/frame/RunProgress'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Spinner } from '@/components/ui/spinner'
import { useAuditRunner } from '@/lib/audits/frame/use-audit-runner'
import { analyticsRun, deckInitRun, integrityRun } from '@/lib/audits/simulation-analytics/analytics-runs'
import { useDeckPool } from '@/lib/audits/simulation-analytics/use-deck-pool'
import { pluralize } from '@/lib/base/pluralize'
import { toast } from '@/lib/base/toast'
import { DeckPoolFields } from '../DeckPoolFields'
import { DEFAULT_PROFILES, ProfileFields } from '../ProfileFields'
import { AnalyticsResults } from './AnalyticsResults'
import { DeckPickFields, NoDecksNote, useDeckPicks } from './DeckPickFields'
import { DeckInitCard, GameIntegrityCard } from './flag-audit-cards'
import { GameCountFields } from './GameCountFields'

/**
 * Declared outside the component, so the runner receives the same array on every render.
 * `clearAll` loops over it too, so a run added here is also cleared.
 */
const RUNS = [analyticsRun, integrityRun, deckInitRun]

export function AiAnalyticsPanel() {
  const runner = useAuditRunner(RUNS)
  const pool = useDeckPool()
  // Picks are made from `pool.decks`, so this hook has to follow the pool's.
  const picks = useDeckPicks(pool.decks)
  const [profiles, setProfiles] = useState(DEFAULT_PROFILES)
  const [games, setGames] = useState(20)
  // Kept in the panel and not in the results, so the choice survives when a report is cleared and
  // a new one arrives.
  const [showDiagnostics, setShowDiagnostics] = useState(false)
  // `running` is null when idle. It covers all three runs, so whichever one is active locks the
  // fields and puts a spinner in all the buttons.
  const { running, progress } = runner
  // The run object is the key, so it has to be the same one that was given to the runner and the
  // button.
  const report = runner.reportOf(analyticsRun)
  const integrity = runner.reportOf(integrityRun)
  const deckInit = runner.reportOf(deckInitRun)
  // Spread into all three buttons, so the runs are started with the same decks, profiles and
  // number of games. The object is rebuilt on each render and thus holds the current choices.
  const button = { runner, options: { decks: picks.matchup, profiles, games } }

  // Removes the reports of all three runs but leaves the decks, profiles and game count as they
  // are, ready for another run. Its button is disabled during a run.
  function clearAll() {
    for (const run of RUNS) runner.clear(run)
    toast.success('Cleared AI analytics')
  }

  // The disabled `fieldset` switches off the native controls inside it, so the setup can't be
  // changed while a run uses it. The run buttons stand outside and depend on the runner instead.
  // `isNew` compares the finished run with the section's own, so of the three sections just the
  // one that finished last is marked as new.
  return (
    <>
      <ReportCard
        title="AI Analytics"
        icon={ChartColumnIcon}
        badges={<Badge>Admin · Local</Badge>}
        description="Telemetry-only — runs AI vs AI batches and aggregates per-game metrics. Does not modify gameplay or AI logic."
      >
        <fieldset disabled={running !== null} className="grid min-w-0 grid-cols-1 gap-3">
          <DeckPoolFields pool={pool} sources={['starter', 'public', 'mine']} />
          <DeckPickFields pool={pool} picks={picks} />
          <ProfileFields profiles={profiles} onChange={setProfiles} enemyName="Enemy" />
          <GameCountFields count={games} onChange={setGames} />
        </fieldset>
        <NoDecksNote pool={pool} />
        <div className="flex flex-wrap gap-2">
          <AuditButton
            {...button}
            audit={analyticsRun}
            variant="main"
            label={`Run ${pluralize(games, 'Game')}`}
          >
            {running ? <Spinner /> : <PlayIcon aria-hidden />}
          </AuditButton>
          <AuditButton {...button} audit={integrityRun}>
            {running ? <Spinner /> : <ShieldCheckIcon aria-hidden />}
          </AuditButton>
          <AuditButton {...button} audit={deckInitRun}>
            {running ? <Spinner /> : <LayersIcon aria-hidden />}
          </AuditButton>
          <Button variant="ghost" size="sm" disabled={running !== null} onClick={clearAll}>
            <Trash2Icon aria-hidden />
            Clear
          </Button>
        </div>
        {running && <RunProgress progress={progress} figure={`${progress.done} / ${progress.total}`} />}
      </ReportCard>
      {report && (
        <ReportBoundary title="Latest run" report={report} isNew={runner.finished === analyticsRun}>
          <AnalyticsResults report={report} showOverride={showDiagnostics} onToggle={setShowDiagnostics} />
        </ReportBoundary>
      )}
      {integrity && (
        <ReportBoundary
          title="Simulation Integrity Audit"
          report={integrity}
          isNew={runner.finished === integrityRun}
        >
          <GameIntegrityCard report={integrity} />
        </ReportBoundary>
      )}
      {deckInit && (
        <ReportBoundary
          title="Deck Initialization Audit"
          report={deckInit}
          isNew={runner.finished === deckInitRun}
        >
          <DeckInitCard report={deckInit} />
        </ReportBoundary>
      )}
    </>
  )
}
