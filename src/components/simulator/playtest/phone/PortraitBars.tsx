/*
 * Provides the upright phone's frame: a status line at the top, a tab bar at the bottom and a
 * wrapper that shows content by tab. They are linked by the `mobileTab` preference in the store:
 * the tab bar writes it, and each `OnTabs` reads it to decide whether to render.
 */
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'
import type { Board } from '@/lib/simulator/engine/board'
import type { MobileTab } from '@/lib/simulator/playtest/preferences'
import { useDispatch, useLayout, usePlaytest } from '../playtest-context'
import { labelOfPhase } from '../table/PhaseBar'

/** Renders its children; on an upright phone, only while one of these tabs is selected. */
export function OnTabs({ tabs, children }: { tabs: MobileTab[]; children: ReactNode }) {
  const isSelected = usePlaytest((state) => tabs.includes(state.preferences.mobileTab))
  // Hidden children are unmounted, not just made invisible, so they lose their local state when
  // the tab changes. In the other layouts the selected tab has no effect.
  return useLayout() !== 'portrait' || isSelected ? children : null
}

/**
 * Builds a string, which compares by value in the selector below. A side with 5 life, 4 cards in
 * hand and 30 in the deck gives "♥5 ·✋4 ·▦30".
 */
const countsOf = ({ life, hand, deck }: Board) => `♥${life.length} ·✋${hand.length} ·▦${deck.length}`

export function PortraitStatusStrip() {
  // Turn number and phase come from the player's board even while the enemy plays; only
  // `turnOwner` decides whose turn the badge names.
  const { turn, phase, isEnemyTurn, enemy, own } = usePlaytest(({ boards, turnOwner }) => ({
    turn: boards.player.turn,
    phase: boards.player.phase,
    isEnemyTurn: turnOwner === 'enemy',
    enemy: countsOf(boards.enemy),
    own: countsOf(boards.player),
  }))
  return (
    <div
      data-pt-section="status"
      className="sticky top-[calc(57px+env(safe-area-inset-top))] z-30 -mx-4 -mt-4 flex items-center gap-1.5 whitespace-nowrap border-line border-b bg-ground px-3 py-1.5 text-2xs tabular-nums"
    >
      <Badge tone={isEnemyTurn ? 'bad' : 'gold'}>
        T{turn} · {isEnemyTurn ? 'Enemy' : 'You'}
      </Badge>
      <span className="min-w-0 flex-1 truncate font-semibold">{labelOfPhase(phase)}</span>
      <span title="Enemy life · hand · deck" className="text-bad">
        {enemy}
      </span>
      <span className="text-ink-faint">|</span>
      <span title="Your life · hand · deck" className="text-gold-light">
        {own}
      </span>
    </div>
  )
}

/**
 * The order here is the order on screen. The bar's grid has three fixed columns, so another tab
 * would also need a change there.
 */
const TABS: [MobileTab, string][] = [
  ['board', 'Board'],
  ['hand', 'Hand'],
  ['log', 'Log'],
]

export function PortraitTabBar() {
  const dispatch = useDispatch()
  const selected = usePlaytest((state) => state.preferences.mobileTab)
  // The keys equal the tab ids, because each button reads its badge with `counts[tab]`. The
  // board's number counts characters only, not the Leader or the stage.
  const counts = usePlaytest(({ boards: { player }, battleLog }) => ({
    board: player.character.length,
    hand: player.hand.length,
    log: battleLog.length,
  }))

  // Choosing the log also expands it, since a collapsed log would show just its header. Scrolling
  // waits for the next animation frame, to give React time to put the new tab's content in place,
  // and is skipped if the section is not on the page.
  function select(mobileTab: MobileTab) {
    dispatch({ type: 'setPreferences', mobileTab })
    if (mobileTab === 'log') dispatch({ type: 'setView', logCollapsed: false })
    // The tabs' content is below the toolbar, out of sight on a phone
    requestAnimationFrame(() => document.querySelector('[data-pt-section="phases"]')?.scrollIntoView())
  }

  return (
    <nav
      aria-label="Playtable tabs"
      data-bottom-bar
      className="fixed inset-x-0 bottom-0 z-30 grid grid-cols-3 border-line border-t bg-surface pb-safe-20"
    >
      {TABS.map(([tab, label]) => (
        <button
          key={tab}
          type="button"
          aria-pressed={tab === selected}
          className={cn(
            '-mt-px flex h-12 items-center justify-center gap-1.5 border-t-2 font-semibold text-sm -outline-offset-2',
            tab === selected ? 'border-gold text-gold' : 'border-transparent text-ink-soft',
          )}
          onClick={() => select(tab)}
        >
          {label} <Badge tone={tab === selected ? 'gold' : 'neutral'}>{counts[tab]}</Badge>
        </button>
      ))}
    </nav>
  )
}
