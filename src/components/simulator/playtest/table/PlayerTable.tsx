/*
 * Lays out the player's half of the table and puts all its lanes inside a single drag area, so
 * that a card can be dragged from one lane to another. The lanes are grouped by tab, and each
 * reads its own cards from the store. The board tab occurs twice because the removed cards come
 * after the hand in the layout.
 */
import { cn } from '@/lib/base/cn'
import { codeOf } from '@/lib/simulator/playtest/card-data'
import { Caption } from '../controls/Caption'
import { ControlButtons, denseButtonClass } from '../controls/ControlButtons'
import { OnTabs } from '../phone/PortraitBars'
import { usePlaytest } from '../playtest-context'
import { DonLane } from './DonLane'
import { DragArea } from './drag-and-drop'
import { CharacterArea, LeaderAndStage } from './FieldLanes'
import { HandLane } from './HandLane'
import { DeckAndTrash, LifeColumn } from './Piles'
import { openPicker } from './use-card-taps'
import { useZone } from './use-zone'

export function PlayerTable() {
  // Only affects the border and its glow; the lanes are the same on either side's turn.
  const isOwnTurn = usePlaytest((state) => state.turnOwner === 'player')
  return (
    <section
      aria-label="Your table"
      className={cn(
        'flex flex-col gap-2 rounded-lg border bg-surface p-2 transition-[border-color] duration-200 sm:px-3',
        isOwnTurn ? 'border-gold/55 shadow-[0_0_18px_-8px_var(--color-gold)]' : 'border-line',
      )}
    >
      <DragArea>
        <OnTabs tabs={['board']}>
          <CharacterArea />
          <div className="grid gap-x-5 gap-y-2 lg:grid-cols-[auto_1fr]">
            <div className="flex justify-between gap-1.5 sm:gap-4">
              <LifeColumn />
              <LeaderAndStage />
              <DeckAndTrash />
            </div>
            <DonLane />
          </div>
        </OnTabs>
        <OnTabs tabs={['hand']}>
          <HandLane />
        </OnTabs>
        <OnTabs tabs={['board']}>
          <RemovedLane />
        </OnTabs>
      </DragArea>
    </section>
  )
}

/**
 * Limits the chips but not the caption: with 20 removed cards the caption says 20 and 16 chips
 * appear.
 */
const MAX_CHIPS = 16

function RemovedLane() {
  const removed = useZone('removed')
  const known = usePlaytest(({ lookups }) => ({ lookups }))
  // Has to stay below the hooks above, since React needs them to run in the same order on each
  // render, with or without removed cards.
  if (removed.length === 0) return null
  // Each chip is labelled with the card's code and opens the picker for that card, so copies of
  // one card look alike but still act on their own uid.
  const chips = removed
    .slice(0, MAX_CHIPS)
    .map((card) => ({ label: codeOf(known, card), command: openPicker(card.uid, 'removed') }))
  return (
    <div className="flex flex-wrap items-center gap-2">
      <Caption>Removed · {removed.length}</Caption>
      <ControlButtons controls={chips} className={denseButtonClass} />
    </div>
  )
}
