/*
 * Shows one LF post, picked by the id in the route. LFDetailPage reads the id and mounts
 * OpenedPost, which runs the query and chooses between placeholder, error, not-found message and
 * the article. Once a post is there, it is passed down as a prop to the parts for the photo,
 * request, poster and actions, so they need no loading states for it. Its game and category also
 * steer the strips of related posts and listings below the panel.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { MapPinIcon, TargetIcon } from 'lucide-react'
import { useEffect } from 'react'
import { RelatedLFStrip } from '@/components/discovery/related/RelatedLFStrip'
import { RelatedListingsStrip } from '@/components/discovery/related/RelatedListingsStrip'
import { BackLink } from '@/components/ui/back-link'
import { Badge } from '@/components/ui/badge'
import { EmptyState } from '@/components/ui/empty-state'
import { Panel } from '@/components/ui/panel'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { CONDITIONS, GAMES, LANGUAGES, LF_CATEGORIES, LF_DISCLAIMER } from '@/data/marketplace'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { usePictureCopy } from '@/lib/base/images/use-picture-copy'
import { formatTimeSince } from '@/lib/base/relative-time'
import { describeBudget, toListingCategory } from '@/lib/community/lf/lf-post'
import { type LfRecord, lfPostQuery } from '@/lib/community/lf/lf-post-queries'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'
import { labelOf } from '@/lib/listings/labels'
import { LFChips } from './LFChips'
import { LFPostActions } from './LFPostActions'
import { MatchingListings } from './MatchingListings'

const route = getRouteApi('/lf/$id')

/**
 * The key remounts OpenedPost when the id changes, for example after a click on a related post.
 * Without it, React would keep the same instance, and state such as a pending button would carry
 * over to the next post.
 */
export function LFDetailPage() {
  const { id } = route.useParams()
  return (
    <div className="grid grid-cols-1 gap-3">
      <BackLink to="/lf">Back to LF</BackLink>
      <OpenedPost key={id} id={id} />
    </div>
  )
}

function OpenedPost({ id }: { id: string }) {
  const { data: post, isPending, refetch } = useQuery(lfPostQuery(id))
  // Reports the view once a post has loaded, and sends nothing while the data is undefined or
  // null. The hook stands above the early returns because React needs the same hooks in the same
  // order on each render. The promise is dropped with void, so the page doesn't wait for it.
  useEffect(() => {
    if (post)
      void trackSignal({ type: 'view_lf', targetId: post.id, game: post.game, category: post.category })
  }, [post])

  // The order of these checks matters. Data is undefined while pending too, so testing it first
  // would show the error during loading. After that, undefined means the load failed with nothing
  // cached, while null means it succeeded but found no post.
  if (isPending) return <Placeholders count={1} className="h-96" />
  if (post === undefined) return <QueryError message="Failed to load LF post." onRetry={refetch} />
  if (post === null) return <EmptyState icon={TargetIcon} title="LF post not found." />
  // From here on post is a real record. The related strip leaves out this post's own id, and the
  // listings strip needs the category translated, because listings and LF posts use different
  // category sets.
  return (
    <article>
      <Panel className="overflow-hidden p-0">
        {post.reference_image_url && <ReferencePhoto src={post.reference_image_url} alt={post.title} />}
        <div className="grid grid-cols-1 gap-3 p-4">
          <LFChips lf={post} cashLabel="Cash" />
          <h1 className="text-xl">{post.title}</h1>
          <Request post={post} />
          <Poster post={post} />
          <LFPostActions post={post} />
        </div>
      </Panel>
      <MatchingListings post={post} />
      <RelatedLFStrip excludeId={id} game={post.game} category={post.category} />
      <RelatedListingsStrip
        title="Listings you might want"
        game={post.game}
        category={toListingCategory(post.category)}
      />
      <p className="mt-6 text-ink-faint text-xs">{LF_DISCLAIMER}</p>
    </article>
  )
}

function ReferencePhoto({ src, alt }: { src: string; alt: string }) {
  // The hook gets both the stored URL and a transformed one at width 1200, and returns the image's
  // props. The alt text and class come after the spread, so they win over props of the same name.
  const picture = usePictureCopy(src, transformedImageUrl(src, { width: 1200 }))
  return <img {...picture} alt={alt} className="h-64 w-full bg-ink/6 object-contain sm:h-80" />
}

function Request({ post }: { post: LfRecord }) {
  const budget = describeBudget(post)
  // Optional facts get a badge only if they are set. The grade has no badge of its own but follows
  // the grading company, so a post with a grade and no company shows neither. The age is worked
  // out at render time and doesn't tick by itself.
  return (
    <>
      <div className="flex flex-wrap items-center gap-1.5 text-ink-faint text-xs">
        <Badge>{labelOf(GAMES, post.game)}</Badge>
        <Badge>{labelOf(LF_CATEGORIES, post.category)}</Badge>
        <Badge>{labelOf(LANGUAGES, post.language)}</Badge>
        {post.preferred_condition && <Badge>{labelOf(CONDITIONS, post.preferred_condition)}</Badge>}
        {post.preferred_grading_company && (
          <Badge>
            {post.preferred_grading_company} {post.preferred_grade}
          </Badge>
        )}
        {post.shipping_accepted && <Badge>Ships</Badge>}
        {post.meetup_available && <Badge>Meet-up</Badge>}
        <span className="flex flex-wrap gap-x-1">
          {post.location && (
            <span className="wrap-anywhere flex items-center gap-0.5">
              <MapPinIcon aria-hidden className="size-3.5 shrink-0" />
              {post.location}
            </span>
          )}
          <span>· {formatTimeSince(post.created_at, Date.now())}</span>
        </span>
      </div>
      {budget && <p className="price text-2xl">{budget}</p>}
      {post.description && <p className="whitespace-pre-line text-ink-soft">{post.description}</p>}
    </>
  )
}

function Poster({ post }: { post: LfRecord }) {
  // The || covers an empty name as well as a missing one, and the link works either way because it
  // uses the user id. Comparing with > 0 gives false for a count of zero, where a bare view_count
  // && would make React print the 0.
  return (
    <p className="flex flex-wrap items-center gap-x-1.5 text-ink-faint text-md">
      Posted by
      <Link to="/seller/$id" params={{ id: post.user_id }} className="link wrap-anywhere">
        {post.poster.display_name || 'Anonymous'}
      </Link>
      {post.poster.verified && <Badge tone="good">Verified</Badge>}
      {post.view_count > 0 && <span>· {post.view_count} views</span>}
    </p>
  )
}
