import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { initials } from '@/lib/catalogue/ecosystem/initials'
import { tileClass } from './CardTile'

type DeckTileProps = {
  /** The game's name in the URL. */
  game: string
  deck: { id: string; name: string; leader_name: string }
  isOnePiece?: boolean
  /** Shown in the top left corner; `colors` is top right. */
  tag?: ReactNode
  colors?: ReactNode
  footer: [label: string, value: string]
}

/** A tile that links to the deck's page. Must be inside an `HScroll`. */
export function DeckTile({ game, deck, isOnePiece = true, tag, colors, footer }: DeckTileProps) {
  return (
    <li className="w-56 shrink-0 snap-start">
      <Link to="/deck/$game/$slug" params={{ game, slug: deck.id }} className={tileClass}>
        <span
          className={cn(
            'relative grid h-24 place-items-center bg-linear-to-br',
            isOnePiece ? 'from-info/25 to-violet/25' : 'from-warn/30 to-warn/10',
          )}
        >
          <span aria-hidden className="mt-3 font-bold font-display text-3xl">
            {initials(deck.leader_name || deck.name)}
          </span>
          <span className="absolute top-2 left-2 flex">{tag}</span>
          <span className="absolute top-2 right-2 flex">{colors}</span>
        </span>
        <span className="grid grid-cols-1 p-2.5">
          <span className="truncate font-semibold text-md">{deck.name}</span>
          <span className="truncate text-ink-soft text-sm">{deck.leader_name}</span>
          <TileFooter label={footer[0]} value={footer[1]} />
        </span>
      </Link>
    </li>
  )
}

export function TileFooter({ label, value }: { label: string; value: string }) {
  return (
    <span className="mt-2 flex justify-between gap-2 border-line/60 border-t pt-2 text-xs">
      <span className="truncate text-ink-faint">{label}</span>
      <span className="shrink-0 font-semibold">{value}</span>
    </span>
  )
}
