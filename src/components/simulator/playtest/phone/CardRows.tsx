/*
 * Draws the rows of cards for the phone layout: the characters of either side, and the player's
 * hand. The rows read their zones from the store and get the selected uid from the parent. Each
 * tile gets its click handler from `useTile`, so the rules for selecting and attacking aren't in
 * here. Both kinds of tile are memoized, as a row renders again whenever its selection changes.
 */
import { memo } from 'react'
import { cn } from '@/lib/base/cn'
import type { BoardSide } from '@/lib/dozad-rules'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { CardFace } from '../cards/CardFace'
import { DonDots } from '../cards/DonDots'
import { AttackLock } from '../cards/MiniCard'
import { useAttachedDon } from '../cards/TableCard'
import { useLookup } from '../playtest-context'
import { useCharacterSlots, useZone } from '../table/use-zone'
import { SELECTED_RING, SIDE_EDGES, useTile } from './selection'

/**
 * Has a boolean instead of the selected uid, so that `memo` can work: when the selection moves
 * from one card to another, just those two tiles get a changed prop, as long as the card objects
 * stay the same.
 */
type TileProps = { card: BoardCard; side: BoardSide; isSelected: boolean }

/**
 * Shared by the character tiles and the empty slots, so a card lands exactly where its dashed
 * outline was.
 */
const slotClass = 'flex size-full items-center justify-center'
const cardClass = 'aspect-[0.72] h-[88%] rounded-[6px]'

/**
 * Keeps empty slots in the grid of 5 columns, so the cards don't shift sideways as others come and
 * go. The key comes from the slot data, for cards and empty places alike.
 */
export function CharacterRow({ side, selectedUid }: { side: BoardSide; selectedUid: string | undefined }) {
  return (
    <section
      aria-label={side === 'player' ? 'Your characters' : 'Enemy characters'}
      className="mx-auto grid w-full max-w-[160dvh] grid-cols-5 grid-rows-1"
    >
      {useCharacterSlots(side).map(({ key, card }) =>
        card ? (
          <CharacterTile key={key} card={card} side={side} isSelected={card.uid === selectedUid} />
        ) : (
          <span key={key} aria-hidden className={slotClass}>
            <span className={cn(cardClass, 'border border-dashed opacity-35', SIDE_EDGES[side])} />
          </span>
        ),
      )}
    </section>
  )
}

/**
 * The hooks for the card's art and its attached DON!! are called inside the JSX. That works
 * because those spots are reached at each render; moved behind a condition such as `rested &&`,
 * they would break React's order of hooks.
 */
const CharacterTile = memo(function CharacterTile({ card, side, isSelected }: TileProps) {
  const { uid, name, rested, playedThisTurn, cannotAttackUntil } = card
  // A rested card is tilted and dimmed, but as a target it keeps its full opacity and only the
  // tilt remains. A spared card is greyed out with `aria-disabled` instead of `disabled`, so it
  // keeps its focus and its clicks still reach `onClick`.
  const { isTarget, isSpared, isAttacker, onClick } = useTile({ uid, side, source: 'character' })
  return (
    <button
      type="button"
      data-card-uid={uid}
      aria-disabled={isSpared}
      className={cn(slotClass, '-outline-offset-2')}
      onClick={onClick}
    >
      <span
        className={cn(
          cardClass,
          'relative animate-pop-in transition-[rotate,opacity] duration-200',
          rested && 'rotate-12',
          rested && !isTarget && 'opacity-80',
          (isSelected || isAttacker) && SELECTED_RING,
          isTarget && 'pt-target',
          isSpared && 'opacity-40 grayscale',
        )}
      >
        <CardFace
          name={name}
          lookup={useLookup(name)}
          figures={['power']}
          className={cn('size-full', SIDE_EDGES[side])}
        />
        {rested && <span className="sr-only">, rested</span>}
        {playedThisTurn && (
          <span className="absolute -top-1 -left-3.5 rounded-full bg-info px-1 font-bold text-[8px] text-on-gold">
            NEW
          </span>
        )}
        <DonDots count={useAttachedDon(side, uid)} max={4} className="top-1 -right-1.5 flex-col" />
        {cannotAttackUntil && <AttackLock duration={cannotAttackUntil.duration} />}
      </span>
    </button>
  )
})

/**
 * Takes no side, as it shows the player's own hand and passes `player` to its tiles. An undefined
 * `selectedUid` matches no card. A hand wider than the screen scrolls sideways.
 */
export function HandRow({ selectedUid }: { selectedUid: string | undefined }) {
  const hand = useZone('hand')
  return (
    <section
      aria-label="Your hand"
      className="no-scrollbar justify-center-safe flex gap-1 overflow-x-auto overflow-y-hidden px-2 pt-1"
    >
      {hand.length === 0 && <p className="self-center text-ink-faint text-sm italic">Hand empty</p>}
      {hand.map((card) => (
        <HandTile key={card.uid} card={card} side="player" isSelected={card.uid === selectedUid} />
      ))}
    </section>
  )
}

/**
 * Simpler than a character tile: it uses just the click handler from `useTile`, since no target or
 * attacker marks are drawn in the hand. It shows the cost, where a character shows its power.
 */
const HandTile = memo(function HandTile({ card: { uid, name }, side, isSelected }: TileProps) {
  const { onClick } = useTile({ uid, side, source: 'hand' })
  return (
    <button
      type="button"
      data-card-uid={uid}
      className={cn(
        'aspect-[0.72] h-full shrink-0 animate-pop-in rounded-[6px] transition-[translate] duration-150',
        isSelected && [SELECTED_RING, '-translate-y-1'],
      )}
      onClick={onClick}
    >
      <CardFace
        name={name}
        lookup={useLookup(name)}
        figures={['cost']}
        className={cn('size-full', SIDE_EDGES[side])}
      />
    </button>
  )
})
