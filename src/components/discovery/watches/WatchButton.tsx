/*
 * Shows whether the current user watches one print of a card, and opens the dialog to edit its
 * alerts. The watch list and the alert counts come from two queries per user, and the button looks
 * up its own print in both with the same variant key. A click first passes the sign-in gate; only
 * then is the dialog mounted, with the watch that was found or none.
 */
import { useQuery } from '@tanstack/react-query'
import { BellIcon, BellRingIcon } from 'lucide-react'
import { type MouseEvent, useState } from 'react'
import { Button, type ButtonProps } from '@/components/ui/button'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { cn } from '@/lib/base/cn'
import { variantKey } from '@/lib/discovery/price-alerts/alert-rule'
import { alertCountsQuery, type WatchedVariant, watchListQuery } from '@/lib/discovery/watches/watch-queries'

/**
 * The dynamic import allows the dialog's code to be split from the button's, which may appear many
 * times on a page without any dialog being opened.
 */
const WatchAlertsModal = lazyOverlay(() => import('./WatchAlertsModal'), 'WatchAlertsModal')

type WatchButtonProps = WatchedVariant &
  Pick<ButtonProps, 'size' | 'variant'> & { cardName?: string; fullWidth?: boolean; iconOnly?: boolean }

/** Watches one print of a card. All buttons of a page share the same two queries. */
export function WatchButton({
  cardName,
  size = 'sm',
  variant,
  fullWidth,
  iconOnly,
  ...print
}: WatchButtonProps) {
  const { user } = useAuth()
  const requireUser = useSignInGate('/portfolio')
  const [isOpen, setIsOpen] = useState(false)
  const { data: list } = useQuery(watchListQuery(user?.id))
  const { data: alerts } = useQuery(alertCountsQuery(user?.id))

  // The codes are brought to upper case before the key is built, so op09-093 and OP09-093 lead to
  // the same watch. The dialog receives these forms too.
  const cardCode = print.cardCode.toUpperCase()
  const raritySection = print.raritySection.toUpperCase()
  const key = variantKey(cardCode, raritySection, print.variantIndex)
  // Entries without a rarity section are skipped, since they name no single print. A missing
  // variant index counts as 1, so such an entry matches the print with index 1. While the list is
  // loading, there is no match and the button looks unwatched.
  const watch = list?.watches.find(
    (entry) =>
      entry.raritySection &&
      variantKey(entry.cardCode, entry.raritySection.toUpperCase(), entry.variantIndex ?? 1) === key,
  )

  function open(event: MouseEvent) {
    // Keeps a link around the button from being followed. Stopping the propagation alone wouldn't
    // prevent that.
    event.preventDefault()
    if (requireUser()) setIsOpen(true)
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: it only stops clicks on the button and in the dialog from reaching a tile around them
    <span className="contents" onClick={(event) => event.stopPropagation()}>
      <Button
        size={size}
        variant={variant ?? (watch ? 'plain' : 'ghost')}
        className={cn(fullWidth && 'w-full')}
        title={watch ? 'Edit alerts' : 'Add to Watchlist'}
        aria-haspopup="dialog"
        onClick={open}
      >
        {watch ? <BellRingIcon aria-hidden className="text-gold" /> : <BellIcon aria-hidden />}
        {/* The accessible name contains the visible text, which voice control needs. */}
        {watch && <span className="sr-only">Edit alerts: </span>}
        <span className={cn(iconOnly && 'sr-only')}>
          {watch ? describeAlerts(alerts?.counts[key]) : 'Watch'}
        </span>
      </Button>
      {isOpen && (
        <WatchAlertsModal
          open
          onOpenChange={setIsOpen}
          cardCode={cardCode}
          raritySection={raritySection}
          variantIndex={print.variantIndex}
          cardName={cardName || cardCode}
          existingWatchId={watch?.id ?? null}
          isWatched={watch !== undefined}
        />
      )}
    </span>
  )
}

/**
 * The default covers counts that aren't loaded and prints without an entry. The results are
 * Watching for 0, 1 Alert for 1 and 3 Alerts for 3.
 */
function describeAlerts(count = 0) {
  if (count === 0) return 'Watching'
  return count === 1 ? '1 Alert' : `${count} Alerts`
}
