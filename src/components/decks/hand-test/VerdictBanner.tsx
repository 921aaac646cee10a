/*
 * Displays the evaluation of a hand: verdict and score, the mulligan recommendation, four metric
 * bars and lists of findings and advice. All figures and sentences arrive ready in `result`; this
 * code just picks colours and leaves out empty lists. The tone of the result colours the whole
 * panel, while the mulligan box takes its colour from its own action, so the two can differ.
 */
import {
  CircleCheckIcon,
  FastForwardIcon,
  type LucideIcon,
  ShuffleIcon,
  SparklesIcon,
  TriangleAlertIcon,
} from 'lucide-react'
import { cn } from '@/lib/base/cn'
import type { HandEvaluation, HandTone, MulliganRecommendation } from '@/lib/decks/hand-test/hand-evaluation'
import { Caption } from '../Caption'

/**
 * These classes also set the text colour, which child elements inherit unless they set their own.
 */
const TONE_CLASSES: Record<HandTone, string> = {
  great: 'border-gold/55 bg-linear-to-br from-gold/16 to-gold/3 text-gold-light',
  good: 'border-good/45 bg-good/6 text-good',
  warn: 'border-warn/45 bg-warn/6 text-warn',
  bad: 'border-bad/45 bg-bad/6 text-bad',
}

/**
 * The status role covers just the verdict and score, so a new hand doesn't make a screen reader
 * read out the whole panel. The large score is hidden from it because the same number is already
 * in the line under the verdict.
 */
export function VerdictBanner({ result }: { result: HandEvaluation }) {
  const { metrics } = result
  return (
    <section
      aria-label="Verdict"
      className={cn(
        'mt-4 flex animate-deal-in flex-col gap-3 rounded-lg border p-3.5',
        TONE_CLASSES[result.tone],
      )}
    >
      <div role="status" className="flex items-center justify-between gap-3">
        <div>
          <h2 className="flex items-center gap-2 font-bold">
            <SparklesIcon aria-hidden className="size-4.5" />
            {result.verdict}
          </h2>
          <p className="mt-0.5 text-2xs text-ink-soft uppercase tabular-nums tracking-wider">
            Hand Score · {result.score}/100
          </p>
        </div>
        <span aria-hidden className="price text-3xl">
          {result.score}
        </span>
      </div>
      <MulliganBadge rec={result.mulligan} />
      <dl className="grid grid-cols-2 gap-2">
        <MetricBar label="Curve Quality" value={metrics.curveQuality} />
        <MetricBar label="Consistency" value={metrics.consistency} />
        <MetricBar label="Defense" value={metrics.defense} />
        <MetricBar label="Late Game Weight" value={metrics.lateGameWeight} />
      </dl>
      <Findings title="Strengths" icon={CircleCheckIcon} color="text-good" lines={result.strengths} />
      <Findings title="Weaknesses" icon={TriangleAlertIcon} color="text-warn" lines={result.weaknesses} />
      <Advice title="Opening Plan" icon={FastForwardIcon} color="text-gold" lines={result.openingPlan} />
      <Advice title="Opening Hand Insights" icon={SparklesIcon} color="text-warn" lines={result.insights} />
    </section>
  )
}

/**
 * `KEEP` is shown in the good colours and any other action in the warning colours. Reasons are
 * joined into one text and cut after two lines, and the paragraph is dropped if there are none.
 */
function MulliganBadge({ rec }: { rec: MulliganRecommendation }) {
  return (
    <div
      className={cn(
        'flex items-center gap-3 rounded-md border px-3 py-2',
        TONE_CLASSES[rec.action === 'KEEP' ? 'good' : 'warn'],
      )}
    >
      <ShuffleIcon aria-hidden className="size-4.5 shrink-0" />
      <div>
        <p className="font-bold tabular-nums">
          {rec.action} <span className="font-normal">({rec.confidence}%)</span>
        </p>
        {rec.reasons.length > 0 && <p className="line-clamp-2 text-xs">{rec.reasons.join(' · ')}</p>}
      </div>
    </div>
  )
}

/**
 * Expects a value from 0 to 100, since the number is used directly as the width in percent. The
 * bar is hidden from screen readers because it repeats the number above it.
 */
function MetricBar({ label, value }: { label: string; value: number }) {
  return (
    <div className="grid grid-cols-[1fr_auto] items-baseline gap-x-1 gap-y-1.5 rounded-md bg-ground/70 px-2.5 py-2">
      <dt className="text-2xs text-ink-soft uppercase">{label}</dt>
      <dd className="price text-ink text-md">{value}</dd>
      <dd aria-hidden className="col-span-2 h-1 self-end overflow-hidden rounded-full bg-ink/12">
        <div
          className={cn('h-full transition-[width] duration-200', bandColor(value))}
          style={{ width: `${value}%` }}
        />
      </dd>
    </div>
  )
}

/**
 * The checks run from high to low, and each limit belongs to the better band: 75 is good and 74
 * gold, 55 is gold and 54 warn, 35 is warn and 34 bad.
 */
function bandColor(value: number): string {
  if (value >= 75) return 'bg-good'
  if (value >= 55) return 'bg-gold'
  return value >= 35 ? 'bg-warn' : 'bg-bad'
}

/**
 * `icon` is the component itself, not an element. It is renamed to `Icon` on use, because JSX
 * reads a lower-case tag as an HTML element. `color` is a text colour class.
 */
type LinesProps = { title: string; icon: LucideIcon; color: string; lines: string[] }

/**
 * The colour is set on the wrapper, so caption and icons inherit it while the sentences return to
 * the normal ink colour. The sentences serve as React keys and must therefore differ within a
 * list.
 */
function Findings({ title, icon: Icon, color, lines }: LinesProps) {
  if (lines.length === 0) return null
  return (
    <div className={color}>
      <Caption className="text-inherit">{title}</Caption>
      <ul className="mt-1 grid gap-1 text-sm">
        {lines.map((line) => (
          <li key={line} className="flex gap-2">
            <Icon aria-hidden className="mt-0.5 size-3.5 shrink-0" />
            <span className="text-ink">{line}</span>
          </li>
        ))}
      </ul>
    </div>
  )
}

/**
 * Differs from `Findings` in having a box whose border follows the text colour, and one icon in
 * the caption instead of one on each line. Here too the lines are keys and must not repeat.
 */
function Advice({ title, icon: Icon, color, lines }: LinesProps) {
  if (lines.length === 0) return null
  return (
    <div className={cn('rounded-md border border-current/30 bg-ground/70 px-3 py-2.5', color)}>
      <Caption className="flex items-center gap-1.5 text-inherit">
        <Icon aria-hidden className="size-3.5" />
        {title}
      </Caption>
      <ul className="mt-1 grid list-disc gap-1 pl-4 text-sm">
        {lines.map((line) => (
          <li key={line}>
            <span className="text-ink">{line}</span>
          </li>
        ))}
      </ul>
    </div>
  )
}
