import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CheckIcon, SirenIcon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { LocalTime } from '@/components/staff/LocalTime'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import {
  escalateReport,
  type OpenReport,
  openReportsQuery,
  resolveReport,
} from '@/lib/staff/moderation/report-queries'
import { StrikeButton } from './StrikeButton'

export function OpenReports() {
  const reports = useQuery(openReportsQuery())
  return (
    <StaffList
      query={reports}
      keyOf={byId}
      loading="Loading reports…"
      failure="Failed to load reports: "
      empty="No open reports."
    >
      {(report) => <ReportCard report={report} />}
    </StaffList>
  )
}

function ReportCard({ report }: { report: OpenReport }) {
  const { listing } = report
  return (
    <StaffCard label={`Report on ${listing?.title ?? 'a deleted listing'}`} isAlarming={report.escalated}>
      <CardRow>
        <Badge tone="bad">{report.reason}</Badge>
        {report.escalated && <Badge tone="bad">Escalated · {report.priority}</Badge>}
        <Badge className="ml-auto">{report.status}</Badge>
      </CardRow>
      {listing && (
        <h2 className="text-base">
          <Link
            to="/admin/listings/$id"
            params={{ id: listing.id }}
            search={{ returnTo: 'marketplace-reports' }}
            className="link"
          >
            {listing.title}
          </Link>
        </h2>
      )}
      {report.details && <p className="whitespace-pre-line">{report.details}</p>}
      <p className="text-ink-faint text-sm">
        by @{report.reporter?.username ?? '?'} · <LocalTime at={report.created_at} dateOnly />
      </p>
      <CardRow>
        {!report.escalated && (
          <ActionButton icon={SirenIcon} tone="danger" action={() => escalateReport(report.id)}>
            Escalate
          </ActionButton>
        )}
        <ActionButton icon={CheckIcon} action={() => resolveReport(report.id)}>
          Mark resolved
        </ActionButton>
        {listing && (
          <StrikeButton sellerId={listing.seller_id} listingId={listing.id} tone="danger">
            Strike seller
          </StrikeButton>
        )}
      </CardRow>
    </StaffCard>
  )
}
