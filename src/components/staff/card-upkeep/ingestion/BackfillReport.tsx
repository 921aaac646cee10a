import { Badge } from '@/components/ui/badge'
import type { SetBackfillReport } from '@/lib/providers/catalogue-imports/one-piece/set-backfill.server'
import type { StarterBackfillReport } from '@/lib/providers/catalogue-imports/one-piece/starter-backfill.server'

export type Report = SetBackfillReport | StarterBackfillReport

const SHOWN_CODES = 20

export function BackfillReport({ report }: { report: Report }) {
  const { importedSamples, errorSamples } = report
  const imported =
    importedSamples.slice(0, SHOWN_CODES).join(', ') + (importedSamples.length > SHOWN_CODES ? '…' : '')
  return (
    <div role="status" className="grid gap-1.5 border-line border-t pt-2.5">
      {'source' in report ? (
        <StarterLines report={report} imported={imported} />
      ) : (
        <SetLines report={report} imported={imported} />
      )}
      {errorSamples.length > 0 && <p className="text-bad">{errorSamples.join(' · ')}</p>}
    </div>
  )
}

function SetLines({ report, imported }: { report: SetBackfillReport; imported: string }) {
  return (
    <>
      <p className="flex flex-wrap items-center gap-2">
        <b className="font-semibold text-ink">
          {report.setCode}: {report.imported} variants imported
        </b>
        <Badge>Attempted {report.attempted}</Badge>
        <Badge>Not found {report.notFound}</Badge>
        {report.errors > 0 && <Badge tone="bad">Errors {report.errors}</Badge>}
      </p>
      {imported && <p>{imported}</p>}
    </>
  )
}

function StarterLines({ report, imported }: { report: StarterBackfillReport; imported: string }) {
  return (
    <>
      <p className="flex flex-wrap items-center gap-2">
        <b className="font-semibold text-ink">
          {report.setCode} (Bandai): {report.imported} imported
        </b>
        <Badge>Attempted {report.attempted}</Badge>
        <Badge>Skipped {report.skipped}</Badge>
        {report.failed > 0 && <Badge tone="bad">Failed {report.failed}</Badge>}
        {report.missing > 0 && <Badge tone="bad">Missing {report.missing}</Badge>}
      </p>
      {imported && <p>Imported: {imported}</p>}
      {report.skipped > 0 && <p>Skipped (richer data exists): {report.skippedSamples.join(', ')}</p>}
    </>
  )
}
