/*
 * Runs a report on how many Gundam rows have an English alias, and shows its figures. Nothing is
 * fetched on opening: the button starts the scan, its answer goes into state, and AliasReport
 * draws it.
 */
import { useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { reportAliases } from '@/lib/providers/yuyutei/gundam-queries'
import { Metrics } from '../Metrics'

/**
 * Follows the return type of the action, so the report's fields are checked against what the scan
 * gives back.
 */
type Report = Awaited<ReturnType<typeof reportAliases.run>>

export function AliasCoverageCard() {
  // Stored separately from the action, so that it stays visible while the next scan runs, or if that fails.
  const [report, setReport] = useState<Report>()
  // The state setter receives the answer directly, so each new report replaces the previous one
  // whole.
  const scan = useConsoleAction(reportAliases, { onAnswer: setReport })
  return (
    <ConsoleCard
      title="Gundam Alias Coverage"
      note="Backfill report for English aliases derived from curated map. Read-only. Japanese source names are never overwritten."
    >
      <Button
        size="sm"
        className="justify-self-start"
        busy={scan.isPending}
        busyLabel="Scanning…"
        onClick={() => scan.mutate()}
      >
        Run coverage report
      </Button>
      {report && <AliasReport report={report} />}
    </ConsoleCard>
  )
}

/**
 * Expects the coverage as a percentage, not a fraction: 87.5 is shown as "87.5%".
 */
function AliasReport({ report }: { report: Report }) {
  // Holds only a sample, so the number in its heading is the sample's length; the full count of
  // rows is "Without alias". The names serve as keys and so must be distinct. They are marked as
  // Japanese, which helps browsers choose glyphs and screen readers choose a voice.
  const { sampleMissing } = report
  return (
    <>
      <Metrics
        values={{
          'Total rows': report.totalRows,
          'With JP name': report.rowsWithJpName,
          'With alias': report.rowsWithAlias,
          Coverage: `${report.coveragePct}%`,
          'Distinct JP names': report.distinctJpNames,
          'Distinct w/ alias': report.distinctJpWithAlias,
          'Without alias': report.rowsWithoutAlias,
        }}
      />
      {sampleMissing.length > 0 && (
        <>
          <p className="text-ink-soft text-sm">
            Sample Japanese names missing alias (first {sampleMissing.length}):
          </p>
          <ul lang="ja" className="flex flex-wrap gap-1">
            {sampleMissing.map((name) => (
              <li key={name}>
                <Badge>{name}</Badge>
              </li>
            ))}
          </ul>
        </>
      )}
    </>
  )
}
