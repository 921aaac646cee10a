/*
 * Draws the player's characters, leader and stage, and makes them respond to taps and drags. Zone
 * hooks supply the cards; each occupied place passes its card's uid to a tap handler and to the
 * check for the selected attacker. Drop zones are named "zone:..." for an area and "card:..." for
 * a single card, and the drag area passes that id on as the target of a drop. An empty place keeps
 * a placeholder.
 */
import { memo } from 'react'
import { MAX_CHARACTERS } from '@/data/starter-decks'
import { cn } from '@/lib/base/cn'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { CARD_SIZES } from '../cards/MiniCard'
import { TableCard } from '../cards/TableCard'
import { Caption } from '../controls/Caption'
import { usePlaytest } from '../playtest-context'
import { DragButton } from './DragButton'
import { DropZone } from './drag-and-drop'
import { cardButtonClass, emptySlotClass } from './table-classes'
import { useCardTaps } from './use-card-taps'
import { useCharacterSlots, useZone } from './use-zone'

const ATTACKING = 'ring-2 ring-info ring-offset-2 ring-offset-surface'

/**
 * Compares inside the selector, so the result is a boolean that changes just for the card that
 * becomes or stops being the attacker.
 */
const useIsAttacker = (uid: string) => usePlaytest((state) => state.attackerSel?.uid === uid)

/**
 * Drop zones are nested here: each character lies within the area's own zone. A DON!! can thus be
 * aimed at one card, while the space around it still belongs to the area.
 */
export function CharacterArea() {
  const slots = useCharacterSlots('player')
  return (
    <DropZone id="zone:character" className="gap-x-3 pb-1 lg:flex">
      <Caption className="mb-1.5 lg:w-28">
        Character Area {slots.filter(({ card }) => card).length}/{MAX_CHARACTERS}
      </Caption>
      <ul aria-label="Your characters" className="grid flex-1 grid-cols-5 justify-items-center lg:mr-31">
        {slots.map(({ key, card }) => (
          <li key={key}>
            {card ? (
              <DropZone id={`card:${card.uid}`}>
                <FieldCard card={card} from="character" />
              </DropZone>
            ) : (
              <span className={cn(emptySlotClass, CARD_SIZES.md)}>Slot</span>
            )}
          </li>
        ))}
      </ul>
    </DropZone>
  )
}

/**
 * Shared by characters and the stage. The zone in "from" goes into both the drag item and the tap
 * handler, so it has to match where the card really lies.
 */
const FieldCard = memo(function FieldCard({ card, from }: { card: BoardCard; from: 'character' | 'stage' }) {
  const { uid } = card
  return (
    <DragButton
      item={{ kind: 'card', uid, from }}
      title="Tap to act · Double-tap to rest · Drag to move"
      className={cn('animate-pop-in', useIsAttacker(uid) && ATTACKING)}
      onClick={useCardTaps(uid, from, { type: 'toggleRest', uid })}
    >
      <TableCard card={card} size="md" />
    </DragButton>
  )
})

/**
 * The stage is one drop zone whether or not it holds a card. Unlike a character, a stage card has
 * no "card:..." zone of its own.
 */
export function LeaderAndStage() {
  const [leader] = useZone('leader')
  const [stage] = useZone('stage')
  return (
    <div className="flex gap-1.5 sm:gap-7 sm:pl-3">
      <section aria-label="Your leader">
        <Caption className="mb-1">Leader</Caption>
        {leader ? (
          <Leader card={leader} />
        ) : (
          <span className={cn(emptySlotClass, CARD_SIZES.lg)}>No Leader</span>
        )}
      </section>
      <DropZone id="zone:stage" className="h-fit">
        <Caption className="mb-1">Stage</Caption>
        {stage ? (
          <FieldCard card={stage} from="stage" />
        ) : (
          <span className={cn(emptySlotClass, CARD_SIZES.md)}>Empty</span>
        )}
      </DropZone>
    </div>
  )
}

/**
 * A plain button instead of a DragButton: the leader can receive drops but can't be picked up.
 * Being a separate component lets its hooks run just when there is a leader, without breaking
 * React's rule against conditional hooks.
 */
function Leader({ card }: { card: BoardCard }) {
  const { uid } = card
  return (
    <DropZone id={`card:${uid}`}>
      <button
        type="button"
        title="Tap to act · Double-tap to rest · Drag DON!! here to attach"
        className={cn(cardButtonClass, useIsAttacker(uid) && ATTACKING)}
        onClick={useCardTaps(uid, 'leader', { type: 'toggleRest', uid })}
      >
        <TableCard card={card} size="lg" />
      </button>
    </DropZone>
  )
}
