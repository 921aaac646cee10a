import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { cardSlug } from '@/lib/catalogue/cards/slug'
import { EcoPicture } from './EcoPicture'

export const tileClass =
  'flex h-full flex-col overflow-hidden rounded-md bg-surface text-start -outline-offset-2 transition-colors hover:bg-raised'

/** Classes of a card tile in an `HScroll`. */
export const narrowSlotClass = 'w-30 shrink-0 snap-start sm:w-34'

export const cardPage = (game: string, code: string, name: string) =>
  ({ to: '/card/$game/$slug', params: { game, slug: cardSlug(code, name) } }) as const

type CardFaceProps = {
  name: string
  imageUrl?: string | null
  /** The code of a One Piece card, for the publisher's picture. Omitted for other games. */
  pictureCode?: string | null
  /** Shown in the picture's top right corner. */
  tag?: ReactNode
  lines: (string | undefined)[]
  children?: ReactNode
}

/** The content of a card's tile, for tiles that link elsewhere or nowhere. */
export function CardFace({ name, imageUrl, pictureCode, tag, lines, children }: CardFaceProps) {
  return (
    <>
      <EcoPicture src={imageUrl} code={pictureCode} name={name}>
        <span className="absolute inset-x-1.5 top-1.5 flex justify-end">{tag}</span>
      </EcoPicture>
      <span className="grid grid-cols-1 p-2">
        <span className="truncate font-semibold text-sm">{name}</span>
        {lines.filter(Boolean).map((line, place) => (
          <span
            key={line}
            className={cn('text-xs', place === 0 ? 'truncate text-ink-faint' : 'text-ink-soft')}
          >
            {line}
          </span>
        ))}
        {children}
      </span>
    </>
  )
}

type CardTileProps = {
  /** The game's name in the URL. */
  game: string
  code: string
  name?: string | null
  imageUrl?: string | null
  isOnePiece?: boolean
  tag?: ReactNode
  meta?: string
}

export function CardTile({ game, code, name, imageUrl, isOnePiece = true, tag, meta }: CardTileProps) {
  const title = name || code
  return (
    <Link {...cardPage(game, code, title)} className={tileClass}>
      <CardFace
        name={title}
        imageUrl={imageUrl}
        pictureCode={isOnePiece ? code : null}
        tag={tag}
        lines={[title === code ? undefined : code, meta]}
      />
    </Link>
  )
}
