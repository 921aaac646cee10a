/*
 * Decides which dialogs lie over the board. One selector collects the view's flags and the current
 * question, and QUESTIONS maps that question to a single dialog. The deck loader and the dialogs
 * for questions get no match data as props.
 */
import type { ComponentType } from 'react'
import { LoadDeckDialog } from '@/components/decks/library/LoadDeckDialog'
import type { LoadableDeck } from '@/lib/decks/library/library-deck'
import { currentQuestion, type Question } from '@/lib/simulator/playtest/selectors'
import { CardDetailModal } from './dialogs/CardDetailModal'
import { CardPicker } from './dialogs/CardPicker'
import { ConfirmDialog } from './dialogs/ConfirmDialog'
import { DeckLoadingOverlay } from './dialogs/DeckLoadingOverlay'
import { DefenseDialog } from './dialogs/DefenseDialog'
import { DonPicker } from './dialogs/DonPicker'
import { EffectPromptDialog } from './dialogs/EffectPromptDialog'
import { MatchResultsDialog } from './dialogs/MatchResultsDialog'
import { ReplaceDialog } from './dialogs/ReplaceDialog'
import { SettingsDialog } from './dialogs/SettingsDialog'
import { PlaytestHub } from './hub/PlaytestHub'
import { useDispatch, usePlaytest } from './playtest-context'
import { EffectResolutionPanel } from './steps/EffectResolutionPanel'

/**
 * The Record type makes the compiler ask for an entry as soon as a Question is added.
 */
const QUESTIONS: Record<Question, ComponentType> = {
  loading: DeckLoadingOverlay,
  results: MatchResultsDialog,
  defense: DefenseDialog,
  confirm: ConfirmDialog,
  replace: ReplaceDialog,
  resolution: EffectResolutionPanel,
  prompt: EffectPromptDialog,
}

/** The dialogs that can cover the board in every layout. The one that was opened last is on top. */
export function Overlays() {
  // The view is spread last, so a field in it named hydrated or question would win over the two
  // above.
  const { hydrated, question, picker, donPicker, settingsOpen, cardDetailUid } = usePlaytest((state) => ({
    hydrated: state.hydrated,
    question: currentQuestion(state),
    ...state.view,
  }))
  // Until the state is hydrated, not even the hub or the deck loader is mounted.
  if (!hydrated) return null
  // The capital letter matters: JSX would take a lowercase name for an HTML tag.
  const QuestionDialog = question && QUESTIONS[question]
  // A question hides both pickers but not the settings or the card details. Hiding does not clear
  // the view, so a picker that is still set there comes back when the question is gone.
  return (
    <>
      <PlaytestHub />
      <DeckLoader />
      {settingsOpen && <SettingsDialog />}
      {picker && !question && <CardPicker {...picker} />}
      {donPicker && !question && <DonPicker donId={donPicker} />}
      {QuestionDialog && <QuestionDialog />}
      {cardDetailUid && <CardDetailModal uid={cardDetailUid} />}
    </>
  )
}

function DeckLoader() {
  const dispatch = useDispatch()
  // One dialog serves both sides. The target decides which callback is defined: with 'enemy',
  // onLoadAsPlayer is undefined and the list goes to the enemy's board.
  const { loaderOpen, loadTarget: side } = usePlaytest((state) => state.view)
  const load = ({ list, deck_name }: LoadableDeck) =>
    dispatch({ type: 'loadDeckFromList', side, list, name: deck_name })
  return (
    <LoadDeckDialog
      open={loaderOpen}
      onOpenChange={(isOpen) => dispatch({ type: 'setView', loaderOpen: isOpen })}
      onLoadAsPlayer={side === 'player' ? load : undefined}
      onLoadAsEnemy={side === 'enemy' ? load : undefined}
    />
  )
}
