/*
 * Shows one break in the feed with its picture, breaker, title, time left and a link to the
 * stream. The caller decides whether the break counts as ended, and that flag switches the badge,
 * the time line and the buttons together. A running break also offers its breaker and admins a
 * button to end it. After a confirmed end, the break queries are refreshed and the feed redraws
 * from the new rows, so the card changes nothing locally.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CircleStopIcon, ClockIcon } from 'lucide-react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { toast } from '@/lib/base/toast'
import { endBreak, type FeedBreak, refreshBreaks } from '@/lib/community/breaks/break-queries'
import { timeRemaining } from '@/lib/community/breaks/break-state'
import { PLATFORM_LABEL, spellOut } from '@/lib/community/breaks/break-terms'
import { BreakerProfileBadge } from './BreakerProfileBadge'
import { BreakThumbnail, LiveDot, WatchLink } from './BreakMarks'

/**
 * ended comes from the feed section that the card sits in and is not worked out from the row here,
 * so card and heading agree. The time left is computed during render and does not tick by itself;
 * it moves on when the parent renders again.
 */
export function BreakCard({ stream, ended }: { stream: FeedBreak; ended: boolean }) {
  // user is missing for visitors, and undefined never equals a breaker id, so they don't get the
  // End Live button. This test decides what is drawn and nothing more.
  const { user, isAdmin } = useAuth()
  // An empty display_name falls through to the username and then to "Breaker", because the name
  // below is chosen with || and not with ??.
  const { breaker, breaker_id, platform, game } = stream
  return (
    <Panel asChild className="flex gap-3 p-3">
      <article aria-label={stream.title}>
        <BreakThumbnail stream={stream} className="size-22">
          <Badge variant="overlay" className={`absolute top-1 left-1 ${ended ? '' : 'bg-bad text-on-bad'}`}>
            {!ended && <LiveDot className="size-1.5 bg-white" />}
            {ended ? 'ENDED' : 'LIVE'}
          </Badge>
        </BreakThumbnail>
        <div className="grid min-w-0 flex-1 grid-cols-1 gap-1">
          <p className="flex flex-wrap items-center gap-x-1.5 gap-y-0.5 text-ink-faint text-xs">
            <Link to="/breakers/$id" params={{ id: breaker_id }} className="link min-w-0">
              {breaker.display_name || breaker.username || 'Breaker'}
            </Link>
            <BreakerProfileBadge userId={breaker_id} size="xs" />
            <span className="max-sm:w-full">
              <span className="max-sm:hidden">· </span>
              {PLATFORM_LABEL[platform]}
              {game && ` · ${spellOut(game)}`}
            </span>
          </p>
          <h3 className="line-clamp-2 text-wrap font-sans leading-5">{stream.title}</h3>
          {!ended && (
            <p className="flex items-center gap-1 text-ink-soft text-xs">
              <ClockIcon aria-hidden className="size-3.5" />
              {timeRemaining(stream.ends_at, Date.now())}
            </p>
          )}
          <div className="mt-1 flex flex-wrap gap-2">
            {ended ? (
              <Button size="sm" disabled>
                Stream ended
              </Button>
            ) : (
              <WatchLink stream={stream}>Watch Live</WatchLink>
            )}
            {!ended && (isAdmin || user?.id === breaker_id) && <EndLiveButton breakId={stream.id} />}
          </div>
        </div>
      </article>
    </Panel>
  )
}

/**
 * Mounted for running breaks alone, so an ended card carries neither the dialog nor its mutation.
 */
function EndLiveButton({ breakId }: { breakId: string }) {
  const queryClient = useQueryClient()
  const end = useMutation({
    mutationFn: () => endBreak(breakId),
    // Runs once endBreak has resolved; a rejected call shows no success toast and refreshes
    // nothing.
    onSuccess: () => {
      toast.success('Live break ended.')
      // The refresh is deliberately not returned. React Query waits for a promise returned from
      // onSuccess, so returning it would keep the mutation pending until the feed had reloaded.
      void refreshBreaks(queryClient)
    },
  })
  // mutateAsync gives the dialog a promise that settles with the mutation, where mutate would
  // return nothing to wait for.
  return (
    <AlertDialog
      title="End this live break?"
      description="This will mark the break as ended and remove it from the Live Now feed. The record stays for history and audit."
      confirmLabel="End Live"
      busyLabel="Ending…"
      onConfirm={() => end.mutateAsync()}
      trigger={
        <Button variant="quiet" size="sm" className="text-bad inset-ring inset-ring-bad/45">
          <CircleStopIcon aria-hidden />
          End Live
        </Button>
      }
    />
  )
}
