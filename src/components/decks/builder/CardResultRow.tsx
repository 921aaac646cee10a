/*
 * Renders one card as a list row with its picture, name, code, a line of facts, its colors and one
 * button. The row keeps no state: the caller decides isOffColor and supplies both callbacks, and
 * the card itself decides which of the two the button runs. An off-color card gets a warning, but
 * its button keeps working.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { cardColors, isLeader } from '@/lib/decks/deck'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { CardThumb } from '../CardThumb'
import { ColorChips } from '../ColorChips'

type CardResultRowProps = {
  card: NormalizedCard
  isOffColor: boolean
  onAdd: () => void
  onLeader: () => void
}

export function CardResultRow({ card, isOffColor, onAdd, onLeader }: CardResultRowProps) {
  // Missing facts end up falsy and are filtered out before joining. Cost and power are compared
  // with null so that a real 0 stays, while a counter of 0 is dropped: cost 0, power null and
  // counter 0 leave just "Cost 0" between type and rarity.
  const facts = [
    card.type,
    card.cost !== null && `Cost ${card.cost}`,
    card.power !== null && `Power ${card.power}`,
    card.counter && `Counter ${card.counter}`,
    card.rarity,
  ]
  // The click handler below repeats this isLeader test, so change both together, or the button
  // would announce one action and run the other.
  const label = isLeader(card) ? 'Set Leader' : 'Add'
  return (
    <li
      className={cn(
        'flex min-w-0 items-center gap-2.5 rounded-md border bg-surface p-2',
        isOffColor ? 'border-warn/55' : 'border-line/50',
      )}
    >
      <CardThumb card={card} />
      <div className="min-w-0 flex-1 text-ink-faint text-xs">
        <p className="truncate font-semibold text-ink text-md">{card.name}</p>
        <p>{card.cardCode}</p>
        <p>{facts.filter(Boolean).join(' · ')}</p>
        {isOffColor && (
          <p className="flex gap-1 text-warn">
            <TriangleAlertIcon aria-hidden className="mt-0.5 size-3 shrink-0" />
            This card color does not match your Leader.
          </p>
        )}
      </div>
      <div className="flex shrink-0 flex-col items-end gap-1.5">
        <ColorChips colors={cardColors(card)} />
        <Button
          size="sm"
          variant="ghost"
          aria-label={`${label}: ${card.name}, ${card.cardCode}`}
          onClick={isLeader(card) ? onLeader : onAdd}
        >
          {label}
        </Button>
      </div>
    </li>
  )
}
