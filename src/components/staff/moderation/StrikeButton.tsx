import { GavelIcon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { useStrike } from '@/lib/staff/moderation/strike-queries'

type StrikeButtonProps = {
  sellerId: string
  listingId?: string
  /** Otherwise the toast counts the seller's strikes. */
  success?: string
  tone?: 'danger'
  children: string
}

export function StrikeButton({ sellerId, listingId, success, tone, children }: StrikeButtonProps) {
  const { strike, isPending } = useStrike(sellerId, listingId, success)
  return (
    <ActionButton icon={GavelIcon} tone={tone} busy={isPending} onClick={strike}>
      {children}
    </ActionButton>
  )
}
