import { useQuery } from '@tanstack/react-query'
import { ScrollTextIcon } from 'lucide-react'
import { LocalTime } from '@/components/staff/LocalTime'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { auditLogQuery, LOG_LIMIT } from '@/lib/staff/moderation/log-queries'

export function AuditLog() {
  const log = useQuery(auditLogQuery())
  return (
    <StaffList
      query={log}
      keyOf={byId}
      empty="No moderation activity yet."
      emptyIcon={ScrollTextIcon}
      limit={LOG_LIMIT}
      className="gap-1.5"
    >
      {(entry) => (
        <Panel className="grid grid-cols-1 gap-x-2 gap-y-1 py-2.5 text-sm md:flex md:items-center">
          <p className="flex shrink-0 flex-wrap items-center gap-x-2">
            <ScrollTextIcon aria-hidden className="size-4 shrink-0 text-ink-faint" />
            <b className="wrap-anywhere font-semibold">{entry.action}</b>
            <Badge>{entry.target_type}</Badge>
          </p>
          {entry.notes && (
            <p title={entry.notes} className="truncate text-ink-soft">
              — {entry.notes}
            </p>
          )}
          <p className="shrink-0 text-ink-faint text-xs md:ml-auto">
            @{entry.admin?.username ?? 'system'} · <LocalTime at={entry.created_at} />
          </p>
        </Panel>
      )}
    </StaffList>
  )
}
