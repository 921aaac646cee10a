/*
 * Lets a member switch between two lists of LF posts, their own and the saved ones, and narrow
 * their own by status. Two queries feed the tab, and two pieces of local state decide which result
 * is drawn. The status filter works in the browser on posts that are already loaded, so changing
 * it sends no request. `Posts` receives the final selection and only has to choose between an
 * empty message and the list.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { EmptyState } from '@/components/ui/empty-state'
import { GrowingList } from '@/components/ui/growing-list'
import { Panel } from '@/components/ui/panel'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { GAMES, LF_STATUSES } from '@/data/marketplace'
import { ownLfPostsQuery, savedLfPostsQuery } from '@/lib/community/lf/lf-list-queries'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { labelOf } from '@/lib/listings/labels'
import { LFNeedBadges, LFStatusBadge } from './LFChips'
import { LFPicture } from './LFPicture'

/**
 * `all` isn't a status of a post. It is a value for this filter alone, which `ownWith` lets
 * through for each post.
 */
const STATUS_FILTERS = [{ value: 'all', label: 'All' }, ...LF_STATUSES]

/** The member's own posts, and those they have saved. */
export function ProfileLFTab({ userId }: { userId: string }) {
  // Both queries run whichever view is open, because both chips show a count.
  const own = useQuery(ownLfPostsQuery(userId))
  const saved = useQuery(savedLfPostsQuery(userId))
  const [isSavedView, setIsSavedView] = useState(false)
  // Kept while the saved view is open, so going back to the own posts restores the chosen status.
  const [status, setStatus] = useState('all')
  // Serves the counts on the status chips as well as the list, so the two agree. With three posts
  // of which two have the wanted status, `all` gives 3 and that status gives 2. Until the posts
  // load it gives an empty list, and the counts read 0.
  const ownWith = (wanted: string) =>
    own.data?.filter((post) => wanted === 'all' || post.status === wanted) ?? []
  // Loading, failure and retry follow the visible view only, so trouble with one list doesn't hide
  // the other.
  const shown = isSavedView ? saved : own

  // Data is checked before failure, so a failed refetch leaves the posts that were loaded earlier
  // on screen. The error appears only when there is nothing to show.
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <ChipRow wrap aria-label="Filter LF posts" className="items-center">
        <Chip selected={!isSavedView} onClick={() => setIsSavedView(false)}>
          My LF Posts ({own.data?.length ?? 0})
        </Chip>
        <Chip selected={isSavedView} onClick={() => setIsSavedView(true)}>
          Saved LF ({saved.data?.length ?? 0})
        </Chip>
        <Link to="/lf/new" className="link ml-auto text-sm">
          + New
        </Link>
      </ChipRow>
      {!isSavedView && (
        <ChipRow aria-label="Status">
          {STATUS_FILTERS.map(({ value, label }) => (
            <Chip key={value} selected={value === status} onClick={() => setStatus(value)}>
              {label} ({ownWith(value).length})
            </Chip>
          ))}
        </ChipRow>
      )}
      {shown.isPending ? (
        <Placeholders count={2} className="h-22" />
      ) : shown.data ? (
        <Posts posts={isSavedView ? shown.data : ownWith(status)} isSavedView={isSavedView} />
      ) : (
        <QueryError compact onRetry={shown.refetch} />
      )}
    </div>
  )
}

/**
 * `isSavedView` affects only the empty message. The rows look the same in both views.
 */
function Posts({ posts, isSavedView }: { posts: readonly LfPost[]; isSavedView: boolean }) {
  if (posts.length === 0 && isSavedView) return <EmptyState title="No saved LF yet." />
  // Own posts from here on. The list can also be empty because no post has the chosen status.
  if (posts.length === 0) {
    return (
      <EmptyState title="No LF posts.">
        <Link to="/lf/new" className="link">
          Post one
        </Link>
      </EmptyState>
    )
  }
  return (
    <GrowingList name="lf" items={posts}>
      {(shown) => (
        <ul className="grid grid-cols-1 gap-2.5">
          {shown.map((post) => (
            <li key={post.id}>
              <Panel asChild className="flex items-center gap-3 p-3 hover:bg-raised">
                <Link to="/lf/$id" params={{ id: post.id }}>
                  <LFPicture src={post.reference_image_url} className="size-16" />
                  <div className="min-w-0">
                    <p className="truncate font-semibold">{post.title}</p>
                    <p className="text-ink-faint text-xs">{labelOf(GAMES, post.game)}</p>
                    <p className="mt-1 flex flex-wrap gap-1">
                      <LFStatusBadge status={post.status} />
                      <LFNeedBadges lf={post} />
                    </p>
                  </div>
                </Link>
              </Panel>
            </li>
          ))}
        </ul>
      )}
    </GrowingList>
  )
}
