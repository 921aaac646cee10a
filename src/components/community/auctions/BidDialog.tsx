import { GavelIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { FormFields } from '@/components/ui/form-fields'
import { PesoField } from '@/components/ui/peso-field'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { formatPrice } from '@/lib/base/format-price'
import { type NewBid, placeBid } from '@/lib/community/auctions/auction-queries'
import { minimumBid, validateBid } from '@/lib/community/auctions/auction-state'
import { VerificationNotice } from './VerificationNotice'

type BidDialogProps = {
  open: boolean
  onOpenChange: (open: boolean) => void
  auctionId: string
  startingBid: number
  currentBid: number | null
  buyNow: number | null
  onPlaced?: () => void
}

export function BidDialog({
  open,
  onOpenChange,
  auctionId,
  startingBid,
  currentBid,
  buyNow,
  onPlaced,
}: BidDialogProps) {
  const { profile } = useAuth()
  const passGate = useSignInGate('/auctions')
  const minimum = minimumBid(startingBid, currentBid)
  const [typed, setTyped] = useState('')
  const [wasOpen, setWasOpen] = useState(false)
  // The amount is only raised on opening: later, a poll must not change what the user is about to bid.
  if (open !== wasOpen) {
    setWasOpen(open)
    if (open && !(Number(typed) >= minimum)) setTyped(String(minimum))
  }
  const bid = useSaveRow({
    mutationFn: (wanted: NewBid, row) =>
      placeBid(row, wanted, () => {
        const fault = wanted.is_buy_now ? null : validateBid(wanted.amount, startingBid, currentBid)
        if (fault) throw new Error(fault)
      }),
    success: (_, { is_buy_now }) => (is_buy_now ? 'Purchased via Buy It Now' : 'Bid placed'),
    onSuccess: () => {
      onOpenChange(false)
      onPlaced?.()
    },
  })

  function send(amount: number, isBuyNow: boolean) {
    const bidderId = passGate()
    if (!bidderId) return
    bid.mutate({ auction_id: auctionId, bidder_id: bidderId, amount, is_buy_now: isBuyNow })
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    send(Number(typed), false)
  }

  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title={
          <span className="flex items-center gap-2">
            <GavelIcon aria-hidden className="size-5 text-gold" />
            Place a bid
          </span>
        }
        description={
          <>
            Current: {currentBid === null ? 'no bids yet' : formatPrice(currentBid)} · Minimum next:{' '}
            <b className="text-gold-light">{formatPrice(minimum)}</b>
          </>
        }
      >
        {profile?.verified === false ? (
          <DialogBody>
            <VerificationNotice title="Verification required">
              Verification required to participate in auctions. Get verified to bid or use Buy Out.
            </VerificationNotice>
          </DialogBody>
        ) : (
          <form noValidate onSubmit={submit} className="contents">
            <DialogBody>
              <FormFields isSending={bid.isPending}>
                <PesoField
                  label="Your bid"
                  hint="If you win, you pay this amount."
                  value={typed}
                  onChange={(event) => setTyped(event.target.value)}
                />
              </FormFields>
            </DialogBody>
            <DialogFooter className="flex-col *:flex-none">
              <Button type="submit" variant="main" busy={bid.isPending}>
                Place bid
              </Button>
              {buyNow !== null && (
                <Button variant="ghost" busy={bid.isPending} onClick={() => send(buyNow, true)}>
                  Buy It Now {formatPrice(buyNow)}
                </Button>
              )}
            </DialogFooter>
          </form>
        )}
      </DialogContent>
    </Dialog>
  )
}
