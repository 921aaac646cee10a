/*
 * Draws a small bar chart of daily counts from plain `div`s, with the total beside the title. The
 * bars and the two dates below them follow the order of `series`, which is not sorted here.
 */
import type { LucideIcon } from 'lucide-react'
import { IconTitle } from '@/components/staff/IconTitle'
import { Panel } from '@/components/ui/panel'
import type { DayCount } from '@/lib/staff/console/analytics-queries'

type SparklineProps = { title: string; icon: LucideIcon; series: DayCount[] }

/**
 * Shared by a bar's tooltip and the label of the whole chart, which gives screen readers the
 * figures.
 */
const describeDay = ({ date, count }: DayCount) => `${date}: ${count}`

export function Sparkline({ title, icon, series }: SparklineProps) {
  // At least 1, so a series of zeros does not divide by 0. Counts of 2, 8 and 0 give heights of
  // 25%, 100% and 0%, and `min-h-0.5` keeps a thin line for the last.
  const max = Math.max(1, ...series.map(({ count }) => count))
  const total = series.reduce((sum, { count }) => sum + count, 0)
  return (
    <Panel>
      <div className="flex items-center justify-between gap-2">
        <h2 className="text-sm">
          <IconTitle icon={icon}>{title}</IconTitle>
        </h2>
        <p className="price">{total.toLocaleString()}</p>
      </div>
      <div
        role="img"
        aria-label={`${title}. ${series.map(describeDay).join(', ')}`}
        className="mt-3 flex h-16 gap-0.75"
      >
        {series.map((day) => (
          <div key={day.date} title={describeDay(day)} className="group flex flex-1 items-end">
            <div
              className="min-h-0.5 w-full rounded-t-[2px] bg-gold/70 group-hover:bg-gold"
              style={{ height: `${(day.count / max) * 100}%` }}
            />
          </div>
        ))}
      </div>
      <p className="mt-1.5 flex justify-between text-2xs text-ink-faint tabular-nums">
        <span>{series[0]?.date.slice(5)}</span>
        <span>{series.at(-1)?.date.slice(5)}</span>
      </p>
    </Panel>
  )
}
