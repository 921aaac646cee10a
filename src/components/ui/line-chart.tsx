import { lazy, Suspense } from 'react'
import { cn } from '@/lib/base/cn'
import { useMounted } from '@/lib/base/use-mounted'
import type { LineChartDrawingProps } from './line-chart-drawing'
import { Skeleton } from './skeleton'

const Drawing = lazy(async () => ({ default: (await import('./line-chart-drawing')).LineChartDrawing }))

type LineChartProps = LineChartDrawingProps & {
  /** What the line shows, in words: it stands under the chart, and is all that a screen reader gets of it. */
  summary: string
  /** Another height. */
  className?: string
}

/** One value over time. The library that draws it is large, and is fetched only when a chart is shown. */
export function LineChart({ summary, className, ...props }: LineChartProps) {
  const placeholder = <Skeleton className="size-full" />
  return (
    <figure>
      <div aria-hidden className={cn('h-52 text-2xs', className)}>
        {useMounted() ? (
          <Suspense fallback={placeholder}>
            <Drawing {...props} />
          </Suspense>
        ) : (
          placeholder
        )}
      </div>
      <figcaption className="mt-2 text-ink-soft text-sm">{summary}</figcaption>
    </figure>
  )
}
