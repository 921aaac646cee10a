/*
 * Draws a card of the board with its state: rested, DON!! attached or barred from attacking. The
 * outer span keeps its size and carries the uid that useGlobalCardLongPress looks for. Only the
 * CardFace inside turns, so the badges around it stay upright and the layout does not shift.
 */
import { memo } from 'react'
import { cn } from '@/lib/base/cn'
import { POWER_PER_DON } from '@/lib/dozad-keywords'
import type { CardLookup } from '@/lib/one-piece-cards'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { CardFace, isUnknownCard } from './CardFace'
import { DonDots } from './DonDots'

/**
 * The keys are also the type of the size prop, so a new entry here is at once a valid size.
 */
export const CARD_SIZES = {
  sm: 'h-20 w-14',
  md: 'h-22 w-15 max-[359px]:h-19 max-[359px]:w-13 sm:h-24 sm:w-17 roomy:h-26 roomy:w-18.5',
  lg: 'h-36 w-26 max-[359px]:h-31 max-[359px]:w-22 roomy:h-40 roomy:w-29',
}

type MiniCardProps = {
  /**
   * memo compares props by identity, so a change to a card shows only if it arrives as a new
   * object.
   */
  card: BoardCard
  lookup: CardLookup | undefined
  size?: keyof typeof CARD_SIZES
  attachedCount?: number
  /** Class of a ring or a glow, which turns with the card when it is rested. */
  mark?: string | false
}

/** One card on the table. A long press on it opens its details. */
export const MiniCard = memo(function MiniCard({
  card,
  lookup,
  size = 'sm',
  attachedCount = 0,
  mark,
}: MiniCardProps) {
  // Stricter than isUnknownCard alone: a lookup that has no card yet also counts as missing and
  // gets the red edge and the tooltip for missing data.
  const isMissing = !lookup?.card || isUnknownCard(lookup)
  const power = lookup?.card?.power
  // Used only while the card is upright; a rested card has the warning border instead, even if its
  // data is missing.
  const edge = isMissing ? 'border-bad' : 'border-gold/55'
  // The small size leaves out both the power over the art and the sum of power and DON!!. The sum
  // adds POWER_PER_DON once for each attached DON!!, and a power of 0 still gets one.
  return (
    <span
      data-card-uid={card.uid}
      title={tooltipOf(card, lookup, isMissing)}
      className={cn('relative block shrink-0', CARD_SIZES[size])}
    >
      <CardFace
        name={card.name}
        lookup={lookup}
        figures={size === 'sm' ? [] : ['power']}
        className={cn(
          'size-full transition-[rotate,scale] duration-300',
          card.rested ? 'rotate-90 scale-75 border-warn sm:scale-90' : edge,
          mark,
        )}
      />
      {card.rested && <span className="sr-only">, rested</span>}
      {attachedCount > 0 && (
        <>
          <span className="absolute -top-1.5 -right-1.5 flex flex-col items-end gap-px font-bold text-[10px] leading-tight">
            <span className="rounded-full bg-gold px-1.5 py-px text-on-gold">+{attachedCount}</span>
            {typeof power === 'number' && size !== 'sm' && (
              <span className="rounded-full bg-black/85 px-1 text-gold-light">
                {power}→{power + POWER_PER_DON * attachedCount}
              </span>
            )}
          </span>
          <DonDots count={attachedCount} max={6} className="inset-x-0 -bottom-1.5 justify-center" />
        </>
      )}
      {card.cannotAttackUntil && <AttackLock duration={card.cannotAttackUntil.duration} />}
    </span>
  )
})

/**
 * The badge has room for a short text only, so the duration goes into its tooltip.
 */
export function AttackLock({ duration }: { duration: string }) {
  return (
    <span
      title={`Cannot attack ${duration}`}
      className="absolute bottom-4 left-1/2 -translate-x-1/2 whitespace-nowrap rounded-full bg-bad px-1.5 font-bold text-[10px] text-on-bad"
    >
      No Atk
    </span>
  )
}

function tooltipOf(
  { name, cannotAttackUntil: lock }: BoardCard,
  lookup: CardLookup | undefined,
  isMissing: boolean,
) {
  const code = lookup?.card?.cardCode || name
  // A lock comes before missing data and the name. With duration "this turn" and source "A" it
  // reads "Cannot attack this turn — from A"; without a source the last part is dropped.
  if (lock) return `Cannot attack ${lock.duration}${lock.sourceName ? ` — from ${lock.sourceName}` : ''}`
  return isMissing ? `Missing card data: ${code}` : lookup?.card?.name || code
}
