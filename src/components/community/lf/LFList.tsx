/*
 * Turns the result of a posts query into placeholders, an error with a retry, an invitation to
 * post, or the list of cards. The parent owns the query, so this component does no fetching of
 * posts itself.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { TargetIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { useIsLfSaved } from '@/lib/community/lf/lf-saves'
import { LFCard } from './LFCard'

export function LFList({ query }: { query: UseQueryResult<LfPost[]> }) {
  // Called once, above the early returns, and the lookup it gives serves each card.
  const isSaved = useIsLfSaved()
  if (query.isPending) return <Placeholders count={4} className="h-48" />
  // Past the pending check, missing data means a failed load. If a later refetch fails, the older
  // posts are still there and stay on screen.
  if (!query.data) return <QueryError onRetry={query.refetch} />
  if (query.data.length === 0) {
    return (
      <EmptyState icon={TargetIcon} title="No LF posts match.">
        <Link to="/lf/new" className="link">
          Post the first one
        </Link>
      </EmptyState>
    )
  }
  return (
    <ul className="grid grid-cols-1 gap-3">
      {query.data.map((post, place) => (
        <li key={post.id}>
          <LFCard lf={post} saved={isSaved(post.id)} priority={place < 4} />
        </li>
      ))}
    </ul>
  )
}
