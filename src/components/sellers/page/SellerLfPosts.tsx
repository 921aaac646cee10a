/*
 * Lists a member's recent LF posts as linked tiles. `SellerLfPosts` runs the query and decides
 * between nothing, the list and an error with a retry button; `PostTile` draws one post. The
 * section stays absent until the query has settled, and for members without posts.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { SearchIcon } from 'lucide-react'
import { LFNeedBadges } from '@/components/community/lf/LFChips'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { GAMES } from '@/data/marketplace'
import { thumbUrl } from '@/lib/base/images/image-urls'
import { labelOf } from '@/lib/listings/labels'
import { type SellerLfPost, sellerLfPostsQuery } from '@/lib/sellers/page/seller-queries'

/** A member's latest LF posts, including closed ones. */
export function SellerLfPosts({ sellerId }: { sellerId: string }) {
  // Three outcomes must be kept apart. An empty array hides the section, while undefined after
  // loading means that the query failed, so the section stays and offers a retry. That is why the
  // check below compares the length with 0 instead of testing for a missing list.
  const { data: posts, isPending, refetch } = useQuery(sellerLfPostsQuery(sellerId))
  // Most members have none, so no space is reserved for them.
  if (isPending || posts?.length === 0) return null
  return (
    <Section title="LF Posts" action={posts && `${posts.length} recent`}>
      {posts ? (
        <ul className="grid grid-cols-1 gap-2.5 sm:grid-cols-2">
          {posts.map((post) => (
            <li key={post.id}>
              <PostTile post={post} />
            </li>
          ))}
        </ul>
      ) : (
        <QueryError compact onRetry={refetch} />
      )}
    </Section>
  )
}

/**
 * The badges depend on the status: `found` gets the gold badge and `open` the need badges. Another
 * status gets neither, and `empty:hidden` then removes the row with its margin.
 */
function PostTile({ post }: { post: SellerLfPost }) {
  // Asks for more pixels than the 64 of the box, which keeps the picture sharp on dense screens.
  // Without a picture the search icon fills the same box, so the tiles stay aligned. The image has
  // an empty `alt` because the title beside it already names the link.
  const picture = thumbUrl(post.reference_image_url, 160)
  return (
    <Panel asChild className="flex h-full items-center gap-3 p-3 hover:bg-raised">
      <Link to="/lf/$id" params={{ id: post.id }}>
        <span className="grid size-16 shrink-0 place-items-center overflow-hidden rounded-sm bg-ground">
          {picture ? (
            <img src={picture} alt="" loading="lazy" className="size-16 object-cover" />
          ) : (
            <SearchIcon aria-hidden className="size-5 text-ink-faint" />
          )}
        </span>
        <div className="min-w-0">
          <p className="wrap-anywhere line-clamp-2 font-semibold text-md">{post.title}</p>
          <p className="text-ink-faint text-xs">{labelOf(GAMES, post.game)}</p>
          <p className="mt-1 flex flex-wrap gap-1 empty:hidden">
            {post.status === 'found' && <Badge tone="gold">Found</Badge>}
            {post.status === 'open' && <LFNeedBadges lf={post} cashLabel="Cash Ready" />}
          </p>
        </div>
      </Link>
    </Panel>
  )
}
