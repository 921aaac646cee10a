/*
 * Lists the snapshot runs with their status, category and card counts, plus the error message of a
 * run that has one. The list is refetched when a generate button marks the runs as stale, which
 * happens after failures as well.
 */
import { useQuery } from '@tanstack/react-query'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import { insightRunsQuery } from '@/lib/collector/insights/admin-queries'
import { AdminCard } from './AdminCard'

/**
 * A status other than these two has no tone, so its badge keeps the default look.
 */
const STATUS_TONES: Record<string, 'good' | 'bad'> = { success: 'good', error: 'bad' }

export function JobHistory() {
  // A run without a finish time shows its start time instead, so the time at the end of a row can
  // mean either. Ids are shortened to eight characters, as in the overview.
  const runs = useQuery(insightRunsQuery())
  return (
    <AdminCard title="Job History">
      <StaffList query={runs} keyOf={byId} empty="No runs yet.">
        {(run) => (
          <div className="flex flex-wrap items-center gap-x-2.5 gap-y-1 border-line border-t pt-3 text-ink-soft text-sm">
            <Badge tone={STATUS_TONES[run.status]}>{run.status}</Badge>
            <Badge className="capitalize">{run.category}</Badge>
            <code>{run.id.slice(0, 8)}</code>
            <span>scanned {run.cards_scanned}</span>
            <span>eligible {run.cards_eligible}</span>
            <span>excluded {run.cards_excluded}</span>
            <span>results {run.results_count}</span>
            <span className="ml-auto text-ink-faint text-xs">{run.finished_at ?? run.started_at}</span>
            {run.error_message && <p className="wrap-anywhere w-full text-bad">{run.error_message}</p>}
          </div>
        )}
      </StaffList>
    </AdminCard>
  )
}
