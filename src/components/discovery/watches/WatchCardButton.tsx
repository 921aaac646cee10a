import { BellIcon, BellOffIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useCardWatch, type WatchedCard } from '@/lib/discovery/watches/use-card-watch'

type WatchCardButtonProps = {
  /** `false` until the page knows which card it shows, since the watch could be saved for another one. */
  card: WatchedCard | false
  className?: string
  size?: 'sm' | 'md'
}

export function WatchCardButton({ card, className, size = 'md' }: WatchCardButtonProps) {
  const requireUser = useSignInGate()
  const { isWatching, canWatch, toggle } = useCardWatch(card || {})

  function press() {
    const userId = requireUser()
    if (userId) toggle.mutate({ userId, isOn: !isWatching })
  }

  return (
    <Button
      variant={isWatching ? 'plain' : 'ghost'}
      size={size}
      className={className}
      disabled={!canWatch}
      busy={toggle.isPending}
      onClick={press}
    >
      {isWatching ? <BellOffIcon aria-hidden /> : <BellIcon aria-hidden />}
      {isWatching ? 'Watching' : 'Watch Card'}
    </Button>
  )
}
