/*
 * Offers a button for each card on the player's field with an [Activate: Main] timing, during the
 * player's main phase. A click only queues a prompt for that card; the effect is not resolved
 * here.
 */
import { SparklesIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { hasTiming } from '@/lib/dozad-keywords'
import { dataOf, fieldOf, nameOf } from '@/lib/simulator/playtest/card-data'
import { isPlayerMainPhase } from '@/lib/simulator/playtest/selectors'
import type { PlaytestState } from '@/lib/simulator/playtest/state'
import { useDispatch, usePlaytest } from '../playtest-context'

/**
 * Builds a new array on each call, which is fine for `usePlaytest` as long as the cards inside are
 * the same objects. Mapping them to new objects here would make every comparison fail.
 */
function selectActivatable(state: PlaytestState) {
  if (!isPlayerMainPhase(state)) return []
  return fieldOf(state.boards.player).filter((card) => hasTiming(dataOf(state, card), 'ActivateMain'))
}

/** Buttons for usable [Activate: Main] effects. Each layout places them where they cover no card. */
export function ActivateMainLauncher({ className }: { className?: string }) {
  const dispatch = useDispatch()
  const cards = usePlaytest(selectActivatable)
  // `nameOf` reads the lookups from an object, so they are wrapped in one. The shallow comparison
  // keeps that wrapper until `lookups` itself changes.
  const known = usePlaytest(({ lookups }) => ({ lookups }))
  // Must stay below the hooks, which have to run in each render, even with no card to show.
  if (cards.length === 0) return null
  return (
    <section
      aria-label="[Activate: Main]"
      className={cn('no-scrollbar flex items-center gap-1.5 overflow-x-auto overflow-y-hidden', className)}
    >
      <p className="w-min shrink-0 font-semibold text-[10px] text-ink-soft leading-tight">[Activate: Main]</p>
      {cards.map((card) => (
        <Button
          key={card.uid}
          size="sm"
          variant="ghost"
          className="max-w-32 gap-1 px-2 text-xs -outline-offset-2"
          onClick={() => dispatch({ type: 'enqueueEffectPrompt', timing: 'ActivateMain', uid: card.uid })}
        >
          <SparklesIcon aria-hidden />
          <span className="truncate">{nameOf(known, card)}</span>
        </Button>
      ))}
    </section>
  )
}
