/*
 * Shows the turn and the current phase, and offers a button for each phase. The phases and their
 * order come from PHASES, and a table maps each one to the command its button dispatches. The
 * buttons change nothing themselves: the store runs the phase, and its flags for finished steps
 * come back as check marks and disabled buttons. Turn number, phase and flags are read from the
 * player's board, also while the enemy has the turn.
 */
import { Fragment } from 'react'
import { Button } from '@/components/ui/button'
import { PHASES, type PhaseKey } from '@/data/starter-decks'
import { cn } from '@/lib/base/cn'
import type { Command } from '@/lib/simulator/playtest/commands/command'
import { useDispatch, usePlaytest } from '../playtest-context'

/**
 * Typed as a full Record, so a new PhaseKey won't compile until it has a command here.
 */
const COMMANDS: Record<PhaseKey, Command> = {
  refresh: { type: 'askRefreshPhase' },
  draw: { type: 'drawPhase' },
  don: { type: 'donPhase' },
  main: { type: 'setPhase', phase: 'main' },
  end: { type: 'handlePlayerEndTurn', source: 'phase-hud-end' },
}

/**
 * Undefined if PHASES has no entry for the key.
 */
export const labelOfPhase = (phase: PhaseKey) => PHASES.find(({ key }) => key === phase)?.label

export function PhaseBar({ className }: { className?: string }) {
  // Whose turn it is affects just the wording and the colours of the bar, not which buttons are
  // enabled.
  const { turn, phase, firstPlayer, isEnemyTurn } = usePlaytest(({ boards: { player }, turnOwner }) => ({
    turn: player.turn,
    phase: player.phase,
    firstPlayer: player.firstPlayer,
    isEnemyTurn: turnOwner === 'enemy',
  }))
  return (
    <section
      aria-label="Phases"
      data-pt-section="phases"
      className={cn(
        'flex scroll-mt-5 flex-col gap-x-6 gap-y-1.5 rounded-md border bg-surface px-3 py-2 md:flex-row md:items-center md:py-1.5',
        isEnemyTurn ? 'border-bad/55' : 'border-line',
        className,
      )}
    >
      <div className="flex items-baseline justify-between gap-3 md:w-76">
        <h2 aria-live="polite" aria-atomic className={cn('text-base', isEnemyTurn && 'text-bad')}>
          Turn {turn} · {isEnemyTurn ? 'Enemy' : 'Your'} {labelOfPhase(phase)} Phase
        </h2>
        <span className="shrink-0 text-ink-soft text-xs">{firstPlayer ? '1st player' : '2nd player'}</span>
      </div>
      <PhaseButtons current={phase} />
    </section>
  )
}

function PhaseButtons({ current }: { current: PhaseKey }) {
  const dispatch = useDispatch()
  // Main and end have no flag, so their entries are undefined: they never show a check mark, and
  // only a thinking AI disables them.
  const done: Partial<Record<PhaseKey, boolean>> = usePlaytest(({ boards: { player } }) => ({
    refresh: player.refreshDone,
    draw: player.drawDone,
    don: player.donDone,
  }))
  // Blocks the draw button alone; the other phases can still be run with an empty deck.
  const isDeckEmpty = usePlaytest((state) => state.boards.player.deck.length === 0)
  const aiThinking = usePlaytest((state) => state.aiThinking)
  return (
    <div className="flex flex-1 items-center gap-0.5 sm:gap-1.5">
      {PHASES.map(({ key, label }, position) => {
        // Position 0 looks up index -1, which gives undefined, so no arrow comes before the first
        // phase. An arrow is gold if the current phase is on either side of it, which lights up
        // both arrows around a phase in the middle.
        const previous = PHASES[position - 1]?.key
        return (
          <Fragment key={key}>
            {previous && (
              <span
                aria-hidden
                className={cn('text-2xs', [previous, key].includes(current) ? 'text-gold' : 'text-ink-faint')}
              >
                →
              </span>
            )}
            <Button
              size="sm"
              variant={key === current ? 'ghost' : 'plain'}
              aria-current={key === current ? 'step' : undefined}
              title={done[key] ? `${label} already completed this turn.` : `Run ${label} phase`}
              disabled={done[key] || aiThinking || (key === 'draw' && isDeckEmpty)}
              className={cn(
                'flex-auto whitespace-nowrap px-0.5 max-sm:text-xs',
                key === current && 'bg-gold/14',
              )}
              onClick={() => dispatch(COMMANDS[key])}
            >
              {done[key] ? `✓ ${label}` : label}
            </Button>
          </Fragment>
        )
      })}
    </div>
  )
}
