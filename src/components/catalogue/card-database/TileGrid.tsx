import { type ReactNode, useEffect, useRef, useState } from 'react'
import { useMounted } from '@/lib/base/use-mounted'
import { EagerPictures } from './Picture'

/**
 * How many tiles are rendered immediately: enough for most sets. Rendering and reordering the 1,500 tiles of
 * a large set would take a phone many seconds.
 */
const DRAWN_AT_ONCE = 200
/**
 * How many tiles the server's HTML contains: enough for the first screens. More would only delay it on
 * phones.
 */
const DRAWN_IN_HTML = 24
const ON_FIRST_SCREEN = 4

type TileGridProps<Row> = {
  rows: readonly Row[]
  keyOf: (row: Row) => string
  /** Renders a tile, which should be memoised: a set has up to 2,000 of them. */
  children: (row: Row) => ReactNode
}

export function TileGrid<Row>({ rows, keyOf, children: drawTile }: TileGridProps<Row>) {
  const drawnAtOnce = useMounted() ? DRAWN_AT_ONCE : DRAWN_IN_HTML
  return (
    <ul ref={keepHeights} aria-label="Cards" className="grid grid-cols-2 gap-3 sm:grid-cols-3 lg:grid-cols-4">
      {rows.map((row, place) => (
        <TilePlace key={keyOf(row)} name={keyOf(row)} isAmongFirst={place < drawnAtOnce}>
          <EagerPictures value={place < ON_FIRST_SCREEN}>{drawTile(row)}</EagerPictures>
        </TilePlace>
      ))}
    </ul>
  )
}

type TilePlaceProps = { name: string; isAmongFirst: boolean; children: ReactNode }

/**
 * Reserves a tile's space, and renders the tile when it comes near the screen. The tile then stays mounted,
 * so that it keeps the user's choices.
 */
function TilePlace({ name, isAmongFirst, children }: TilePlaceProps) {
  const place = useRef<HTMLLIElement>(null)
  const [isDrawn, setIsDrawn] = useState(isAmongFirst)
  if (isAmongFirst && !isDrawn) setIsDrawn(true)

  useEffect(() => {
    if (isDrawn || !place.current) return
    const observer = new IntersectionObserver(
      (entries) => {
        if (entries.some((entry) => entry.isIntersecting)) setIsDrawn(true)
      },
      { rootMargin: '1500px 0px' },
    )
    observer.observe(place.current)
    return () => observer.disconnect()
  }, [isDrawn])

  return (
    <li
      ref={place}
      data-key={name}
      className="[--height:25rem] [contain-intrinsic-height:auto_var(--height)] [content-visibility:auto] empty:min-h-(--height) empty:rounded-md empty:bg-surface"
    >
      {isDrawn && children}
    </li>
  )
}

let lastHeights = new Map<string | undefined, number>()

/**
 * Restores the heights that the tiles had when the user left the grid. The browser only estimates the heights
 * of tiles that are off the screen, so after returning from a card, the scroll position would be several rows
 * off.
 */
function keepHeights(grid: HTMLUListElement) {
  const tiles = () => [...grid.children] as HTMLElement[]
  for (const tile of tiles()) {
    const height = lastHeights.get(tile.dataset.key)
    if (height) tile.style.setProperty('--height', `${height}px`)
  }
  return () => {
    lastHeights = new Map(tiles().map((tile) => [tile.dataset.key, tile.getBoundingClientRect().height]))
  }
}
