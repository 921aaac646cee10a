import { MinusIcon, TrendingDownIcon, TrendingUpIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import type { HubSale } from '@/lib/catalogue/card-hub/hub-reads'
import { measureMovement, salesOfOnePrint, type Trend } from '@/lib/catalogue/card-hub/market-figures'

const TRENDS = {
  up: { icon: TrendingUpIcon, tone: 'good', word: 'Rising' },
  down: { icon: TrendingDownIcon, tone: 'bad', word: 'Falling' },
  flat: { icon: MinusIcon, tone: 'neutral', word: 'Stable' },
} as const

export function TrendBadge({ trend, text, title }: { trend: Trend; text?: string; title?: string }) {
  const { icon: Icon, tone, word } = TRENDS[trend]
  return (
    <Badge tone={tone} title={title} className="px-2.5 py-1 text-xs">
      <Icon aria-hidden />
      {text ?? word}
    </Badge>
  )
}

/**
 * Compares the average price of the last seven days with that of the seven days before. Hidden unless there
 * were enough sales in both.
 */
export function PriceMovementBadge({ sales }: { sales: HubSale[] }) {
  const movement = measureMovement(salesOfOnePrint(sales), Date.now())
  if (!movement) return null
  const { trend, percent, count } = movement
  return (
    <TrendBadge
      trend={trend}
      text={trend === 'flat' ? undefined : `${percent > 0 ? '+' : ''}${percent}%`}
      title={`7-day avg vs prior 7 days (${count} sales)`}
    />
  )
}
