import { type Column, column } from '@/lib/audits/frame/column'
import { TONE_TEXT, type Tone } from '@/lib/audits/frame/tone'
import { pct, ratio } from '@/lib/audits/simulation-analytics/figures'
import { cn } from '@/lib/base/cn'

/** Hidden from screen readers, since its figure is always shown next to it. */
function Bar({ share, tone = 'info' }: { share: number; tone?: Tone }) {
  return (
    <div aria-hidden className={cn('h-1.5 min-w-16 overflow-hidden rounded-full bg-ink/12', TONE_TEXT[tone])}>
      <div className="h-full rounded-full bg-current" style={{ width: `${share * 100}%` }} />
    </div>
  )
}

export function barColumn<Row>(shareOf: (row: Row) => number, tone?: Tone): Column<Row> {
  return column.view((row) => <Bar share={shareOf(row)} tone={tone} />)
}

type Share = { label: string; count: number; tone?: Tone }

/** A bar for each count, which shows its share of `total`. By default, that is the sum of all counts. */
export function ShareBars({ shares, total }: { shares: Share[]; total?: number }) {
  const whole = total ?? shares.reduce((sum, { count }) => sum + count, 0)
  return (
    <ul className="grid grid-cols-1 gap-2.5 text-sm">
      {shares.map(({ label, count, tone }) => (
        <li key={label} className="grid grid-cols-1 gap-1">
          <div className="flex justify-between gap-3">
            <span>{label}</span>
            <span className="text-ink-soft tabular-nums">
              {count} · {pct(ratio(count, whole))}
            </span>
          </div>
          <Bar share={ratio(count, whole)} tone={tone} />
        </li>
      ))}
    </ul>
  )
}
