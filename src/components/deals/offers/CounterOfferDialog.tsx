import { useMutation } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { FormFields } from '@/components/ui/form-fields'
import { PesoField } from '@/components/ui/peso-field'
import { formatPrice } from '@/lib/base/format-price'
import { toast } from '@/lib/base/toast'
import { counterOffer, type Offer, readOfferAmount } from '@/lib/deals/offers/offer-steps'

type CounterOfferDialogProps = { offer: Offer; onSettled: () => unknown; onClose: () => void }

export function CounterOfferDialog({ offer, onSettled, onClose }: CounterOfferDialogProps) {
  const [text, setText] = useState('')
  const counter = useMutation({
    mutationFn: (amount: number) => counterOffer(offer, amount),
    onSettled,
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    const amount = readOfferAmount(text)
    // Closes once the chat shows the counter-offer. Until then, the "Counter" button still belongs to the old
    // offer, which can't be countered again.
    if (amount) counter.mutate(amount, { onSuccess: onClose })
    else toast.error('Enter a valid amount')
  }

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent
        title="Counter-offer"
        description={<span className="block truncate">{offer.listing_title}</span>}
      >
        <form className="contents" noValidate onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={counter.isPending}>
              <PesoField
                label={`Counter-offer amount (PHP). Original: ${formatPrice(offer.amount)}`}
                autoFocus
                placeholder="0"
                value={text}
                onChange={(event) => setText(event.target.value)}
              />
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <Button onClick={onClose}>Cancel</Button>
            <Button type="submit" variant="main" busy={counter.isPending}>
              Send counter
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
