import type { ReactNode } from 'react'

type TileGridProps<Row> = {
  rows: readonly Row[]
  keyOf: (row: Row) => string
  /** Draws a memoised tile: a set has up to 2,000 of them. */
  children: (row: Row) => ReactNode
}

export function TileGrid<Row>({ rows, keyOf, children: drawTile }: TileGridProps<Row>) {
  return (
    <ul ref={keepHeights} aria-label="Cards" className="grid grid-cols-2 gap-3 sm:grid-cols-3 lg:grid-cols-4">
      {rows.map((row) => (
        <li
          key={keyOf(row)}
          data-key={keyOf(row)}
          className="[contain-intrinsic-height:auto_25rem] [content-visibility:auto]"
        >
          {drawTile(row)}
        </li>
      ))}
    </ul>
  )
}

let lastHeights = new Map<string | undefined, number>()

/**
 * Tiles off the screen are not laid out, and count with a guessed height. Whoever comes back from a card would land
 * rows away from it, so a grid starts with the heights that it had when it was left.
 */
function keepHeights(grid: HTMLUListElement) {
  const tiles = () => [...grid.children] as HTMLElement[]
  for (const tile of tiles()) {
    const height = lastHeights.get(tile.dataset.key)
    if (height) tile.style.containIntrinsicHeight = `auto ${height}px`
  }
  return () => {
    lastHeights = new Map(tiles().map((tile) => [tile.dataset.key, tile.getBoundingClientRect().height]))
  }
}
