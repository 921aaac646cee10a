/*
 * Sets up, starts and shows a round-robin benchmark between the decks of a pool. The chosen pool
 * and AI profiles become the options of the run, and the number of decks gives the size that is
 * announced before the start. The runner holds the progress and the report, so this panel keeps
 * only the profiles in its own state. During a run the settings, clearing and exports are locked,
 * while a report that the runner still holds stays visible.
 */
import { CopyIcon, PlayIcon, Trash2Icon, TrophyIcon } from 'lucide-react'
import { useState } from 'react'
import { AuditButton } from '@/components/audits/frame/AuditButton'
import { ReportBoundary } from '@/components/audits/frame/AuditSection'
import { Note } from '@/components/audits/frame/blocks'
import { FileButtons } from '@/components/audits/frame/FileButtons'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { RunProgress } from '@/components/audits/frame/RunProgress'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { useAuditRunner } from '@/lib/audits/frame/use-audit-runner'
import {
  copyMarkdownReport,
  EXPORTS,
  FULL_REPORT,
} from '@/lib/audits/simulation-analytics/benchmark/benchmark-files'
import {
  type BenchmarkReport,
  countMatchups,
} from '@/lib/audits/simulation-analytics/benchmark/benchmark-report'
import {
  DEFAULT_GAMES_PER_MATCHUP,
  tournamentRun,
} from '@/lib/audits/simulation-analytics/benchmark/tournament'
import { plural } from '@/lib/audits/simulation-analytics/figures'
import type { SideProfiles } from '@/lib/audits/simulation-analytics/play-matchups'
import { type PoolSource, useDeckPool } from '@/lib/audits/simulation-analytics/use-deck-pool'
import { pluralize } from '@/lib/base/pluralize'
import { toast } from '@/lib/base/toast'
import { AI_PROFILES } from '@/lib/dozad-ai/profile-table'
import { DeckPoolFields } from '../DeckPoolFields'
import { DEFAULT_PROFILES, ProfileFields } from '../ProfileFields'
import { BenchmarkResults } from './BenchmarkResults'

/**
 * The limit is exclusive: 1000 games start at once, 1001 ask first.
 */
const CONFIRM_THRESHOLD = 1000

/**
 * The `Record` type demands a heading for each pool source, so a new source does not compile until
 * it has one here.
 */
const SOURCE_HEADERS: Record<PoolSource, string> = {
  starter: 'Full round-robin across every starter deck',
  public: 'Full round-robin across public deck library',
  mine: 'Full round-robin across your decks',
  all: 'Full round-robin across starter + public + my decks',
}

/**
 * The chips appear in this order. Each pair may occur once only, because its label serves as the
 * React key.
 */
const PRESETS: SideProfiles[] = [
  { player: 'normal', enemy: 'normal' },
  { player: 'hard', enemy: 'normal' },
  { player: 'normal', enemy: 'hard' },
  { player: 'hard', enemy: 'hard' },
  { player: 'easy', enemy: 'normal' },
  { player: 'normal', enemy: 'easy' },
]

export function BenchmarkTournamentPanel() {
  // `tournamentRun` itself identifies the audit in every call to the runner, and `finished` is
  // compared with it by identity. A copy of the object would not match.
  const runner = useAuditRunner([tournamentRun])
  const pool = useDeckPool()
  const [profiles, setProfiles] = useState(DEFAULT_PROFILES)
  const { decks, source, filters, isLoading, failed } = pool
  const { progress } = runner
  // Locks the fieldset, and with it all form controls inside, so the settings on screen cannot
  // change during a run.
  const isRunning = runner.running !== null
  const report = runner.reportOf(tournamentRun)
  // Built anew at each render, so a start uses the decks, filters and profiles that were on screen
  // when the button was clicked.
  const options = { decks, source, filters, profiles }
  // Both sizes follow from the deck count alone and change as soon as the source or a filter does.
  // The games are the matchups times a fixed number for each.
  const matchups = countMatchups(decks.length)
  const games = matchups * DEFAULT_GAMES_PER_MATCHUP
  const isLong = games > CONFIRM_THRESHOLD
  // The figures are held back while the decks load, as they would describe an unfinished list.
  const plan = isLoading ? ' · loading deck library…' : ` (${describePlan(decks.length, matchups, games)})`

  function runBenchmarkTournament() {
    const question = `This benchmark will run ${games.toLocaleString()} games and may take time. Continue?`
    // A short run skips the dialog, because `||` does not evaluate its right side once the left is
    // true. `window.confirm` blocks until answered, and refusing leaves everything as it was.
    if (!isLong || window.confirm(question)) runner.start(tournamentRun, options)
  }

  // Its button is disabled during a run, so a report cannot be cleared while the next one is being
  // made.
  function clear() {
    runner.clear(tournamentRun)
    toast.success('Cleared benchmark report')
  }

  // A start needs at least 2 decks, a loaded pool and no failure. The note about too few decks
  // appears only when loading and failure are ruled out as the cause. `isNew` is true only while
  // the runner names this audit as the one that finished.
  return (
    <>
      <ReportCard
        title="Benchmark Tournament"
        icon={TrophyIcon}
        badges={<Badge>Admin · Local</Badge>}
        description={`${SOURCE_HEADERS[source]}${plan}. Telemetry-only — no gameplay, AI, scoring, balance, or DB changes.`}
      >
        <fieldset disabled={isRunning} className="grid min-w-0 grid-cols-1 gap-3">
          <DeckPoolFields pool={pool} sources={['starter', 'public', 'mine', 'all']} />
          <ProfileFields profiles={profiles} onChange={setProfiles} enemyName="Opponent" />
          <Presets profiles={profiles} onChange={setProfiles} />
        </fieldset>
        <Tiles>
          <MetricCard label="Decks selected" value={decks.length} />
          <MetricCard label="Directional matchups" value={matchups.toLocaleString()} />
          <MetricCard label="Games per matchup" value={DEFAULT_GAMES_PER_MATCHUP} />
          <MetricCard
            label="Total games"
            value={games.toLocaleString()}
            tone={isLong ? 'warn' : undefined}
            sub={isLong && '(confirm required)'}
          />
        </Tiles>
        {decks.length < 2 && !isLoading && !failed && (
          <Note tone="neutral">Need at least 2 decks. Adjust the source or filters.</Note>
        )}
        <div className="flex flex-wrap gap-2">
          <AuditButton
            variant="main"
            runner={runner}
            audit={tournamentRun}
            options={options}
            disabled={decks.length < 2 || isLoading || failed !== undefined}
            onClick={runBenchmarkTournament}
          >
            <PlayIcon aria-hidden />
          </AuditButton>
          <Button variant="ghost" size="sm" disabled={isRunning} onClick={clear}>
            <Trash2Icon aria-hidden />
            Clear
          </Button>
        </div>
        {report && <ExportButtons report={report} disabled={isRunning} />}
        {isRunning && <RunProgress progress={progress} figure={`${progress.done} / ${progress.total}`} />}
      </ReportCard>
      {report && (
        <ReportBoundary
          title="Engine Health Report"
          report={report}
          isNew={runner.finished === tournamentRun}
        >
          <BenchmarkResults report={report} />
        </ReportBoundary>
      )}
    </>
  )
}

/**
 * Prints the figures it is given and does not multiply them itself. The sentence adds up only if
 * `games` is `matchups` times `DEFAULT_GAMES_PER_MATCHUP`, as the panel passes it.
 */
function describePlan(decks: number, matchups: number, games: number) {
  return [
    pluralize(decks, 'deck'),
    `${matchups.toLocaleString()} directional matchup${plural(matchups)}`,
    `${DEFAULT_GAMES_PER_MATCHUP} games each = ${games.toLocaleString()} games total`,
  ].join(' · ')
}

/**
 * Offers common pairs as a shortcut to the profile fields. Both write to the same state, so the
 * later choice wins.
 */
function Presets({ profiles, onChange }: { profiles: SideProfiles; onChange: (pair: SideProfiles) => void }) {
  return (
    <ChipRow wrap aria-label="Presets" className="items-center">
      <span className="font-semibold text-sm max-sm:w-full">Presets:</span>
      {PRESETS.map((preset) => {
        const label = `${AI_PROFILES[preset.player].label} vs ${AI_PROFILES[preset.enemy].label}`
        // Compares the values and not the objects, so a chip also lights up when the same pair was
        // set by hand. A pair outside the list, such as easy against easy, selects none.
        const isChosen = preset.player === profiles.player && preset.enemy === profiles.enemy
        return (
          <Chip key={label} selected={isChosen} onClick={() => onChange(preset)}>
            {label}
          </Chip>
        )
      })}
    </ChipRow>
  )
}

/**
 * Rendered only when there is a report. The buttons are disabled during a run, although the report
 * they would export is already there.
 */
function ExportButtons({ report, disabled }: { report: BenchmarkReport; disabled: boolean }) {
  return (
    <div className="flex flex-wrap gap-2">
      <FileButtons files={[FULL_REPORT]} report={report} disabled={disabled} />
      <Button variant="ghost" size="sm" disabled={disabled} onClick={() => copyMarkdownReport(report)}>
        <CopyIcon aria-hidden />
        Copy Markdown Report
      </Button>
      <FileButtons files={EXPORTS} report={report} disabled={disabled} />
    </div>
  )
}
