/*
 * Shows whose turn it is and in which phase, and lets the player move through the turn. Each phase
 * button sends a ready-made command from a table to the store, and the highlight comes back from
 * the store's phase, not from the tap. The tap counter is the only local state and touches nothing
 * in the match.
 */
import { useState } from 'react'
import type { PhaseKey } from '@/data/starter-decks'
import { cn } from '@/lib/base/cn'
import { toast } from '@/lib/base/toast'
import type { Command } from '@/lib/simulator/playtest/commands/command'
import { useDispatch, usePlaytest } from '../playtest-context'

/**
 * The keys serve the highlight and the commands do the work, so they need not match: "End" sends
 * `nextTurn`, and only "Main" sets its phase directly.
 */
const PHASE_DEFS: { key: PhaseKey; label: string; command: Command }[] = [
  { key: 'refresh', label: 'Refresh', command: { type: 'refreshPhase' } },
  { key: 'draw', label: 'Draw', command: { type: 'drawPhase' } },
  { key: 'don', label: 'DON', command: { type: 'donPhase' } },
  { key: 'main', label: 'Main', command: { type: 'setPhase', phase: 'main' } },
  { key: 'end', label: 'End', command: { type: 'nextTurn' } },
]

const buttonClass =
  'touch-target h-full whitespace-nowrap rounded-[6px] bg-raised px-2 font-semibold uppercase active:brightness-125 disabled:opacity-50'

export function TurnControls() {
  const dispatch = useDispatch()
  const [tapCount, setTapCount] = useState(0)
  const isPlayerTurn = usePlaytest((state) => state.turnOwner === 'player')
  // The AI's phase takes precedence while there is one. When it is null or undefined, the player's
  // own phase is shown.
  const phase = usePlaytest((state) => state.aiCurrentPhase ?? state.boards.player.phase)

  // `tapCount` keeps its old value until the next render, so the message adds 1 itself: the first
  // tap changes 0 to 1 and reports "Test tap 1".
  function countTap() {
    setTapCount(tapCount + 1)
    toast.success(`Test tap ${tapCount + 1}`)
  }

  // The phase buttons are disabled outside the player's turn, but the current phase can still be
  // highlighted, so the row also follows the AI's progress.
  return (
    <section aria-label="Turn" className="z-10 flex items-center gap-1 px-1.5 text-[length:max(10px,2dvh)]">
      <p
        aria-live="polite"
        aria-atomic
        className={cn(
          'w-[10.5em] shrink-0 font-bold uppercase',
          isPlayerTurn ? 'text-gold-light' : 'text-bad',
        )}
      >
        {isPlayerTurn ? 'You' : 'Enemy'} · {phase}
      </p>
      <div className="grid h-full flex-1 grid-cols-5 gap-1">
        {PHASE_DEFS.map(({ key, label, command }) => (
          <button
            key={key}
            type="button"
            disabled={!isPlayerTurn}
            aria-current={key === phase ? 'step' : undefined}
            className={cn(buttonClass, 'px-0', key === phase && 'bg-gold text-on-gold')}
            onClick={() => dispatch(command)}
          >
            {label}
          </button>
        ))}
      </div>
      <button
        type="button"
        className={cn(buttonClass, 'ml-2 text-bad')}
        onClick={() => dispatch({ type: 'runAiTurn' })}
      >
        AI Turn
      </button>
      <button
        type="button"
        className={cn(buttonClass, 'bg-transparent font-normal text-ink-faint normal-case')}
        onClick={countTap}
      >
        Test Tap ({tapCount})
      </button>
    </section>
  )
}
