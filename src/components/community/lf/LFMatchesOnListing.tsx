/*
 * Shows on a listing's page which LF posts may want that item, so the seller can get in touch. The
 * listing's id, title and game go into the query, and each post found becomes one row that links
 * to its detail page. It is an extra on the page and takes no space unless there are matches.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { TargetIcon } from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { postsForListingQuery } from '@/lib/community/lf/lf-list-queries'
import { describeBudget } from '@/lib/community/lf/lf-post'
import { LFNeedBadges } from './LFChips'

type LFMatchesOnListingProps = { listingId: string; listingTitle: string; listingGame: string }

/** LF posts of members who are looking for something like this listing. */
export function LFMatchesOnListing({ listingId, listingTitle, listingGame }: LFMatchesOnListingProps) {
  // The default of [] covers loading and failure as well as no data, so in those cases the section
  // renders nothing instead of a placeholder or an error.
  const { data: posts = [] } = useQuery(postsForListingQuery(listingId, listingTitle, listingGame))
  if (posts.length === 0) return null
  // The link to the board carries just the game, so it opens a wider set than the matches listed
  // here. The wording follows the count: 1 gives 'buyer is', 3 gives 'buyers are'. The price span
  // stays in place without a budget, and empty:hidden removes it so that it leaves no gap in the
  // row.
  return (
    <Section
      title={
        <span className="flex items-center gap-2">
          <TargetIcon aria-hidden className="size-4.5 shrink-0 text-gold" />
          Active LF requests for this item
        </span>
      }
      action={
        <Link to="/lf" search={{ game: listingGame }}>
          See all
        </Link>
      }
      className="mt-8"
    >
      <p className="mb-3 text-ink-soft text-md">
        {posts.length} {posts.length === 1 ? 'buyer is' : 'buyers are'} looking for something like this. Reach
        out fast.
      </p>
      <ul className="grid grid-cols-1 gap-2">
        {posts.map((post) => (
          <li key={post.id}>
            <Panel asChild className="block px-3 py-2.5 hover:bg-raised">
              <Link to="/lf/$id" params={{ id: post.id }}>
                <span className="flex flex-wrap items-center gap-x-2 text-ink-faint text-xs">
                  <LFNeedBadges lf={post} />
                  <span className="price text-ink text-md empty:hidden">
                    {describeBudget(post, 'listing')}
                  </span>
                  {post.location}
                </span>
                <span className="mt-0.5 block truncate text-md">{post.title}</span>
              </Link>
            </Panel>
          </li>
        ))}
      </ul>
    </Section>
  )
}
