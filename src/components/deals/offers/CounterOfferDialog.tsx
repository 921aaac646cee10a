import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { PesoField } from '@/components/ui/peso-field'
import { useAddRow } from '@/lib/backend/use-add-row'
import { formatPrice } from '@/lib/base/format-price'
import { toast } from '@/lib/base/toast'
import { counterOffer, type Offer, readOfferAmount } from '@/lib/deals/offers/offer-steps'

type CounterOfferDialogProps = { offer: Offer; onSettled: () => unknown; onClose: () => void }

export function CounterOfferDialog({ offer, onSettled, onClose }: CounterOfferDialogProps) {
  const [text, setText] = useState('')
  const counter = useAddRow({
    mutationFn: (amount: number, { id }) => counterOffer(id, offer, amount),
    onSuccess: onClose,
    onSettled,
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    const amount = readOfferAmount(text)
    if (amount) counter.mutate(amount)
    else toast.error('Enter a valid amount')
  }

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title="Counter-offer">
        <form className="contents" noValidate onSubmit={submit}>
          <DialogBody>
            <PesoField
              label={`Counter-offer amount (PHP). Original: ${formatPrice(offer.amount)}`}
              autoFocus
              placeholder="0"
              value={text}
              onChange={(event) => setText(event.target.value)}
            />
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
