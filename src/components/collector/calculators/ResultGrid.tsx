import type { ReactNode } from 'react'
import { FigureGrid } from '@/components/ui/figure-tile'

/** Holds a calculator's figure tiles. An amount can be of any length, and none may be cut off. */
export function ResultGrid({ children }: { children: ReactNode }) {
  return (
    <FigureGrid className="wrap-anywhere max-[22rem]:grid-cols-1 [&_dd]:whitespace-normal">
      {children}
    </FigureGrid>
  )
}
