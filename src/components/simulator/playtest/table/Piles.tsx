/*
 * Draws the player's piles: life as a column of small cards, the deck as a button that draws one
 * card, and the trash as its top card. All of them read their zone from the store and answer taps
 * with commands or a picker. Life and deck keep their cards face down, except for life cards that
 * are marked as revealed. None of these cards can be dragged, but the trash accepts drops.
 */
import { cn } from '@/lib/base/cn'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { CARD_SIZES } from '../cards/MiniCard'
import { TableCard } from '../cards/TableCard'
import { useCardArt } from '../cards/use-card-art'
import { Caption } from '../controls/Caption'
import { useDispatch, useLookup, usePlaytest } from '../playtest-context'
import { DropZone } from './drag-and-drop'
import { cardButtonClass, emptySlotClass } from './table-classes'
import { openPicker, useCardTaps } from './use-card-taps'
import { useZone } from './use-zone'

/**
 * Life cards are listed one by one without a limit, in the order of the zone. The column itself is
 * not a drop zone.
 */
export function LifeColumn() {
  const life = useZone('life')
  return (
    <section aria-label="Your life" className="flex w-12 shrink-0 flex-col gap-1 sm:w-16">
      <Caption>Life {life.length}</Caption>
      {life.length === 0 && <span className="text-ink-faint">—</span>}
      {life.map((card) => (
        <LifeCard key={card.uid} card={card} />
      ))}
    </section>
  )
}

/**
 * A double tap sends peekLife. The revealed flag on the card then decides between its face and the
 * heart, so this component doesn't remember what was peeked at.
 */
function LifeCard({ card: { uid, name, revealed } }: { card: BoardCard }) {
  // The lookup can come back empty for a name, hence the optional chaining.
  const art = useCardArt(useLookup(name)?.card)
  // Falls back to the name as text if there is no picture. It is built for a hidden card too, but
  // isn't rendered until the card is revealed.
  const face = art.src ? <img {...art} alt={name} className="size-full object-cover" /> : name
  return (
    <button
      type="button"
      title="Tap for actions · double-tap to peek"
      data-card-uid={revealed ? uid : undefined}
      className={cn(
        cardButtonClass,
        'pt-card-back h-7 pointer-fine:h-6 select-none overflow-hidden',
        revealed ? 'text-[9px]' : 'text-bad',
      )}
      onClick={useCardTaps(uid, 'life', { type: 'peekLife', uid })}
    >
      {revealed ? face : '♥'}
      <span className="sr-only"> Life card</span>
    </button>
  )
}

export function DeckAndTrash() {
  const dispatch = useDispatch()
  const cardsLeft = useZone('deck').length
  const trash = useZone('trash')
  // Used as the key of the deck button: a new value makes React replace the element, so a CSS
  // animation on it starts again. A mere change of props would not restart it.
  const shuffleTick = usePlaytest((state) => state.shuffleTick)
  // The first card of the zone counts as the top. It is undefined for an empty trash, which shows
  // the "Drop" placeholder in the same drop zone.
  const [top] = trash
  return (
    <div className="flex gap-x-3 gap-y-1 whitespace-nowrap max-sm:flex-col">
      <div>
        <Caption className="mb-1">Deck</Caption>
        <button
          key={shuffleTick}
          type="button"
          title="Draw 1"
          disabled={cardsLeft === 0}
          className={cn(
            cardButtonClass,
            CARD_SIZES.sm,
            'pt-card-back pt-shuffle price text-lg disabled:opacity-50 max-sm:h-14',
          )}
          onClick={() => dispatch({ type: 'drawN', n: 1 })}
        >
          <span className="sr-only">Draw 1 of </span>
          {cardsLeft}
        </button>
      </div>
      <DropZone id="zone:trash" className="h-fit">
        <Caption className="mb-1">Trash {trash.length}</Caption>
        {top ? (
          <button
            type="button"
            title="Top of trash · Drop cards here"
            className={cardButtonClass}
            onClick={() => dispatch(openPicker(top.uid, 'trash'))}
          >
            <TableCard card={top} />
          </button>
        ) : (
          <span className={cn(emptySlotClass, CARD_SIZES.sm)}>Drop</span>
        )}
      </DropZone>
    </div>
  )
}
