/*
 * Lays out audit figures as labelled boxes in responsive grids. `Tiles` supplies the grid, and
 * `MetricCard` fills a cell of it by wrapping `FigureTile` with a toned value and an optional
 * suffix. `AuditSummary` stands apart: it takes four plain values and draws its own `dt`/`dd`
 * boxes in a `FigureGrid`, without `MetricCard`.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { TONE_TEXT, type Tone } from '@/lib/audits/frame/tone'
import { cn } from '@/lib/base/cn'
import { Toned } from './blocks'

/** A grid of `MetricCard`s: two in a row on phones, four on wide screens. */
export function Tiles({ className, children }: { className?: string; children: ReactNode }) {
  return <FigureGrid className={cn('md:grid-cols-4', className)}>{children}</FigureGrid>
}

type MetricCardProps = {
  label: ReactNode
  value: ReactNode
  /** Makes the value gold, whatever its tone. */
  accent?: boolean
  tone?: Tone
  /** Small text after the value. */
  suffix?: ReactNode
  sub?: ReactNode
  icon?: LucideIcon
  className?: string
}

/**
 * `accent` is tested before `tone`, so a card given both `accent` and `tone="warn"` comes out
 * gold. The suffix sits outside `Toned` and keeps its faint colour whatever the tone. `label`,
 * `sub` and `icon` pass through to `FigureTile` in `props`.
 */
export function MetricCard({ value, accent, tone, suffix, className, ...props }: MetricCardProps) {
  return (
    <FigureTile
      {...props}
      className={cn('inset-ring-line [&>dd]:whitespace-normal', className)}
      value={
        <>
          <Toned tone={accent ? 'gold' : tone}>{value}</Toned>
          {suffix && <span className="font-normal font-sans text-ink-faint text-sm">{suffix}</span>}
        </>
      }
    />
  )
}

type AuditSummaryProps = {
  topIssue: string
  cardsAffected: number
  coverageImpact: string
  suggestedFix: string
}

/** A report's most important issue, in four boxes. */
export function AuditSummary({ topIssue, cardsAffected, coverageImpact, suggestedFix }: AuditSummaryProps) {
  // The tone is optional: the first box has none, so its value gets no tone class. The label
  // doubles as the React key and has to stay distinct.
  const boxes: [label: string, value: ReactNode, tone?: Tone][] = [
    ['Top Issue', topIssue],
    ['Cards Affected', cardsAffected, 'warn'],
    ['Coverage Impact', coverageImpact, 'gold'],
    ['Suggested Fix', suggestedFix, 'neutral'],
  ]
  return (
    <FigureGrid className="mt-3 md:grid-cols-4">
      {boxes.map(([label, value, tone]) => (
        <div key={label} className="min-w-0 rounded-md bg-surface px-3 py-2.5 inset-ring inset-ring-line/50">
          <dt className="font-medium text-2xs text-ink-faint uppercase tracking-wide">{label}</dt>
          <dd className={cn('mt-0.5 font-semibold text-sm', tone && TONE_TEXT[tone])}>{value}</dd>
        </div>
      ))}
    </FigureGrid>
  )
}
