import { CheckIcon } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { cn } from '@/lib/base/cn'
import { describeCard } from '@/lib/listings/card-picker/card-texts'
import type { PickedCard } from '@/lib/listings/card-picker/picked-card'

type OfficialCardOptionProps = {
  id: string
  game: string
  card: PickedCard
  /** Whether the arrow keys have moved to this option. */
  isActive: boolean
  isPicked: boolean
  onPick: () => void
}

export function OfficialCardOption({ id, game, card, isActive, isPicked, onPick }: OfficialCardOptionProps) {
  const row = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (isActive) row.current?.scrollIntoView({ block: 'nearest' })
  }, [isActive])

  const image = card.thumbnail_url || card.image_url
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the search box keeps focus and handles the keys
    <div
      ref={row}
      id={id}
      role="option"
      tabIndex={-1}
      aria-selected={isPicked}
      className={cn(
        'flex min-h-15 cursor-pointer items-center gap-3 px-3 py-2 hover:bg-ink/6',
        isPicked && 'bg-gold/10',
        isActive && 'bg-ink/9',
      )}
      // Keeps focus in the search box, so that a phone's keyboard stays open.
      onMouseDown={(event) => event.preventDefault()}
      onClick={onPick}
    >
      <span className="grid size-11 shrink-0 place-items-center overflow-hidden rounded-sm bg-surface font-semibold text-2xs text-ink-faint">
        {image ? (
          <img src={image} alt="" loading="lazy" className="size-full object-cover" />
        ) : (
          card.code.slice(0, 4)
        )}
      </span>
      <span className="min-w-0 flex-1">
        <span className="line-clamp-2 font-medium leading-snug">{card.name}</span>
        <span className="line-clamp-2 text-ink-soft text-sm leading-snug">{describeCard(game, card)}</span>
      </span>
      {isPicked && <CheckIcon aria-hidden className="size-5 shrink-0 text-gold" />}
    </div>
  )
}
