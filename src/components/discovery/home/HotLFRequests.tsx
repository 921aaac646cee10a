/*
 * Lists the most wanted Looking For posts on the home page, each row linking to its post. One
 * query supplies the rows, and the section shows a placeholder, nothing or the feed depending on
 * its state.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { HandIcon } from 'lucide-react'
import { LFNeedBadges } from '@/components/community/lf/LFChips'
import { FeedRows, feedRowClass } from '@/components/discovery/activity/FeedRows'
import { FeedSection } from '@/components/discovery/related/StripShell'
import { formatPrice } from '@/lib/base/format-price'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { hotLfQuery } from '@/lib/discovery/home/discovery-queries'
import { SectionPlaceholder } from './HRow'
import { SECTION_HEIGHTS } from './section-heights'

export function HotLFRequests() {
  // The default also applies when the query fails without data, so a failure hides the section
  // just as an empty result does.
  const { data: posts = [], isPending } = useQuery(hotLfQuery())
  // Uses the same height as the placeholder that HomePage shows before this code is loaded, so the
  // page doesn't jump between the two.
  if (isPending) return <SectionPlaceholder block={SECTION_HEIGHTS.hotLf} />
  if (posts.length === 0) return null
  // The budget is compared with null, so a budget of 0 is still shown. The badge line disappears
  // when a post has no badges, thanks to `empty:hidden`.
  return (
    <FeedSection title="Hot LF Requests" icon={HandIcon} href={{ to: '/lf' }}>
      <FeedRows>
        {posts.map((post) => (
          <li key={post.id}>
            <Link to="/lf/$id" params={{ id: post.id }} className={`${feedRowClass} min-h-14 py-2`}>
              <span className="grid min-w-0 flex-1 grid-cols-1 gap-0.5">
                <span className="flex gap-1 empty:hidden">
                  <LFNeedBadges lf={post} cashLabel="Cash Ready" />
                </span>
                <span className="truncate font-semibold text-md">{post.title}</span>
                <span className="text-ink-faint text-xs">
                  {post.view_count} views · {formatRelativeTime(post.created_at, Date.now())}
                </span>
              </span>
              {post.budget_max !== null && (
                <span className="price shrink-0 text-md">≤ {formatPrice(post.budget_max)}</span>
              )}
            </Link>
          </li>
        ))}
      </FeedRows>
    </FeedSection>
  )
}
