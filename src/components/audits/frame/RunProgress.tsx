import type { ReactNode } from 'react'
import { ProgressBar } from '@/components/ui/progress-bar'
import type { Progress } from '@/lib/audits/frame/audit'

type RunProgressProps = {
  progress: Progress
  /** The message next to the percentage. By default, the current phase. */
  text?: string
  /** Shown at the right; by default the percentage. */
  figure?: ReactNode
}

export function RunProgress({ progress: { done, total, phase }, text = phase, figure }: RunProgressProps) {
  return (
    <div className="grid grid-cols-1 gap-2">
      <div className="flex justify-between gap-3 text-ink-soft text-sm">
        <span role="status">{text}</span>
        <span className="shrink-0 tabular-nums">
          {figure ?? `${total && Math.round((done / total) * 100)}%`}
        </span>
      </div>
      <ProgressBar label={text ?? 'Progress'} value={done} max={total} />
    </div>
  )
}
