/*
 * Draws a grid of linked tiles, one per set, as upright cards or as compact rows. The grid decides
 * which tiles load their pictures eagerly and hands that down through `EagerPictures`, so the
 * tiles themselves needn't know their place. The layout is passed twice, as `asRows` to the grid
 * and `asRow` to each tile, and the two should agree.
 */
import { Link } from '@tanstack/react-router'
import { Children, type ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import type { PageLink } from './CardTile'
import { languageOf } from './facts'
import { EagerPictures, Picture } from './Picture'

/**
 * Compared with a place that starts at 0, so the tiles at places 0 to 3 count as on the first
 * screen.
 */
const ON_FIRST_SCREEN = 4

export function SetGrid({ asRows = false, children }: { asRows?: boolean; children: ReactNode }) {
  // `Children.map` numbers the direct children. A fragment around several tiles would count as one
  // child, and all of them would share its place.
  return (
    <ul
      aria-label="Sets"
      className={cn('grid gap-3', asRows ? 'sm:grid-cols-2' : 'grid-cols-2 md:grid-cols-3')}
    >
      {Children.map(children, (tile, place) => (
        <EagerPictures value={place < ON_FIRST_SCREEN}>{tile}</EagerPictures>
      ))}
    </ul>
  )
}

type SetTileProps = {
  link: PageLink
  /** The text in the banner of a set without a logo. */
  banner: string
  /**
   * Part of the banner's text, so it is only seen where that text stands in for the logo.
   */
  bannerCaption?: string
  logo?: string | null
  logoAlt?: string
  /**
   * A small picture in the corner of the banner, drawn whether or not there is a logo. Its `alt`
   * is empty, so screen readers skip it.
   */
  symbol?: string | null
  /** The tile's heading. */
  name?: string
  /** Shows the picture small and beside the text, for a grid with `asRows`. */
  asRow?: boolean
  children: ReactNode
}

export function SetTile({
  link,
  banner,
  bannerCaption,
  logo,
  logoAlt = '',
  symbol,
  name,
  asRow,
  children,
}: SetTileProps) {
  // Passed to the logo's `Picture` as its fallback. The language is taken from `banner` alone and
  // also applies to the caption inside it.
  const title = (
    <span lang={languageOf(banner)} className="grid gap-0.5 text-center">
      <span className={cn('line-clamp-3 font-bold font-display leading-tight', asRow && 'text-sm')}>
        {banner}
      </span>
      {bannerCaption && <span className="text-2xs text-ink-soft">{bannerCaption}</span>}
    </span>
  )
  return (
    <li className="grid min-w-0">
      <Link
        {...(link as { to: string })}
        className={cn(
          'flex min-w-0 overflow-hidden rounded-md bg-surface inset-ring inset-ring-line/50 transition-[background-color] duration-150 hover:bg-raised',
          asRow ? 'items-center pl-3' : 'flex-col',
        )}
      >
        <div
          className={cn(
            'relative grid shrink-0 place-items-center bg-linear-to-br from-ink/10 to-ink/3',
            asRow ? 'size-16 rounded-sm' : 'h-24 px-3',
          )}
        >
          <Picture
            src={logo}
            alt={logoAlt}
            fallback={title}
            className="absolute inset-0 size-full object-contain p-2"
          />
          <Picture src={symbol} alt="" className="absolute top-2 right-2 size-5 object-contain" />
        </div>
        <div className="flex min-w-0 flex-1 flex-col items-start gap-1 p-3 text-ink-soft text-xs">
          {name && (
            <h2 lang={languageOf(name)} className="line-clamp-2 text-ink text-md">
              {name}
            </h2>
          )}
          {children}
        </div>
      </Link>
    </li>
  )
}
