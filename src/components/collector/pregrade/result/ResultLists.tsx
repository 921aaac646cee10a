import { CircleAlertIcon, LightbulbIcon, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'
import type { PregradeAnalysis } from '@/lib/collector/pregrade/analysis/analysis'
import type { PregradeAnnotation } from '@/lib/collector/pregrade/analysis/annotations'
import { type Finding, listUnmarkedIssues, numberFindings } from '@/lib/collector/pregrade/analysis/findings'
import { confidenceTone, ratingTone } from './tones'

// Components that are shared by new results and scans in the history.

const RATING_ROWS = [
  ['centering', 'Centering'],
  ['corners', 'Corners'],
  ['edges', 'Edges'],
  ['surface', 'Surface'],
  ['photoQuality', 'Photo Quality'],
] as const

export function ResultBlock({
  title,
  aside,
  children,
}: {
  title: string
  aside?: ReactNode
  children: ReactNode
}) {
  return (
    <div>
      <div className="mb-2 flex items-baseline justify-between gap-3">
        <h3>{title}</h3>
        {aside && <span className="text-ink-faint text-sm">{aside}</span>}
      </div>
      {children}
    </div>
  )
}

export function RatingRows({ analysis }: { analysis: PregradeAnalysis }) {
  return (
    <dl className="divide-y divide-line/60 text-md">
      {RATING_ROWS.map(([key, label]) => {
        const { tone, text, Icon } = ratingTone(analysis[key])
        return (
          <div key={key} className="flex items-center justify-between gap-3 py-2">
            <dt className="flex items-center gap-2">
              <Icon aria-hidden className={cn('size-4.5', text)} />
              {label}
            </dt>
            <dd>
              <Badge tone={tone} className="text-xs">
                {analysis[key]}
              </Badge>
            </dd>
          </div>
        )
      })}
    </dl>
  )
}

export function FindingNumber({ finding, className }: { finding: Finding; className?: string }) {
  const { badge } = confidenceTone(finding.confidence)
  return (
    <span
      className={cn(
        'grid size-4.5 shrink-0 place-items-center rounded-full font-bold text-2xs',
        badge,
        className,
      )}
    >
      {finding.number}
    </span>
  )
}

export const describePlace = ({ side, region }: PregradeAnnotation) => (region ? `${side} · ${region}` : side)

export function ConcernsList({
  annotations = [],
  issues,
}: {
  annotations?: PregradeAnnotation[]
  issues: string[]
}) {
  if (annotations.length === 0 && issues.length === 0) return null
  return (
    <ResultBlock title="Detected concerns">
      <ul className="grid gap-2.5 text-md">
        {numberFindings(annotations).map((finding) => {
          const { tone, label } = confidenceTone(finding.confidence)
          return (
            <li key={finding.number} className="flex gap-2">
              <FindingNumber finding={finding} className="mt-0.5" />
              <div className="wrap-anywhere">
                <strong className="mr-1 font-semibold">{finding.label}</strong>{' '}
                <Badge tone={tone}>{label}</Badge>{' '}
                <span className="text-ink-faint text-xs">· {describePlace(finding)}</span>
                <p className="text-ink-soft">{finding.detail}</p>
              </div>
            </li>
          )
        })}
        <Lines texts={listUnmarkedIssues(annotations, issues)} icon={CircleAlertIcon} iconClass="text-warn" />
      </ul>
    </ResultBlock>
  )
}

export function NextSteps({ steps }: { steps: string[] }) {
  if (steps.length === 0) return null
  return (
    <ResultBlock title="Suggested next steps">
      <ul className="grid gap-2 text-md">
        <Lines texts={steps} icon={LightbulbIcon} iconClass="text-ink-faint" />
      </ul>
    </ResultBlock>
  )
}

function Lines({ texts, icon: Icon, iconClass }: { texts: string[]; icon: LucideIcon; iconClass: string }) {
  return texts.map((text, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the AI may say a thing twice, and the list never changes
    <li key={at} className="wrap-anywhere flex gap-2 text-ink-soft">
      <Icon aria-hidden className={cn('mt-px size-4.5 shrink-0', iconClass)} />
      {text}
    </li>
  ))
}

export const ResultDisclaimer = () => (
  <p className="text-ink-faint text-xs">
    AI Pre-Grade is based only on uploaded photos. It is not an official grading result.
  </p>
)
