import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CircleCheckIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { GAMES } from '@/data/marketplace'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { recentlyFoundQuery } from '@/lib/community/lf/lf-list-queries'
import { labelOf } from '@/lib/listings/labels'

/** Shows that the board works. Nothing while no post was found. */
export function LFRecentlyFound({ limit = 8 }: { limit?: number }) {
  const { data: posts = [], isPending } = useQuery(recentlyFoundQuery(limit))
  if (!isPending && posts.length === 0) return null
  return (
    <Section
      title={
        <span className="flex items-center gap-2">
          <CircleCheckIcon aria-hidden className="size-4.5 text-good" />
          Recently Found
        </span>
      }
      action={
        <Link to="/lf" search={{ section: 'found' }}>
          See all
        </Link>
      }
    >
      <ul className="no-scrollbar -mx-4 flex h-30 gap-2.5 overflow-x-auto px-4">
        {posts.map(({ id, title, game, updated_at }) => (
          <li key={id} className="w-52 shrink-0">
            <Panel asChild className="flex h-full flex-col gap-1.5 p-3 -outline-offset-2 hover:bg-raised">
              <Link to="/lf/$id" params={{ id }}>
                <span className="flex gap-1">
                  <Badge tone="gold">LF</Badge>
                  <Badge tone="good">Found</Badge>
                </span>
                <span className="line-clamp-2 font-semibold text-md">{title}</span>
                <span className="mt-auto truncate text-ink-faint text-xs">
                  {labelOf(GAMES, game)} · {formatRelativeTime(updated_at, Date.now())}
                </span>
              </Link>
            </Panel>
          </li>
        ))}
      </ul>
    </Section>
  )
}
