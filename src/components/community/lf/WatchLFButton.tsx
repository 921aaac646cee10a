/*
 * Draws a toggle whose look and text follow the stored mark for one post. A click first asks the
 * sign-in gate and hands its answer to `toggle`, and the callback given to `useMark` then reports
 * the new state to the user.
 */
import { BookmarkCheckIcon, BookmarkIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useMark } from '@/lib/backend/use-mark'
import { toast } from '@/lib/base/toast'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'

type WatchLFButtonProps = { lfPostId: string; size?: 'sm' | 'md'; className?: string }

/** Watches a post. Watchers get a notification when it is found or closed. */
export function WatchLFButton({ lfPostId, size, className }: WatchLFButtonProps) {
  const passGate = useSignInGate()
  const { isOn, change, toggle } = useMark('lf_follows', lfPostId, (isWatched) => {
    toast.success(isWatched ? 'Watching this LF' : 'Stopped watching')
    // Only starting to watch counts as a signal, not stopping. `void` leaves the promise
    // unawaited, so nothing here waits for the tracking.
    if (isWatched) void trackSignal({ type: 'watch_lf', targetId: lfPostId })
  })
  return (
    <Button
      variant={isOn ? 'ghost' : 'plain'}
      size={size}
      busy={change.isPending}
      onClick={() => toggle(passGate())}
      className={className}
    >
      {isOn ? <BookmarkCheckIcon aria-hidden /> : <BookmarkIcon aria-hidden />}
      {isOn ? 'Watching' : 'Watch LF'}
    </Button>
  )
}
