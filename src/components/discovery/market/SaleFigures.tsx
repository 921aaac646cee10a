import { ChartColumnIcon, TrendingUpIcon } from 'lucide-react'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { formatPrice } from '@/lib/base/format-price'
import type { SaleStatistics } from '@/lib/discovery/market/sale-statistics'

type SaleFiguresProps = { figures: SaleStatistics; bare?: boolean; className?: string }

export function SaleFigures({ figures, bare, className }: SaleFiguresProps) {
  return (
    <FigureGrid className={className}>
      <FigureTile bare={bare} icon={ChartColumnIcon} label="Average" value={formatPrice(figures.average)} />
      <FigureTile bare={bare} icon={TrendingUpIcon} label="Median" value={formatPrice(figures.median)} />
      <FigureTile bare={bare} label="Lowest" value={formatPrice(figures.lowest)} />
      <FigureTile bare={bare} label="Highest" value={formatPrice(figures.highest)} />
    </FigureGrid>
  )
}
