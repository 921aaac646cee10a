import type { ReactNode } from 'react'
import { FigureGrid } from '@/components/ui/figure-tile'

/** A grid of a calculator's results. Amounts can be of any length, so they wrap instead of being cut off. */
export function ResultGrid({ children }: { children: ReactNode }) {
  return (
    <FigureGrid className="wrap-anywhere max-[22rem]:grid-cols-1 [&_dd]:whitespace-normal">
      {children}
    </FigureGrid>
  )
}
