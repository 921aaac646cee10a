/*
 * Shows the player's hand as a fan of draggable cards inside a drop zone. The zone stays mounted
 * when the hand is empty or minimized, so cards can still be dropped on it. Exactly one body is
 * drawn: the empty note, the minimized note or the fan. Minimizing is a shared view setting that
 * counts in the portrait layout alone; tapping a card opens the picker for it.
 */
import type { CSSProperties } from 'react'
import { Button } from '@/components/ui/button'
import { clamp } from '@/lib/base/clamp'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { TableCard } from '../cards/TableCard'
import { Caption } from '../controls/Caption'
import { useDispatch, useLayout, usePlaytest } from '../playtest-context'
import { DragButton } from './DragButton'
import { DropZone } from './drag-and-drop'
import { openPicker } from './use-card-taps'
import { useZone } from './use-zone'

/**
 * The minimum height keeps a drop area of useful size when there are no cards to fill it.
 */
const noteClass = 'grid min-h-22 flex-1 place-items-center text-ink-faint text-sm italic'

export function HandLane() {
  const dispatch = useDispatch()
  const hand = useZone('hand')
  const isPortrait = useLayout() === 'portrait'
  // The layout check matters because the toggle exists just in portrait. Without it, a hand
  // minimized there would stay hidden after a change of layout, with no button to bring it back.
  const isMinimized = usePlaytest((state) => state.view.handCollapsed) && isPortrait
  return (
    <DropZone id="zone:hand" className="bg-ground/60 px-2 lg:flex">
      <div className="flex shrink-0 items-center justify-between pt-1.5 lg:items-start">
        <Caption>Hand {hand.length}</Caption>
        {isPortrait && (
          <Button
            size="sm"
            variant="quiet"
            aria-expanded={!isMinimized}
            onClick={() => dispatch({ type: 'setView', handCollapsed: !isMinimized })}
          >
            <span aria-hidden>{isMinimized ? `▴ Show (${hand.length})` : '▾ Minimize'}</span>
            <span className="sr-only">Toggle hand tray</span>
          </Button>
        )}
      </div>
      {hand.length === 0 && <p className={noteClass}>Empty hand · drop cards here</p>}
      {hand.length > 0 && isMinimized && <p className={noteClass}>Hand minimized · tap Show to expand</p>}
      {hand.length > 0 && !isMinimized && <Fan hand={hand} />}
    </DropZone>
  )
}

const MAX_TILT = 6

/**
 * Returns a card's tilt and drop: the outer cards are lower and turned outward. Narrow screens ignore this
 * and keep the row flat.
 */
function placeInFan(position: number, count: number) {
  // Distance from the middle of the hand, in cards. With 5 cards it runs from -2 to 2; with an
  // even count the middle falls between two cards, so 4 cards give -1.5 to 1.5. A single card gets
  // 0 and stands straight.
  const offset = position - (count - 1) / 2
  // The limit keeps the edges of a big hand from turning too far: with 8 cards the last offset is
  // 3.5, and 7.7 degrees becomes 6. The drop isn't limited and comes to 5.25px there.
  const tilt = clamp(offset * 2.2, -MAX_TILT, MAX_TILT)
  // The cast is needed because CSSProperties doesn't know custom properties. The class names in
  // Fan read both values from md upwards.
  return { '--tilt': `${tilt}deg`, '--drop': `${Math.abs(offset) * 1.5}px` } as CSSProperties
}

function Fan({ hand }: { hand: readonly BoardCard[] }) {
  // Each card is keyed by uid, so when one leaves, the others keep their elements and glide to
  // their new tilt through the CSS transition.
  const dispatch = useDispatch()
  return (
    <ul
      aria-label="Your hand"
      className="scrollbar-thin justify-center-safe flex flex-1 gap-1.5 overflow-x-auto overflow-y-hidden px-2 pt-2 pb-3"
    >
      {hand.map((card, position) => (
        <li
          key={card.uid}
          style={placeInFan(position, hand.length)}
          className="transition-[translate,rotate] duration-150 md:translate-y-(--drop) md:rotate-(--tilt) md:hover:-translate-y-1"
        >
          <DragButton
            item={{ kind: 'card', uid: card.uid, from: 'hand' }}
            pansSideways
            title="Tap for actions · Drag to play"
            className="animate-pop-in"
            onClick={() => dispatch(openPicker(card.uid, 'hand'))}
          >
            <TableCard card={card} size="md" />
          </DragButton>
        </li>
      ))}
    </ul>
  )
}
