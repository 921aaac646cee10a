import { PlayIcon } from 'lucide-react'
import { createContext, type ReactNode, useMemo, useState } from 'react'
import { AuditButton } from '@/components/audits/frame/AuditButton'
import { ScrollToNew } from '@/components/audits/frame/AuditSection'
import { FileButtons } from '@/components/audits/frame/FileButtons'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { RunProgress } from '@/components/audits/frame/RunProgress'
import { Button } from '@/components/ui/button'
import type { Audit } from '@/lib/audits/frame/audit'
import { type AuditRunner, useAuditRunner } from '@/lib/audits/frame/use-audit-runner'

/** The text that filters a report's long table. It is kept for the next report. */
export const FilterContext = createContext<[text: string, setText: (text: string) => void]>(['', () => {}])

type AuditPanelProps<Options> = {
  audit: Audit<Options>
  intro: string
  badge?: ReactNode
  options: Options
  isReady: boolean
  /** Shown next to the run button. */
  status?: string
  /** What the progress counts, for example "games". */
  unit: string
  /**
   * For a report that grows during its run. The run button shows the progress, and the export buttons are
   * always visible.
   */
  isLive?: boolean
  /** Renders the audit's controls. */
  children: (runner: AuditRunner) => ReactNode
}

/** One audit with its own controls. It can be cancelled, and its report stays until the next run starts. */
export function AuditPanel<Options>(props: AuditPanelProps<Options>) {
  const { audit, options, isLive } = props
  const runner = useAuditRunner([audit], { dropsFormerReport: true })
  const filter = useState('')
  const { running, progress } = runner
  const report = runner.reportOf(audit)
  const [summary, screen] = useMemo(
    () => (report === null ? [] : [audit.summary?.(report), audit.screen(report)]),
    [audit, report],
  )
  const busyLabel = isLive ? `${audit.button.busy} ${progress.done}/${progress.total}` : audit.button.busy
  return (
    <ReportCard title={audit.title} icon={audit.icon} badges={props.badge} description={props.intro}>
      {props.children(runner)}
      <div className="flex flex-wrap items-center gap-2">
        <AuditButton
          variant="main"
          runner={runner}
          audit={audit}
          options={options}
          busyLabel={busyLabel}
          disabled={!props.isReady}
        >
          <PlayIcon aria-hidden />
        </AuditButton>
        {running && (
          <Button variant="ghost" size="sm" onClick={runner.cancel}>
            Cancel
          </Button>
        )}
        <span className="text-ink-soft text-sm">{props.status}</span>
      </div>
      {running && progress.total > 0 && (
        <RunProgress progress={progress} text={`${progress.done} / ${progress.total} ${props.unit}`} />
      )}
      <ScrollToNew isNew={runner.finished === audit}>
        {summary}
        {(isLive || report !== null) && (
          <div className="flex flex-wrap gap-2">
            <FileButtons files={audit.files ?? []} report={report} />
          </div>
        )}
        <FilterContext value={filter}>{screen}</FilterContext>
      </ScrollToNew>
    </ReportCard>
  )
}
