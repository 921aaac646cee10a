/*
 * Runs a batch of computer-played games between the two loaded decks and shows the result.
 * Settings, integrity, progress and report live in the main panel's state; the settings form, the
 * integrity panel and the run itself write to them through the setters they are given. A run can
 * start once both decks hold cards and the last integrity report is ok. Decks come from the shared
 * playtest state, so loading one is a dispatched command, and the panel redraws when that state
 * changes.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { DeckIntegrityPanel } from '@/components/decks/library/DeckIntegrityPanel'
import { LoadDeckDialog } from '@/components/decks/library/LoadDeckDialog'
import { SaveDeckButtons } from '@/components/decks/library/SaveDeckButtons'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import type { DeckIntegrityReport } from '@/lib/decks/library/deck-integrity'
import type { LoadableDeck } from '@/lib/decks/library/library-deck'
import { DEFAULT_AI_PROFILE } from '@/lib/dozad-ai/profile-table'
import type { BoardSide } from '@/lib/dozad-rules'
import {
  type RunnerDeck,
  type RunReport,
  type RunSettings,
  runTest,
} from '@/lib/simulator/playtest/diagnostics/test-run'
import { Caption } from '../controls/Caption'
import { useDispatch, usePlaytest } from '../playtest-context'
import { ProfileBadge } from './ProfileBadge'
import { ReportView } from './ReportView'
import { RunSettingsForm } from './RunSettingsForm'
import { useRunnerDeck } from './use-runner-deck'

/**
 * These values seed the panel's state once. Later edits replace the state and leave this object
 * alone, so a remounted panel starts again from one game with the default profile on both sides.
 */
const FIRST_SETTINGS: RunSettings = {
  games: 1,
  stopOnError: true,
  profiles: { player: DEFAULT_AI_PROFILE, enemy: DEFAULT_AI_PROFILE },
}

/** Lets the computer play the two loaded decks against each other, and shows what went wrong. */
export function AiTestRunnerPanel() {
  const decks = { player: useRunnerDeck('player'), enemy: useRunnerDeck('enemy') }
  const loading = usePlaytest((state) => state.deckLoading)
  const [settings, setSettings] = useState(FIRST_SETTINGS)
  // Null until a first check reports, and the Run button treats null like a failed check. Two
  // sources write here: the integrity panel while decks are shown, and `runTest` during a run.
  const [integrity, setIntegrity] = useState<DeckIntegrityReport | null>(null)
  const [progress, setProgress] = useState(0)
  const [report, setReport] = useState<RunReport | null>(null)
  // Progress and report are cleared before the run starts, so an earlier report can't be taken for
  // the new one. Returning the result of `runTest` ties `isPending` to the whole run and puts a
  // failure into `run.error`, which the panel shows as an alert. Decks are added to the settings
  // here, at the moment of the run, and aren't stored with them.
  const run = useMutation({
    mutationFn() {
      setProgress(0)
      setReport(null)
      return runTest(
        { ...settings, decks },
        { onIntegrity: setIntegrity, onProgress: setProgress, onReport: setReport },
      )
    },
  })
  // Nothing in this component resets `integrity` when a deck becomes empty, so the Run button has
  // to test this as well as `integrity.ok`.
  const hasDecks = decks.player.lookups.size > 0 && decks.enemy.lookups.size > 0

  // The busy label puts a run before a deck load: after 3 of 10 games it reads "Running… 3/10".
  // The form gets `disabled` during a run because that total is read from the current settings,
  // not from the run.
  return (
    <Panel asChild>
      <section aria-label="AI vs AI Test Runner" className="flex min-w-0 flex-col gap-3">
        <header className="flex flex-wrap items-center gap-2">
          <h2 className="text-base">AI vs AI Test Runner</h2>
          <Badge tone="gold">V1 · Admin</Badge>
          <p className="ml-auto text-ink-soft text-xs">
            Player deck: {decks.player.lookups.size} · Enemy deck: {decks.enemy.lookups.size}
          </p>
        </header>
        <RunSettingsForm settings={settings} onChange={setSettings} disabled={run.isPending} />
        <div className="flex flex-wrap items-center gap-2">
          <ProfileBadge side="player" profiles={settings.profiles} prefix="Player" />
          <ProfileBadge side="enemy" profiles={settings.profiles} prefix="Enemy" />
          <Button
            variant="main"
            size="sm"
            disabled={!hasDecks || !integrity?.ok}
            busy={run.isPending || loading}
            busyLabel={run.isPending ? `Running… ${progress}/${settings.games}` : 'Loading…'}
            onClick={() => run.mutate()}
          >
            Run {settings.games}
          </Button>
          {report && (
            <Button size="sm" onClick={() => setReport(null)}>
              Clear
            </Button>
          )}
          <LoadDeckButton loading={loading} />
        </div>
        <SaveRow name="Player" deck={decks.player} />
        <SaveRow name="Enemy" deck={decks.enemy} />
        {hasDecks ? (
          <DeckIntegrityPanel
            playerLookups={decks.player.lookups}
            enemyLookups={decks.enemy.lookups}
            onReport={setIntegrity}
          />
        ) : (
          <Notice>Load both player and enemy decks to enable the runner.</Notice>
        )}
        {run.error && (
          <Notice tone="warn">
            <b className="font-semibold">AI Runner blocked</b>
            <p role="alert">{run.error.message}</p>
          </Notice>
        )}
        {report && (
          <>
            <p className="flex flex-wrap items-center gap-2 text-ink-soft text-sm">
              AI matchup: <ProfileBadge side="player" profiles={report.profiles} prefix="Player" /> vs{' '}
              <ProfileBadge side="enemy" profiles={report.profiles} prefix="Enemy" />
            </p>
            <ReportView report={report} />
          </>
        )}
      </section>
    </Panel>
  )
}

function LoadDeckButton({ loading }: { loading: boolean }) {
  const dispatch = useDispatch()
  const [isOpen, setOpen] = useState(false)
  // Takes the side first and the deck later, so one function serves both dialog callbacks.
  // `loaderOf('enemy')` gives a handler that dispatches the chosen deck's list and name for the
  // enemy side.
  const loaderOf = (side: BoardSide) => (deck: LoadableDeck) =>
    dispatch({ type: 'loadDeckFromList', side, list: deck.list, name: deck.deck_name })
  return (
    <>
      <Button size="sm" disabled={loading} onClick={() => setOpen(true)}>
        {loading ? 'Loading...' : 'Load Deck'}
      </Button>
      <LoadDeckDialog
        open={isOpen}
        onOpenChange={setOpen}
        onLoadAsPlayer={loaderOf('player')}
        onLoadAsEnemy={loaderOf('enemy')}
      />
    </>
  )
}

/**
 * A side without a deck list gets no row, as there is nothing to save. The deck is spread first,
 * so the `label` and `defaultName` written after it win over any deck field of the same name.
 */
function SaveRow({ name, deck }: { name: string; deck: RunnerDeck }) {
  if (!deck.list) return null
  return (
    <fieldset aria-label={`${name} Deck`} className="flex min-w-0 flex-wrap items-center gap-2">
      <Caption className="w-12">{name}</Caption>
      <SaveDeckButtons {...deck} label={`${name} Deck`} defaultName={deck.deckName} />
    </fieldset>
  )
}
