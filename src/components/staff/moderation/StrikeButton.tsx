import { GavelIcon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { useStrike } from '@/lib/staff/moderation/strike-queries'

type StrikeButtonProps = {
  sellerId: string
  listingId?: string
  /** Text of the toast. Without it, the toast says how many strikes the seller has. */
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
