import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import type { Tone } from '@/lib/audits/frame/tone'

export type Stat = [label: string, value: string | number, tone?: Tone | false]

/** A count that should be 0, and is red when it is not. */
export const faults = (label: string, count: number): Stat => [label, count, count > 0 && 'bad']

export function Stats({ stats }: { stats: Stat[] }) {
  return (
    <Tiles>
      {stats.map(([label, value, tone]) => (
        <MetricCard key={label} label={label} value={value.toLocaleString()} tone={tone || undefined} />
      ))}
    </Tiles>
  )
}
