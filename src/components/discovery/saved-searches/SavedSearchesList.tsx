import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { BellIcon, BellOffIcon, SearchIcon, TargetIcon, Trash2Icon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { EmptyState } from '@/components/ui/empty-state'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { toast } from '@/lib/base/toast'
import {
  deleteSavedSearch,
  type SavedSearch,
  savedSearchCountsQuery,
  savedSearchesQuery,
  setSearchAlerts,
  toLfSearch,
} from '@/lib/discovery/saved-searches/saved-search-queries'

const SHOWN_FILTERS = 6

export function SavedSearchesList({ userId }: { userId: string }) {
  const { data: searches, isLoadingError, refetch } = useQuery(savedSearchesQuery(userId))
  const { data: counts } = useQuery(savedSearchCountsQuery(userId, searches ?? []))
  if (isLoadingError) return <QueryError compact onRetry={refetch} />
  if (!searches) return <Skeleton className="h-26 rounded-md" />
  if (searches.length === 0) {
    return (
      <EmptyState title="No saved searches yet.">
        Use{' '}
        <Link to="/browse" className="font-semibold text-gold">
          Browse
        </Link>{' '}
        or{' '}
        <Link to="/lf" className="font-semibold text-gold">
          LF Board
        </Link>{' '}
        filters, then tap Save Search.
      </EmptyState>
    )
  }
  return (
    <ul className="grid grid-cols-1 gap-2.5">
      {searches.map((search) => (
        <li key={search.id}>
          <SavedSearchCard search={search} matches={counts?.[search.id] ?? 0} />
        </li>
      ))}
    </ul>
  )
}

function SavedSearchCard({ search, matches }: { search: SavedSearch; matches: number }) {
  const { id, name, filters, notify } = search
  const isLf = search.type === 'lf'
  const Icon = isLf ? TargetIcon : SearchIcon
  const alerts = useSearchChange(setSearchAlerts)
  const removal = useSearchChange(deleteSavedSearch, 'Deleted')
  const { location, ...others } = filters
  return (
    <Panel asChild>
      <article aria-label={name} className="grid grid-cols-1 gap-2">
        <div className="flex items-center gap-2.5">
          <Icon aria-hidden className="size-5 shrink-0 text-gold" />
          <div className="min-w-0 flex-1">
            <h4 className="truncate font-semibold">{name}</h4>
            <p className="text-ink-faint text-xs">{isLf ? 'LF Board' : 'Listings'}</p>
          </div>
          <IconButton
            label={notify ? 'Notifications on' : 'Notifications off'}
            busy={alerts.isPending}
            onClick={() => alerts.mutate({ id, notify: !notify })}
            className={notify ? 'text-gold' : undefined}
          >
            {notify ? <BellIcon /> : <BellOffIcon />}
          </IconButton>
          <IconButton
            label="Delete"
            busy={removal.isPending}
            onClick={() => window.confirm('Delete this saved search?') && removal.mutate(id)}
          >
            <Trash2Icon />
          </IconButton>
        </div>
        <div className="flex flex-wrap gap-1.5">
          {Object.entries(filters)
            .slice(0, SHOWN_FILTERS)
            .map(([filter, value]) => (
              <Badge key={filter}>
                <span className="truncate">
                  {filter}: {String(value)}
                </span>
              </Badge>
            ))}
        </div>
        <div className="flex items-center justify-between gap-3 text-sm">
          <span className="text-ink-soft tabular-nums">
            {matches} {matches === 1 ? 'match' : 'matches'} now
          </span>
          {isLf ? (
            <Link to="/lf" search={toLfSearch(filters)} className="link">
              View results →
            </Link>
          ) : (
            <Link to="/browse" search={{ ...others, loc: location?.toString() }} className="link">
              View results →
            </Link>
          )}
        </div>
      </article>
    </Panel>
  )
}

function useSearchChange<Input>(change: (input: Input) => Promise<void>, doneText?: string) {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: change,
    onSuccess: async () => {
      if (doneText) toast.success(doneText)
      queryClient.invalidateQueries({ queryKey: ['saved-search-exists'] })
      await queryClient.invalidateQueries({ queryKey: ['saved-searches'] })
    },
  })
}
