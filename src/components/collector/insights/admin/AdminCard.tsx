import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { ListWaiting } from '@/components/staff/StaffList'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'

export function AdminCard({ title, line, children }: { title: string; line?: string; children: ReactNode }) {
  return (
    <Panel asChild className="grid grid-cols-1 content-start gap-3">
      <section aria-label={title}>
        <div>
          <h2>{title}</h2>
          {line && <p className="text-ink-faint text-sm">{line}</p>}
        </div>
        {children}
      </section>
    </Panel>
  )
}

export function Loaded<Data>({
  query,
  children,
}: {
  query: UseQueryResult<Data>
  children: (data: Data) => ReactNode
}) {
  if (query.isPending) return <ListWaiting text="Loading…" />
  return (
    <>
      {query.isError && (
        <QueryError
          compact
          detail={query.error.message}
          onRetry={query.refetch}
          replacesRouteContent={false}
        />
      )}
      {query.data !== undefined && children(query.data)}
    </>
  )
}
