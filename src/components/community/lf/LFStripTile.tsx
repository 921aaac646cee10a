/*
 * Draws an LF post as a fixed-size tile that links to its detail page, together with the skeleton
 * that holds its place during loading. The caller supplies the time and the extra badges, so one
 * tile can serve strips with different meanings: LFRecentlyFound passes the time of the last
 * update.
 */
import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { StripTile } from '@/components/discovery/related/StripShell'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { Skeleton } from '@/components/ui/skeleton'
import { GAMES } from '@/data/marketplace'
import { formatTimeSince } from '@/lib/base/relative-time'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { labelOf } from '@/lib/listings/labels'

type LFStripTileProps = { post: Pick<LfPost, 'id' | 'title' | 'game'>; time: string; badges: ReactNode }

/**
 * Has the same height and width as the tile below. Change them together, or the strip will shift
 * when the posts arrive.
 */
export const lfStripSkeleton = <Skeleton className="h-30 w-56 rounded-md" />

/** A short tile of a post, for a strip. */
export function LFStripTile({ post: { id, title, game }, time, badges }: LFStripTileProps) {
  return (
    <StripTile className="h-30 w-56">
      <Panel asChild className="flex flex-col gap-1.5 p-3 -outline-offset-2 hover:bg-raised">
        <Link to="/lf/$id" params={{ id }}>
          <span className="flex gap-1">
            <Badge tone="gold">LF</Badge>
            {badges}
          </span>
          <span className="line-clamp-2 font-semibold text-md">{title}</span>
          <span className="mt-auto truncate text-ink-faint text-xs">
            {labelOf(GAMES, game)} · {formatTimeSince(time, Date.now())}
          </span>
        </Link>
      </Panel>
    </StripTile>
  )
}
