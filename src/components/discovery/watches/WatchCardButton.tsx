import { BellIcon, BellOffIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useCardWatch, type WatchedCard } from '@/lib/discovery/watches/use-card-watch'

type WatchCardButtonProps = {
  /**
   * `false` until the page knows which card it shows. Before that, the watch could be saved for the wrong
   * card.
   */
  card: WatchedCard | false
  className?: string
  size?: 'sm' | 'md'
}

export function WatchCardButton({ card, className, size = 'md' }: WatchCardButtonProps) {
  const passGate = useSignInGate()
  const { isOn, change, toggle, canWatch } = useCardWatch(card || {})
  return (
    <Button
      variant={isOn ? 'plain' : 'ghost'}
      size={size}
      className={className}
      disabled={!canWatch}
      busy={change.isPending}
      onClick={() => toggle(passGate())}
    >
      {isOn ? <BellOffIcon aria-hidden /> : <BellIcon aria-hidden />}
      {isOn ? 'Watching' : 'Watch Card'}
    </Button>
  )
}
