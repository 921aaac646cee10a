/*
 * Lists reported listings for staff, one card each, with the number of reports, the number of
 * separate reporters and the reasons. The whole query object goes to `StaffList`, so this
 * component has no loading or error branch.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { FlagIcon } from 'lucide-react'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import { repeatReportsQuery } from '@/lib/sellers/trust/trust-signal-queries'

export function RepeatReports() {
  const repeats = useQuery(repeatReportsQuery())
  // Rows are keyed by listing and badges by the reason's text, so neither may repeat within its
  // list.
  return (
    <StaffList query={repeats} keyOf={(repeat) => repeat.listing_id} empty="No repeated reports.">
      {({ listing_id, listing, count, unique_reporters, reasons }) => {
        // Reports can outlast their listing. The heading then shows this text, while the link
        // still works from `listing_id`.
        const title = listing?.title ?? '(deleted listing)'
        return (
          <StaffCard label={title}>
            <h2 className="flex gap-2 text-base">
              <FlagIcon aria-hidden className="mt-0.5 size-4.5 shrink-0 text-bad" />
              <Link to="/listing/$id" params={{ id: listing_id }} className="link">
                {title}
              </Link>
            </h2>
            <CardRow className="gap-1.5">
              <Badge tone="bad">{count} reports</Badge>
              <Badge tone="warn">{unique_reporters} reporters</Badge>
              {reasons.map((reason) => (
                <Badge key={reason}>{reason}</Badge>
              ))}
            </CardRow>
          </StaffCard>
        )
      }}
    </StaffList>
  )
}
