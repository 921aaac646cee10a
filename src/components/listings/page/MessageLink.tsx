import { Link } from '@tanstack/react-router'
import { MessageCircleIcon } from 'lucide-react'
import { type MouseEvent, useRef } from 'react'
import { Button } from '@/components/ui/button'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { toast } from '@/lib/base/toast'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { useIsReservedForMe } from '@/lib/listings/page/use-is-reserved-for-me'

/**
 * Opens the chat with the seller. If the listing is reserved for somebody else, the first tap only shows a
 * warning.
 */
export function MessageLink({ listing }: { listing: ListingRecord }) {
  const { id, seller_id, status } = listing
  const isHolder = useIsReservedForMe(listing)
  const passGate = useSignInGate(`/listing/${id}`)
  const hasWarned = useRef(false)

  function check(event: MouseEvent) {
    if (!passGate()) return event.preventDefault()
    if (status !== 'reserved' || isHolder || hasWarned.current) return
    event.preventDefault()
    hasWarned.current = true
    toast.warning(
      'This item is currently reserved. The seller may already have a pending buyer. Tap Message again to continue.',
    )
  }

  return (
    <Button asChild>
      <Link to="/messages/$peerId" params={{ peerId: seller_id }} search={{ listing: id }} onClick={check}>
        <MessageCircleIcon aria-hidden />
        Message
      </Link>
    </Button>
  )
}
