import { CartesianGrid, Line, LineChart, Tooltip, XAxis, YAxis } from 'recharts'

export type LineChartDrawingProps = {
  /** From left to right. Labels may repeat. */
  points: readonly { label: string; value: number }[]
  /** What the tooltip calls a value, such as "Price". */
  name: string
  formatTick: (value: number) => string
  /** Formats values in the tooltip, if it should say more than the axis. */
  formatValue?: (value: number) => string
  /** Marks each point with a dot, for points that are separate events. */
  hasDots?: boolean
}

const tick = { fill: 'var(--color-ink-faint)' }
const tooltip = { background: 'var(--color-raised)', border: '1px solid var(--color-line)', borderRadius: 8 }

export function LineChartDrawing({
  points,
  name,
  formatTick,
  formatValue = formatTick,
  hasDots = false,
}: LineChartDrawingProps) {
  // The x values are indexes, not labels: if two points have the same label, the tooltip would show the first
  // for both.
  const data = points.map(({ value }, place) => ({ place, value }))
  const labelOf = (place: unknown) => points[Number(place)]?.label ?? ''
  return (
    <div aria-hidden className="size-full">
      <LineChart responsive accessibilityLayer={false} data={data} width="100%" height="100%">
        <CartesianGrid stroke="var(--color-line)" strokeDasharray="3 3" vertical={false} />
        <XAxis
          dataKey="place"
          tickFormatter={labelOf}
          minTickGap={20}
          tick={tick}
          stroke="var(--color-line)"
        />
        <YAxis
          width="auto"
          domain={['auto', 'auto']}
          tickFormatter={(value) => formatTick(value)}
          tick={tick}
          tickLine={false}
          axisLine={false}
        />
        <Tooltip
          contentStyle={tooltip}
          cursor={{ stroke: 'var(--color-line)' }}
          labelFormatter={labelOf}
          formatter={(value) => formatValue(Number(value))}
        />
        <Line
          type="monotone"
          dataKey="value"
          name={name}
          stroke="var(--color-gold)"
          strokeWidth={2}
          dot={hasDots && { r: 2.5, fill: 'var(--color-gold)' }}
          isAnimationActive={false}
        />
      </LineChart>
    </div>
  )
}
