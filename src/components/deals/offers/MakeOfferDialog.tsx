import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { HandshakeIcon } from 'lucide-react'
import { type FormEvent, useEffect, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { PesoField } from '@/components/ui/peso-field'
import { Textarea } from '@/components/ui/textarea'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { formatPrice } from '@/lib/base/format-price'
import { toast } from '@/lib/base/toast'
import { MAX_OFFER_NOTE, makeOffer, readOfferAmount } from '@/lib/deals/offers/offer-steps'

type MakeOfferDialogProps = {
  listing: { id: string; seller_id: string; title: string; price: number }
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Sends a buyer's offer and opens the chat, where it is answered. */
export function MakeOfferDialog({ listing, open, onOpenChange }: MakeOfferDialogProps) {
  const [amountText, setAmountText] = useState('')
  const [note, setNote] = useState('')
  const queryClient = useQueryClient()
  // The page may have been open for hours, so its price may be outdated.
  useEffect(() => {
    if (open) void queryClient.invalidateQueries({ queryKey: ['listing', listing.id] })
  }, [open, queryClient, listing.id])
  const navigate = useNavigate()
  const pageSignal = usePageSignal()
  const passGate = useSignInGate(`/listing/${listing.id}`)
  const offer = useMutation({
    mutationFn: (amount: number) => makeOffer(listing.id, amount, note),
    onMutate: pageSignal,
    onSuccess: async (_data, _amount, signal) => {
      toast.success('Offer sent')
      onOpenChange(false)
      setAmountText('')
      setNote('')
      if (signal.aborted) return
      await navigate({
        to: '/messages/$peerId',
        params: { peerId: listing.seller_id },
        search: { listing: listing.id },
      })
    },
    onError: (error) => toast.error(error.message || 'Failed to send offer'),
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    if (!passGate()) return
    const amount = readOfferAmount(amountText)
    if (amount) offer.mutate(amount)
    else toast.error('Enter a valid offer amount')
  }

  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title="Make an offer"
        description={
          <span className="flex gap-1">
            <span className="truncate">{listing.title}</span>
            <span className="shrink-0">— listed at {formatPrice(listing.price)}</span>
          </span>
        }
      >
        <form className="contents" noValidate onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={offer.isPending}>
              <PesoField
                label="Your offer (PHP)"
                autoFocus
                placeholder="0"
                value={amountText}
                onChange={(event) => setAmountText(event.target.value)}
              />
              <Field label="Message (optional)">
                <Textarea
                  maxLength={MAX_OFFER_NOTE}
                  placeholder="Hi! Would you accept this price?"
                  value={note}
                  onChange={(event) => setNote(event.target.value)}
                />
              </Field>
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <Button type="submit" variant="main" busy={offer.isPending}>
              <HandshakeIcon aria-hidden />
              Send Offer
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
