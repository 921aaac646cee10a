/*
 * Renders an LF post as a card with picture, chips, title, budget and details, plus a row of
 * actions unless it is compact. Whatever depends on the clock hangs on one nullable time, which
 * LFCard sets and hands to Details. The number of saves is queried for each post, while the
 * viewer's own saved state comes in as a prop and is passed to Actions.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import {
  BookmarkCheckIcon,
  BookmarkIcon,
  EyeIcon,
  MapPinIcon,
  MessageCircleIcon,
  Share2Icon,
} from 'lucide-react'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { CONDITIONS, GAMES, LF_CATEGORIES } from '@/data/marketplace'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { cn } from '@/lib/base/cn'
import { formatTimeSince } from '@/lib/base/relative-time'
import { toast } from '@/lib/base/toast'
import { useMounted } from '@/lib/base/use-mounted'
import { shareLfPost, useMessageLfPoster } from '@/lib/community/lf/lf-actions'
import { describeBudget, getFreshness, type LfPost } from '@/lib/community/lf/lf-post'
import { lfSaveCountQuery, useLfSaveToggle } from '@/lib/community/lf/lf-saves'
import { lfShareUrl } from '@/lib/community/lf/lf-share'
import { labelOf } from '@/lib/listings/labels'
import { LFChips } from './LFChips'
import { LFPicture } from './LFPicture'

type LFCardProps = {
  lf: LfPost
  /**
   * Whether the viewer has saved the post. The card doesn't look this up, so a parent that leaves
   * it out gets a button that offers to save.
   */
  saved?: boolean
  /** Omits the row of actions. */
  compact?: boolean
  /** Whether its picture is among the first on the screen. */
  priority?: boolean
}

/** The large tile of an LF post. Some lists, such as those on the home page, have smaller ones. */
export function LFCard({ lf, saved = false, compact = false, priority = false }: LFCardProps) {
  // Null until useMounted reports true. The age of a post would otherwise differ between the
  // server's HTML and the browser's first render, which must match for hydration.
  const now = useMounted() ? Date.now() : null
  const isNew = now !== null && getFreshness(lf, now).isNew
  const budget = describeBudget(lf)
  // The const assertion keeps the path a literal type, so the router can check it together with
  // its params.
  const page = { to: '/lf/$id', params: { id: lf.id } } as const
  // Urgent wins over cash ready, so a post with both flags gets one ring and one beckon colour.
  // The title link is stretched over the nearest positioned ancestor, the inner relative div. The
  // actions must stay outside that div, or the link would cover them and take their clicks.
  return (
    <Panel
      asChild
      className={cn(
        'relative p-3',
        lf.urgent && 'animate-beckon inset-ring-bad/55 [--beckon:var(--color-bad)]',
        !lf.urgent && lf.cash_ready && 'animate-beckon inset-ring-good/45 [--beckon:var(--color-good)]',
        isNew && 'shimmer',
      )}
    >
      <article aria-label={lf.title}>
        <div className="relative flex gap-3">
          <LFPicture src={lf.reference_image_url} priority={priority} className="size-20" />
          <div className="grid min-w-0 flex-1 grid-cols-1 gap-1">
            <LFChips lf={lf} cashLabel="Cash Ready" isNew={isNew} />
            {/* The link covers the picture and the details. */}
            <Link {...page} className="line-clamp-2 font-semibold leading-5 after:absolute after:inset-0">
              {lf.title}
            </Link>
            {budget && <p className="price">{budget}</p>}
            <Details lf={lf} now={now} />
          </div>
        </div>
        {!compact && <Actions lf={lf} isSaved={saved} />}
      </article>
    </Panel>
  )
}

/**
 * The parts with *: style direct children only, so each fact needs its own element directly inside
 * the paragraph to line up with its icon.
 */
const lineClass =
  'flex flex-wrap items-center gap-x-2 text-xs *:inline-flex *:items-center *:gap-0.5 [&_svg]:size-3'

function Details({ lf, now }: { lf: LfPost; now: number | null }) {
  // Counts as 0 while loading or after a failure, which hides both the number and "Possible
  // match". From 1 save on, both appear.
  const { data: saves = 0 } = useQuery(lfSaveCountQuery(lf.id))
  // Empty labels are filtered out before joining, so two known facts read "A · B" without a
  // dangling dot.
  const facts = [
    labelOf(GAMES, lf.game),
    labelOf(LF_CATEGORIES, lf.category),
    labelOf(CONDITIONS, lf.preferred_condition),
  ]
  // The language code is turned into plain capitals, so "some_language" reads "SOME LANGUAGE". In
  // the second line the dot appears only after "Ships" or "Meet-up", so it never comes first. The
  // age and "Active" wait for the time to be known.
  return (
    <>
      <p className={cn(lineClass, 'text-ink-soft')}>
        <span>{facts.filter(Boolean).join(' · ')}</span>
        <span className="rounded-full bg-ink/9 px-1.5 font-semibold text-2xs tracking-wide">
          {lf.language.replaceAll('_', ' ').toUpperCase()}
        </span>
        {lf.location && (
          <span className="wrap-anywhere">
            <MapPinIcon aria-hidden className="shrink-0" />
            {lf.location}
          </span>
        )}
      </p>
      <p className={cn(lineClass, 'text-ink-faint')}>
        {lf.shipping_accepted && <span>Ships</span>}
        {lf.meetup_available && <span>Meet-up</span>}
        {(lf.shipping_accepted || lf.meetup_available) && <span aria-hidden>·</span>}
        {now !== null && <span>{formatTimeSince(lf.created_at, now)}</span>}
        {now !== null && getFreshness(lf, now).isActive && <span className="text-good">Active</span>}
        {saves > 0 && (
          <>
            <span>
              <BookmarkIcon role="img" aria-label="Saves" />
              {saves}
            </span>
            <span className="text-gold-light">Possible match</span>
          </>
        )}
        {lf.view_count > 0 && (
          <span>
            <EyeIcon role="img" aria-label="Views" />
            {lf.view_count}
          </span>
        )}
      </p>
    </>
  )
}

function Actions({ lf, isSaved }: { lf: LfPost; isSaved: boolean }) {
  const { user, loading } = useAuth()
  // Shared by "I Have This" and the message icon, which therefore do the same. Both are hidden on
  // the viewer's own post but shown to guests, whose missing id doesn't equal the poster's.
  const answer = useMessageLfPoster(lf)
  const toggle = useLfSaveToggle(lf.id)

  function save() {
    if (!user) {
      // While the session is loading, a member may not be known yet, so the click is dropped
      // without a message that would wrongly ask them to sign in.
      if (!loading) toast.error('Sign in to save LF posts')
      return
    }
    // This is the wanted state, not the current one: a saved post sends false and is confirmed
    // with "Removed from saved".
    const isOn = !isSaved
    // Callbacks given to mutate are skipped if the component unmounts before the result arrives.
    // That suits a toast, but work that must happen regardless belongs in the hook.
    toggle.mutate(
      { userId: user.id, isOn },
      { onSuccess: () => toast.success(isOn ? 'Saved' : 'Removed from saved') },
    )
  }

  return (
    <div className="mt-2 -mb-1 flex items-center justify-end gap-1">
      {user?.id !== lf.user_id && (
        <>
          <Button
            variant="ghost"
            size="sm"
            onClick={answer}
            className="mr-1 grow animate-beckon [--beckon:var(--color-gold)] sm:grow-0"
          >
            I Have This
          </Button>
          <IconButton label="Message buyer" onClick={answer}>
            <MessageCircleIcon />
          </IconButton>
        </>
      )}
      <IconButton label={isSaved ? 'Unsave' : 'Save'} busy={toggle.isPending} onClick={save}>
        {isSaved ? <BookmarkCheckIcon className="text-gold" /> : <BookmarkIcon />}
      </IconButton>
      <IconButton label="Share" onClick={() => shareLfPost(lf.title, lfShareUrl(lf.id))}>
        <Share2Icon />
      </IconButton>
    </div>
  )
}
