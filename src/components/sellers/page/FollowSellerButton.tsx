/*
 * Lets a viewer follow a seller, mute the updates and see the follower count. The cached follow
 * record drives the display: its presence means "following", and its `muted` flag picks the bell.
 * Both mutations put their result into that cache entry, so the buttons change without reloading
 * it. A visitor without a `peerId` is sent to the login page instead.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { BellIcon, BellOffIcon, UserCheckIcon, UserPlusIcon, UsersIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { cn } from '@/lib/base/cn'
import { toast } from '@/lib/base/toast'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'
import {
  followerCountQuery,
  followQuery,
  followSeller,
  setMuted,
  unfollowSeller,
} from '@/lib/sellers/page/follow-queries'
import { useSellerViewer } from '@/lib/sellers/page/use-seller-viewer'

type FollowSellerButtonProps = {
  sellerId: string
  className?: string
  size?: 'sm' | 'md'
  /**
   * When false, the count is hidden and its query doesn't run either.
   */
  showCount?: boolean
}

export function FollowSellerButton({
  sellerId,
  className,
  size = 'md',
  showCount = true,
}: FollowSellerButtonProps) {
  // The button stays disabled until `isKnown`, because a click without a `peerId` goes to the
  // login page, which would be wrong for a member not yet recognized.
  const { peerId, isKnown } = useSellerViewer(sellerId)
  const navigate = useNavigate()
  const queryClient = useQueryClient()
  const query = followQuery(peerId, sellerId)
  const { data: follow, isLoading } = useQuery(query)
  // The default of 0 hides the count while it is loading or after it failed, since it is shown
  // only above 0.
  const { data: followers = 0 } = useQuery({ ...followerCountQuery(sellerId), enabled: showCount })

  // The viewer's ID is passed in with the click, where `peerId` has just been checked, so no
  // assertion is needed here.
  const toggle = useMutation({
    mutationFn: ({ viewerId, isOn }: { viewerId: string; isOn: boolean }) =>
      (isOn ? followSeller : unfollowSeller)(viewerId, sellerId),
    // `now` is the new follow record, or empty after unfollowing. It is what the mute button
    // needs, as that takes its `id` and `muted` from the cached record.
    onSuccess: (now) => {
      queryClient.setQueryData(query.queryKey, now)
      // The mutation doesn't return the new total, so the count is marked stale and fetched again
      // if in use.
      void queryClient.invalidateQueries(followerCountQuery(sellerId))
      toast.success(now ? "Following — you'll get updates." : 'Unfollowed')
      // Sent for a new follow, not for an unfollow, and not awaited, so the button doesn't wait
      // for it.
      if (now) void trackSignal({ type: 'follow_seller', targetId: sellerId })
    },
  })
  const mute = useMutation({
    // `id` is that of the follow record, not of the seller.
    mutationFn: ({ id, isOn }: { id: string; isOn: boolean }) => setMuted(id, isOn),
    onSuccess: (now) => {
      queryClient.setQueryData(query.queryKey, now)
      toast.success(now.muted ? 'Notifications muted' : 'Notifications unmuted')
    },
  })

  // A click sends the opposite of the current state: with no follow record, `isOn` is true and the
  // seller gets followed. The login link carries the seller's page as `redirect`, so the visitor
  // can come back to it.
  return (
    <div className={cn('flex items-center gap-2', className)}>
      <Button
        variant={follow ? 'ghost' : 'main'}
        size={size}
        className="max-sm:flex-1 sm:min-w-44"
        disabled={!isKnown || isLoading}
        busy={toggle.isPending}
        onClick={() =>
          peerId
            ? toggle.mutate({ viewerId: peerId, isOn: !follow })
            : navigate({ to: '/login', search: { redirect: `/seller/${sellerId}` } })
        }
      >
        {follow ? <UserCheckIcon aria-hidden /> : <UserPlusIcon aria-hidden />}
        {follow ? 'Following' : 'Follow'}
      </Button>
      {follow && (
        <IconButton
          variant="plain"
          label={follow.muted ? 'Unmute notifications' : 'Mute notifications'}
          title={follow.muted ? 'Notifications muted — click to unmute' : 'Mute notifications'}
          busy={mute.isPending}
          onClick={() => mute.mutate({ id: follow.id, isOn: !follow.muted })}
        >
          {follow.muted ? <BellOffIcon /> : <BellIcon />}
        </IconButton>
      )}
      {showCount && followers > 0 && (
        <span
          title="Followers"
          className="flex items-center gap-1.5 px-1.5 font-semibold text-ink-soft text-md tabular-nums"
        >
          <UsersIcon aria-label="Followers" className="size-4" />
          {followers}
        </span>
      )}
    </div>
  )
}
