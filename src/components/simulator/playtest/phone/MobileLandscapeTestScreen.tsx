/*
 * Stacks both sides of the match in one full-screen grid and holds the single selection they
 * share. Tiles report a tap through `SelectContext`, the state changes here, and the uid flows
 * back down to the side that owns the card. The same state opens the action sheet, and closing the
 * sheet clears it.
 */
import { useState } from 'react'
import { ActionSheet } from './ActionSheet'
import { CharacterRow, HandRow } from './CardRows'
import { HudStrip } from './HudStrip'
import { MatchMenu } from './MatchMenu'
import { MatchStatusLine } from './MatchStatusLine'
import { SelectContext, type Selection } from './selection'
import { TurnControls } from './TurnControls'

/**
 * The whole match on a phone held sideways. Its bars grow with the height, since small laptops show this
 * screen, too.
 */
export function MobileLandscapeTestScreen() {
  const [selection, setSelection] = useState<Selection | null>(null)
  // Gives the uid only to the matching side: with a player's card selected, `uidOf('enemy')` is
  // undefined, so no enemy tile gets the ring for it.
  const uidOf = (side: Selection['side']) => (selection?.side === side ? selection.uid : undefined)
  // The grid rows follow the order of the children, so the two must be changed together. At a
  // height of 400px the strips take 40px each, the turn bar 28px and the hand 76px, which leaves
  // 216px for the two character rows before safe-area padding.
  return (
    <SelectContext value={setSelection}>
      <div
        data-pt-mobile-test="true"
        data-pt-interactive="true"
        className="fixed inset-0 z-45 grid touch-manipulation select-none grid-cols-1 grid-rows-[var(--strip)_minmax(0,1fr)_max(26px,7dvh)_minmax(0,1fr)_var(--strip)_max(72px,19dvh)] overflow-clip bg-ground pr-[env(safe-area-inset-right)] pb-safe-0 pl-[env(safe-area-inset-left)] [--strip:max(40px,10dvh)]"
      >
        <h1 className="sr-only">DOZAD Solo Playtest Board</h1>
        <HudStrip side="enemy" selectedUid={uidOf('enemy')}>
          <span className="-order-1 w-min font-bold text-[8px] text-good leading-tight">LIVE BOARD</span>
        </HudStrip>
        <CharacterRow side="enemy" selectedUid={uidOf('enemy')} />
        <TurnControls />
        <CharacterRow side="player" selectedUid={uidOf('player')} />
        <HudStrip side="player" selectedUid={uidOf('player')}>
          <MatchStatusLine />
          <MatchMenu />
        </HudStrip>
        <HandRow selectedUid={uidOf('player')} />
      </div>
      {selection && <ActionSheet selection={selection} onClose={() => setSelection(null)} />}
    </SelectContext>
  )
}
