import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { Panel } from '@/components/ui/panel'
import { cardPage } from './CardTile'
import { EcoPicture } from './EcoPicture'

type CardLineProps = {
  game: string
  /** If it is `null`, the line isn't a link. */
  code: string | null
  name: string
  imageUrl: string | null
  isOnePiece?: boolean
  /** Shown above the name. */
  label?: string
  end?: ReactNode
  /** Shown below the name. */
  children: ReactNode
}

/** A card as one line of a list. */
export function CardLine({
  game,
  code,
  name,
  imageUrl,
  isOnePiece = true,
  label,
  end,
  children,
}: CardLineProps) {
  const content = (
    <>
      <EcoPicture src={imageUrl} code={isOnePiece ? code : null} name={name} className="w-11 rounded-[5px]" />
      <span className="grid min-w-0 flex-1 grid-cols-1 text-ink-soft text-xs">
        {label && <span className="text-2xs text-ink-faint uppercase tracking-wide">{label}</span>}
        <span className="truncate font-semibold text-ink text-md">{name}</span>
        {children}
      </span>
      {end}
    </>
  )
  return (
    <li>
      <Panel asChild className="flex items-center gap-3 p-2.5">
        {code ? (
          <Link {...cardPage(game, code, name)} className="transition-colors hover:bg-raised">
            {content}
          </Link>
        ) : (
          <div>{content}</div>
        )}
      </Panel>
    </li>
  )
}

export function CardLines({ children }: { children: ReactNode }) {
  return <ul className="grid grid-cols-1 gap-2 sm:grid-cols-2">{children}</ul>
}
