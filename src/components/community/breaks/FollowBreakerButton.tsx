import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { HeartIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { readAfterWrite } from '@/lib/backend/read-after-write'
import { toast } from '@/lib/base/toast'
import { breakerFollowQuery, setBreakerFollow } from '@/lib/community/breaks/breaker-queries'

/** Follows a breaker. Followers get a notification when the breaker goes live. */
export function FollowBreakerButton({
  breakerId,
  compact = false,
}: {
  breakerId: string
  compact?: boolean
}) {
  const { user } = useAuth()
  const queryClient = useQueryClient()
  const { data: isFollowing = false } = useQuery(breakerFollowQuery(breakerId, user?.id))
  const toggle = useMutation({
    mutationFn: ({ userId, isOn }: { userId: string; isOn: boolean }) =>
      setBreakerFollow({ breaker_id: breakerId, user_id: userId }, isOn),
    onSuccess: () =>
      Promise.all(
        ['breaker-follow', 'breaker-totals'].map((name) => readAfterWrite(queryClient, [name, breakerId])),
      ),
  })
  if (user?.id === breakerId) return null
  return (
    <Button
      variant={isFollowing ? 'plain' : 'main'}
      size={compact ? 'sm' : 'md'}
      busy={toggle.isPending}
      onClick={() =>
        user
          ? toggle.mutate({ userId: user.id, isOn: !isFollowing })
          : toast.error('Sign in to follow breakers')
      }
      className="sm:justify-self-start"
    >
      <HeartIcon aria-hidden className={isFollowing ? 'fill-gold text-gold' : undefined} />
      {isFollowing ? 'Following' : 'Follow'}
    </Button>
  )
}
