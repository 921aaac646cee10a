import { CatchBoundary } from '@tanstack/react-router'
import { ChartColumnIcon } from 'lucide-react'
import { type ReactNode, useEffect, useMemo, useRef } from 'react'
import { Button } from '@/components/ui/button'
import type { Audit } from '@/lib/audits/frame/audit'
import type { AuditRunner } from '@/lib/audits/frame/use-audit-runner'
import { toast } from '@/lib/base/toast'
import { Note } from './blocks'
import { FileButtons } from './FileButtons'
import { ReportCard } from './ReportCard'

type AuditSectionProps = { audit: Audit<never>; runner: AuditRunner }

/** An audit's current report. Must be inside a grid, whose gap separates its cards. */
export function AuditSection({ audit, runner }: AuditSectionProps) {
  const report = runner.reportOf(audit)
  if (report === null) return audit.empty
  return (
    <ReportBoundary title={audit.title} report={report} isNew={runner.finished === audit}>
      <Report audit={audit} report={report} onClear={() => runner.clear(audit)} />
    </ReportBoundary>
  )
}

type ReportBoundaryProps = { title: string; report: unknown; isNew: boolean; children: ReactNode }

/**
 * Catches rendering errors of one report, so that the other sections stay. A saved report may be older than
 * the code that renders it.
 */
export function ReportBoundary({ title, report, isNew, children }: ReportBoundaryProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new report is rendered even if the last one failed
  const attempt = useMemo(() => Math.random(), [report])
  return (
    <CatchBoundary
      getResetKey={() => attempt}
      errorComponent={() => (
        <ReportCard title={title}>
          <Note tone="bad">This report cannot be shown. Run it again.</Note>
        </ReportCard>
      )}
    >
      <ScrollToNew isNew={isNew}>{children}</ScrollToNew>
    </CatchBoundary>
  )
}

/** Scrolls to a new report, which may be many screens below the button that created it. */
export function ScrollToNew({ isNew, children }: { isNew: boolean; children: ReactNode }) {
  const place = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (isNew) place.current?.firstElementChild?.scrollIntoView()
  }, [isNew])
  return (
    <div ref={place} className="contents">
      {children}
    </div>
  )
}

function Report({ audit, report, onClear }: { audit: Audit<never>; report: unknown; onClear: () => void }) {
  const { files = [], clearing } = audit
  // Every step of a run's progress re-renders the panel. React skips long tables if their elements are the
  // same.
  const [screen, below] = useMemo(() => [audit.screen(report), audit.below?.(report)], [audit, report])

  function clear() {
    clearing?.onClear?.()
    onClear()
    toast.success(clearing?.toast)
  }

  const actions = (files.length > 0 || clearing) && (
    <>
      <FileButtons files={files} report={report} />
      {clearing && (
        <Button variant="quiet" size="sm" onClick={clear}>
          {clearing.label}
        </Button>
      )}
    </>
  )
  return (
    <>
      {audit.summary?.(report)}
      <ReportCard
        title={audit.title}
        icon={audit.icon ?? ChartColumnIcon}
        tone={audit.tone}
        badges={audit.badges?.(report)}
        description={audit.description?.(report)}
        actions={actions}
      >
        {screen}
      </ReportCard>
      {below}
    </>
  )
}
