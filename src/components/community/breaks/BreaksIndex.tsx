/*
 * The breaks page: a heading with one action for breakers or applicants, a tip, and the feed split
 * into live, ending soon and ended. Opening the page also asks for overdue breaks to be closed,
 * independently of the feed query. The feed sorts its rows by the current time on each render, so
 * a break can move to another section without its row changing.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon, PlusIcon, RadioIcon } from 'lucide-react'
import { useEffect } from 'react'
import { ContextualTip } from '@/components/accounts/onboarding/ContextualTip'
import { PageHeading } from '@/components/community/PageHeading'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { cn } from '@/lib/base/cn'
import { breaksFeedQuery, closeOverdueBreaks, isBreakerQuery } from '@/lib/community/breaks/break-queries'
import { sortIntoSections } from '@/lib/community/breaks/break-state'
import { BreakCard } from './BreakCard'
import { LiveDot } from './BreakMarks'

export function BreaksIndex() {
  // void makes the effect return undefined. React expects an effect to return nothing or a cleanup
  // function, and a promise is neither. The empty list runs it on mount and not on every render,
  // and the feed does not wait for it.
  useEffect(() => void closeOverdueBreaks(), [])
  return (
    <div className="grid grid-cols-1 gap-3">
      <PageHeading title="Breaks" mark={<LiveDot />} action={<BreakerAction />}>
        Live TCG breaks from approved Holvane breakers.
      </PageHeading>
      <ContextualTip storageKey="tip.breaks">
        Watch trusted breakers live and follow your favorites to get notified the moment they go live.
      </ContextualTip>
      <Feed />
    </div>
  )
}

/**
 * Visitors get no button, approved breakers get Go Live, and other members are invited to apply.
 */
function BreakerAction() {
  const { user } = useAuth()
  // Runs before the check for a user because hooks can't follow an early return, so the id may be
  // undefined here. Until the answer arrives isBreaker is undefined, which counts as no and shows
  // the apply button.
  const { data: isBreaker } = useQuery(isBreakerQuery(user?.id))
  if (!user) return null
  return isBreaker ? (
    <Button asChild variant="main" size="sm">
      <Link to="/breaks/new">
        <PlusIcon aria-hidden />
        Go Live
      </Link>
    </Button>
  ) : (
    <Button asChild variant="ghost" size="sm">
      <Link to="/breaks/apply">
        <BadgeCheckIcon aria-hidden />
        Apply as Breaker
      </Link>
    </Button>
  )
}

/**
 * The order here is the order on the page. "as const" keeps the keys as literal types, so
 * sections[key] is checked against what sortIntoSections returns.
 */
const SECTIONS = [
  { key: 'live', title: 'Live Now' },
  { key: 'endingSoon', title: 'Ending Soon' },
  { key: 'ended', title: 'Recently Ended' },
] as const

function Feed() {
  // Using `dataUpdatedAt` re-renders the feed after every poll, even with the same rows: the times left have
  // changed.
  const { data: breaks, dataUpdatedAt, isPending, refetch } = useQuery(breaksFeedQuery())
  if (isPending) return <Placeholders count={3} className="h-36" />
  // Reached when the first load failed. If a later poll fails, the earlier rows are still in
  // breaks and the feed stays up.
  if (!breaks) return <QueryError onRetry={refetch} />
  if (breaks.length === 0) {
    return (
      <EmptyState icon={RadioIcon} title="No live breaks right now">
        Check back soon — breakers go live throughout the day.
      </EmptyState>
    )
  }
  // Takes the later of the fetch time and the clock, so the sorting never uses a moment before the
  // rows were fetched. With rows from 12:00:00 and a render at 12:00:05, it sorts as of 12:00:05.
  const sections = sortIntoSections(breaks, Math.max(dataUpdatedAt, Date.now()))
  // Sections without rows are dropped together with their heading. Each card learns that it has
  // ended from the section it was sorted into, not from its status, so a card under "Recently
  // Ended" can't show a LIVE badge.
  return SECTIONS.filter(({ key }) => sections[key].length > 0).map(({ key, title }) => (
    <Section
      key={key}
      className="mt-1"
      title={
        <span
          className={cn('text-sm uppercase tracking-wider', key === 'live' ? 'text-gold' : 'text-ink-soft')}
        >
          {title}
        </span>
      }
    >
      <div className="grid grid-cols-1 gap-3">
        {sections[key].map((stream) => (
          <BreakCard key={stream.id} stream={stream} ended={key === 'ended'} />
        ))}
      </div>
    </Section>
  ))
}
