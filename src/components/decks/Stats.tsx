import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'

export type Stat = [label: string, value: string | number]

/** Small tiles with one figure each; `className` sets the columns. */
export function Stats({ stats, className }: { stats: Stat[]; className?: string }) {
  return (
    <FigureGrid className={className}>
      {stats.map(([label, value]) => (
        <FigureTile
          key={label}
          label={label}
          value={value}
          className="flex flex-col justify-between max-[22.5rem]:px-1.5"
        />
      ))}
    </FigureGrid>
  )
}
