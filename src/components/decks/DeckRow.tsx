import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import type { DeckEntry } from '@/lib/decks/deck'
import { CardThumb, UnknownThumb } from './CardThumb'

type DeckRowProps = {
  entry: DeckEntry
  isOffColor: boolean
  /** Called to search for an unresolved code. If omitted, there is no button for it. */
  onResolve?: () => void
  /** The end of the row: the quantity, with or without its buttons. */
  children: ReactNode
}

export function DeckRow({ entry: { card, unknown }, isOffColor, onResolve, children }: DeckRowProps) {
  const facts = [
    !unknown && card.cardCode,
    card.cost !== null && `Cost ${card.cost}`,
    card.counter && `C${card.counter}`,
  ]
  return (
    <li
      className={cn(
        'flex min-w-0 items-center gap-2.5 rounded-md border p-1.5',
        unknown ? 'bg-warn/8' : 'bg-surface',
        unknown || isOffColor ? 'border-warn/35' : 'border-line/50',
      )}
    >
      {unknown ? <UnknownThumb /> : <CardThumb card={card} />}
      <div className="min-w-0 flex-1">
        <p className={cn('wrap-anywhere line-clamp-2 font-semibold text-md', unknown && 'text-warn')}>
          {unknown ? `${card.cardCode} (unresolved)` : card.name}
        </p>
        <p className="text-ink-faint text-xs">
          {facts.filter(Boolean).join(' · ')}
          {isOffColor && !unknown && <span className="whitespace-nowrap text-warn"> · off-color</span>}
        </p>
        {unknown && onResolve && (
          <button type="button" className="link text-xs" onClick={onResolve}>
            Search this code
          </button>
        )}
      </div>
      {children}
    </li>
  )
}
