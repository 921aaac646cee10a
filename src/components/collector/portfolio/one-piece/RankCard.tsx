/*
 * Shows a numbered ranking of holdings, by value or by 30-day change, with a link to each price
 * page. The items must arrive sorted, as their position gives the rank: the first one, at index 0,
 * becomes #1.
 */
import { StarIcon } from 'lucide-react'
import { pctFmt, php } from '@/lib/collector/portfolio/figures'
import type { SummaryHolding } from '@/lib/collector/portfolio/summary'
import { Block } from '../Block'
import { PriceLink } from './PriceLink'

/**
 * A flat move keeps the inherited text colour.
 */
const MOVE_COLOURS = { up: 'text-good', down: 'text-bad', flat: undefined }

type RankCardProps = { title: string; items: SummaryHolding[]; mode: 'value' | 'pct'; hasHistory?: boolean }

/**
 * `hasHistory` matters only for an empty list, where it chooses between a general text and one
 * saying that price history is still missing.
 */
export function RankCard({ title, items, mode, hasHistory = true }: RankCardProps) {
  return (
    <Block icon={StarIcon} title={title} className="gap-1">
      {items.length === 0 ? (
        <p className="py-1.5 text-ink-soft text-md">
          {hasHistory
            ? 'No data yet.'
            : 'Price movement will appear after more Yuyutei snapshots are collected.'}
        </p>
      ) : (
        <ol>
          {items.map((holding, place) => (
            <li key={holding.id}>
              <PriceLink print={holding} className="flex min-h-11 items-center gap-2 text-md hover:text-gold">
                <span className="text-ink-faint">#{place + 1}</span>
                <span className="flex-1 truncate">{holding.name}</span>
                <span className="price">
                  {mode === 'value' ? php(holding.currentPhp) : <Move pct={holding.pct30d} />}
                </span>
              </PriceLink>
            </li>
          ))}
        </ol>
      )}
    </Block>
  )
}

/**
 * The text and the direction come from the same call, so the colour fits the figure.
 */
function Move({ pct }: { pct: number | null }) {
  const { text, direction } = pctFmt(pct)
  return <span className={MOVE_COLOURS[direction]}>{text}</span>
}
