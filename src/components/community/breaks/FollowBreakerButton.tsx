/*
 * Renders a follow toggle for one breaker, whose state comes from a mark in 'breaker_follows'
 * under the breaker's id. A click by a signed-in user flips the mark, and the callback given to
 * useMark refetches the breaker's totals. A click by a guest only shows a toast.
 */
import { useQueryClient } from '@tanstack/react-query'
import { HeartIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { refetchAfterWrite } from '@/lib/backend/refetch-after-write'
import { useMark } from '@/lib/backend/use-mark'
import { toast } from '@/lib/base/toast'
import { breakerTotalsQuery } from '@/lib/community/breaks/breaker-queries'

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
  const { isOn, change, toggle } = useMark('breaker_follows', breakerId, () =>
    refetchAfterWrite(queryClient, breakerTotalsQuery(breakerId).queryKey),
  )
  // Members get no button for themselves. The check follows the hooks, because React needs the
  // same hooks to run in the same order on each render.
  if (user?.id === breakerId) return null
  return (
    <Button
      variant={isOn ? 'plain' : 'main'}
      size={compact ? 'sm' : 'md'}
      busy={change.isPending}
      onClick={() => (user ? toggle(user.id) : toast.error('Sign in to follow breakers'))}
      className="sm:justify-self-start"
    >
      <HeartIcon aria-hidden className={isOn ? 'fill-gold text-gold' : undefined} />
      {isOn ? 'Following' : 'Follow'}
    </Button>
  )
}
