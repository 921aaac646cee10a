/*
 * Shows a user's saved scans with their number, and lets the user delete them. The heading and the
 * list read the same query, while the list alone handles loading, errors and the empty state.
 */
import { useQuery } from '@tanstack/react-query'
import { ImageIcon } from 'lucide-react'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { Spinner } from '@/components/ui/spinner'
import { pluralize } from '@/lib/base/pluralize'
import { historyQuery, useDeleteScan } from '@/lib/collector/pregrade/pregrade-queries'
import { ScanHistoryRow } from './ScanHistoryRow'

export function ScanHistorySection({ userId }: { userId: string }) {
  // Both calls with this query share one cache entry, so the count and the list can't disagree.
  // Until the data arrives the heading shows no count; an empty list still counts as 0.
  const { data: scans } = useQuery(historyQuery(userId))
  return (
    <Section title="Scan History" action={scans && pluralize(scans.length, 'scan')} className="mt-2">
      <p className="-mt-2.5 mb-2.5 text-ink-faint text-sm">Private to you</p>
      <Scans userId={userId} />
      <p className="mt-2 text-ink-faint text-xs">
        Scan history is private. It is never shown publicly or attached to listings.
      </p>
    </Section>
  )
}

/**
 * Shared by the loading and the empty state, so the box keeps its look when one replaces the
 * other.
 */
const placeholderClass =
  'grid min-h-32 place-content-center justify-items-center gap-2 rounded-lg border border-line border-dashed px-6 py-4 text-center text-ink-soft text-md'

function Scans({ userId }: { userId: string }) {
  const { data: scans, isPending, isLoadingError, refetch } = useQuery(historyQuery(userId))
  // One mutation serves the whole list, so a running deletion disables the delete button in every
  // row.
  const deletion = useDeleteScan(userId)
  if (isPending)
    return (
      <div className={placeholderClass}>
        <Spinner label="Loading history…" />
      </div>
    )
  // True only if the first load failed. When a later refetch fails, the scans already loaded stay
  // on screen. After this check and the one above, scans is known to be defined.
  if (isLoadingError) return <QueryError compact replacesRouteContent={false} onRetry={refetch} />
  if (scans.length === 0) {
    return (
      <p className={placeholderClass}>
        <ImageIcon aria-hidden className="size-6 text-gold" />
        No scans yet — run your first AI Pre-Check above to start your history.
      </p>
    )
  }
  return (
    <ul className="grid grid-cols-1 gap-2">
      {scans.map((scan) => (
        <ScanHistoryRow
          key={scan.id}
          scan={scan}
          deleting={deletion.isPending}
          onDelete={() => deletion.mutateAsync(scan.id)}
        />
      ))}
    </ul>
  )
}
