import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { BookmarkCheckIcon, BookmarkIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { toast } from '@/lib/base/toast'
import { lfWatchQuery, setLfWatch } from '@/lib/community/lf/lf-post-queries'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'

type WatchLFButtonProps = { lfPostId: string; size?: 'sm' | 'md'; className?: string }

/** Watches a post. Watchers get a notification when it is found or closed. */
export function WatchLFButton({ lfPostId, size, className }: WatchLFButtonProps) {
  const queryClient = useQueryClient()
  const passGate = useSignInGate()
  const watch = lfWatchQuery(useAuth().user?.id, lfPostId)
  const { data: isWatching = false } = useQuery(watch)
  const toggle = useMutation({
    mutationFn: ({ userId, isOn }: { userId: string; isOn: boolean }) =>
      setLfWatch({ user_id: userId, lf_post_id: lfPostId }, isOn),
    onSuccess: async (_, { isOn: isWatched }) => {
      // Otherwise, a first request that is still running would restore the old state.
      await queryClient.cancelQueries(watch)
      queryClient.setQueryData(watch.queryKey, isWatched)
      toast.success(isWatched ? 'Watching this LF' : 'Stopped watching')
      if (isWatched) void trackSignal({ type: 'watch_lf', targetId: lfPostId })
    },
  })

  function press() {
    const userId = passGate()
    if (userId) toggle.mutate({ userId, isOn: !isWatching })
  }

  return (
    <Button
      variant={isWatching ? 'ghost' : 'plain'}
      size={size}
      busy={toggle.isPending}
      onClick={press}
      className={className}
    >
      {isWatching ? <BookmarkCheckIcon aria-hidden /> : <BookmarkIcon aria-hidden />}
      {isWatching ? 'Watching' : 'Watch LF'}
    </Button>
  )
}
