/*
 * Turns an object into a grid of tiles, in the order of its keys. Each label is also the React
 * key, and on small screens an odd last tile fills the row.
 */
import type { ReactNode } from 'react'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'

/** Small tiles inside a card, each a label over its value. */
export function Metrics({ values }: { values: Record<string, ReactNode> }) {
  return (
    <FigureGrid className="sm:grid-cols-[repeat(auto-fit,minmax(9rem,1fr))]">
      {Object.entries(values).map(([label, value]) => (
        <FigureTile
          key={label}
          bare
          label={label}
          value={value}
          className="rounded-sm bg-ground px-3 py-2.5 max-sm:odd:last:col-span-2"
        />
      ))}
    </FigureGrid>
  )
}
