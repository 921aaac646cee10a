import { Suspense } from 'react'
import { cn } from '@/lib/base/cn'
import { LazyMount } from './lazy-mount'
import { lazyPart } from './lazy-part'
import type { LineChartDrawingProps } from './line-chart-drawing'
import { Skeleton } from './skeleton'

const Drawing = lazyPart(() => import('./line-chart-drawing'), 'LineChartDrawing')

type LineChartProps = LineChartDrawingProps & {
  /** Describes the line in words. It is shown under the chart, and is all that screen readers get of it. */
  summary: string
  /** Overrides the height. */
  className?: string
}

/** A chart of one value over time. Its library is large, and is loaded only when a chart comes into view. */
export function LineChart({ summary, className, ...props }: LineChartProps) {
  const placeholder = <Skeleton className="size-full" />
  return (
    <figure>
      <div className={cn('h-52 text-2xs *:size-full', className)}>
        <LazyMount placeholder={placeholder} rootMargin="0px">
          <Suspense fallback={placeholder}>
            <Drawing {...props} />
          </Suspense>
        </LazyMount>
      </div>
      <figcaption className="mt-2 text-ink-soft text-sm">{summary}</figcaption>
    </figure>
  )
}
