/*
 * The full-screen start page of the simulator, where the user picks two decks, a difficulty, a
 * starting position and a match type. The choices live in this component until `start` sends them
 * all in one `handleHubStart` command. `QuickPlay` and the main button share that function and
 * differ only in where the difficulty comes from. Without both decks, neither can start a match.
 */
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Panel } from '@/components/ui/panel'
import { RadioCards } from '@/components/ui/radio-cards'
import type { LibraryDeck } from '@/lib/decks/library/library-deck'
import { AI_PROFILES, type AiProfileId, ORDER } from '@/lib/dozad-ai/profile-table'
import { canCloseHub } from '@/lib/simulator/playtest/selectors'
import type { MatchInfo } from '@/lib/simulator/playtest/state'
import { Modal, ModalTitle } from '../dialogs/Modal'
import { useDispatch, usePlaytest } from '../playtest-context'
import { AUTOMATION_NOTE, ToolsLink } from '../sections/PageHeading'
import { DeckPicker } from './DeckPicker'

/**
 * `ORDER` sets the sequence for the Quick Play buttons and the difficulty cards alike, so the two
 * can't drift apart.
 */
const LEVELS = ORDER.map((value) => ({ value, ...AI_PROFILES[value] }))

/**
 * `random` is sent to the store as it is, and no side is drawn here. `as const` keeps the values
 * narrow enough for `setStarting`.
 */
const POSITIONS = [
  { value: 'first', label: 'Going First' },
  { value: 'second', label: 'Going Second' },
  { value: 'random', label: 'Random' },
] as const

const MATCH_TYPES = [
  { value: 'quick', label: 'Quick Play', description: 'Single match, ready in seconds.' },
  { value: 'matchup', label: 'Matchup Practice', description: 'Same pairing, focus on the matchup.' },
] as const

/** Stays mounted while it is closed, and so keeps its choices for the next match. */
export function PlaytestHub() {
  const dispatch = useDispatch()
  const isOpen = usePlaytest((state) => state.view.hubOpen)
  const canClose = usePlaytest(canCloseHub)
  // The preference is just the starting value. The selector runs at each render, but `useState`
  // ignores it after the first, so a later change of the preference doesn't move this choice.
  const [profile, setProfile] = useState(usePlaytest((state) => state.preferences.aiProfile))
  const [playerDeck, setPlayerDeck] = useState<LibraryDeck | null>(null)
  const [opponentDeck, setOpponentDeck] = useState<LibraryDeck | null>(null)
  const [starting, setStarting] = useState<MatchInfo['starting']>('random')
  const [matchType, setMatchType] = useState<MatchInfo['matchType']>('quick')
  // Has to stay below the hooks. Returning null removes the modal and the pickers but not this
  // component, which is why the state above survives.
  if (!isOpen) return null

  // Null until both decks are chosen. The keys are named as in the command, so `start` can spread
  // them into it.
  const decks = playerDeck && opponentDeck && { playerDeck, opponentDeck }
  // Undefined when the hub may not be closed, which hides the Close button and also tells `Modal`
  // that it can't be dismissed.
  const close = canClose ? () => dispatch({ type: 'setView', hubOpen: false }) : undefined
  // Takes the level as a parameter because Quick Play passes the one on its button, whatever the
  // difficulty cards say. With another level selected there, a Quick Play button still starts its
  // own and leaves the cards unchanged. The other choices, position and match type, apply to both
  // ways. The check on `decks` backs up the disabled buttons and narrows the type for the spread.
  const start = (level: AiProfileId) => {
    if (decks) dispatch({ type: 'handleHubStart', ...decks, profile: level, starting, matchType })
  }

  return (
    <Modal
      onClose={close}
      className="h-dvh animate-fade-in overflow-y-auto overscroll-contain rounded-[0] bg-ground"
    >
      <div className="mx-auto flex max-w-3xl flex-col gap-5 short:gap-3 px-[max(1rem,env(safe-area-inset-left))] pt-safe-4 pb-safe-6">
        <header className="grid grid-cols-[1fr_auto] items-center gap-y-2">
          <div className="col-span-full">
            <ToolsLink />
          </div>
          <div>
            <ModalTitle className="font-bold text-2xl">Playtest Hub</ModalTitle>
            <p className="text-ink-soft">Battle your deck against Holvane AI.</p>
          </div>
          {close && (
            <Button size="sm" onClick={close}>
              Close
            </Button>
          )}
        </header>
        <QuickPlay isReady={decks !== null} onStart={start} />
        <div className="grid gap-3 sm:grid-cols-2">
          <DeckPicker label="My Deck" value={playerDeck} onChange={setPlayerDeck} />
          <DeckPicker label="Opponent Deck" value={opponentDeck} onChange={setOpponentDeck} />
        </div>
        <Field label="Difficulty">
          <RadioCards
            options={LEVELS}
            value={profile}
            onValueChange={setProfile}
            className="sm:grid-cols-3"
          />
        </Field>
        <Field label="Starting Position">
          <RadioCards
            options={POSITIONS}
            value={starting}
            onValueChange={setStarting}
            className="sm:grid-cols-3"
          />
        </Field>
        <Field label="Match Type">
          <RadioCards
            options={MATCH_TYPES}
            value={matchType}
            onValueChange={setMatchType}
            className="sm:grid-cols-2"
          />
        </Field>
        <Button variant="main" disabled={!decks} onClick={() => start(profile)}>
          Start Playtest
        </Button>
        <p className="text-center text-ink-faint text-xs">{AUTOMATION_NOTE}</p>
      </div>
    </Modal>
  )
}

/**
 * Offers one button for each level, so that a match starts with a single click once both decks are
 * set. It knows nothing of the decks and gets only `isReady`, which enables the buttons and hides
 * the hint.
 */
function QuickPlay({ isReady, onStart }: { isReady: boolean; onStart: (level: AiProfileId) => void }) {
  return (
    <Panel className="flex flex-col gap-2">
      <div className="flex flex-wrap items-baseline justify-between gap-x-3">
        <h3>Quick Play</h3>
        {/* Stays in the layout when invisible, or the pickers below would jump under the finger */}
        <p className={isReady ? 'invisible text-sm' : 'text-ink-soft text-sm'}>
          Select both decks below to enable Quick Play.
        </p>
      </div>
      <div className="flex flex-wrap gap-2">
        {LEVELS.map(({ value, label }) => (
          <Button
            key={value}
            variant="ghost"
            className="flex-auto px-1 tracking-tight max-sm:text-sm"
            disabled={!isReady}
            onClick={() => onStart(value)}
          >
            Play vs {label}
          </Button>
        ))}
      </div>
    </Panel>
  )
}
