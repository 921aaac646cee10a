import { useQuery } from '@tanstack/react-query'
import { CheckIcon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { formatShortDate } from '@/lib/base/format-date'
import { type ListingReport, listingReportsQuery, resolveReport } from '@/lib/staff/moderation/report-queries'

export function ListingReports({ listingId }: { listingId: string }) {
  const { data: reports, isError, refetch } = useQuery(listingReportsQuery(listingId))
  if (!reports) {
    return (
      isError && (
        <QueryError compact message="Unable to load the reports on this listing." onRetry={refetch} />
      )
    )
  }
  if (reports.length === 0) return null
  return (
    <Section title={`Reports on this listing (${reports.length})`}>
      <ul className="grid gap-2.5">
        {reports.map((report) => (
          <li key={report.id}>
            <Report report={report} />
          </li>
        ))}
      </ul>
    </Section>
  )
}

function Report({ report }: { report: ListingReport }) {
  return (
    <Panel className="grid gap-2">
      <div className="flex flex-wrap items-center gap-1.5">
        <Badge tone="bad">{report.reason}</Badge>
        {report.escalated && <Badge tone="bad">Escalated · {report.priority}</Badge>}
        <Badge>{report.status}</Badge>
        <time dateTime={report.created_at} className="ml-auto text-ink-faint text-xs">
          {formatShortDate(report.created_at)}
        </time>
      </div>
      {report.details && <p className="wrap-anywhere whitespace-pre-line text-md">{report.details}</p>}
      {report.status !== 'resolved' && (
        <ActionButton icon={CheckIcon} className="justify-self-start" action={() => resolveReport(report.id)}>
          Mark resolved
        </ActionButton>
      )}
    </Panel>
  )
}
