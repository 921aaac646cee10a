import { useQuery } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { CircleCheckIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { PesoField } from '@/components/ui/peso-field'
import { Textarea } from '@/components/ui/textarea'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import { agreedPriceQuery } from '@/lib/deals/lifecycle/deal-queries'
import {
  type ListingForSale,
  readFinalPrice,
  recordSale,
  type SaleTerms,
} from '@/lib/deals/sales/record-sale'
import { MAX_SALE_NOTE, TRANSACTION_TYPES } from '@/lib/deals/sales/sale-facts'
import { useRefreshSales } from '@/lib/deals/sales/use-answer-sale'
import type { Buyer } from '@/lib/deals/sales/use-buyer-search'
import { BuyerSearch, ChosenBuyer } from './BuyerSearch'

type MarkSoldDialogProps = { listing: ListingForSale; open: boolean; onOpenChange: (open: boolean) => void }

/**
 * Records to whom and for how much a listing was sold. The sale only counts once the buyer has confirmed it.
 */
export function MarkSoldDialog({ listing, open, onOpenChange }: MarkSoldDialogProps) {
  const [typedPrice, setTypedPrice] = useState<string>()
  const isShippedOnly = listing.shipping_available && !listing.meetup_available
  const [transactionType, setTransactionType] = useState(isShippedOnly ? 'shipped' : 'meetup')
  const [buyer, setBuyer] = useState<Buyer | null>(null)
  const [notes, setNotes] = useState('')
  const { data: agreedPrice } = useQuery(agreedPriceQuery(listing.id, buyer?.id))
  // After an accepted offer, the asking price isn't what was paid.
  const priceText = typedPrice ?? String(agreedPrice ?? listing.price)
  const refresh = useRefreshSales()
  const navigate = useNavigate()
  const pageSignal = usePageSignal()
  const sell = useSaveRow({
    mutationFn: (terms: SaleTerms, row) => recordSale(row, listing, terms),
    success: 'Marked as sold — waiting for buyer confirmation',
    isFinal: true,
    onMutate: pageSignal,
    onSuccess: async (earlierSale, _terms, signal) => {
      dismiss()
      // If an earlier attempt has already recorded the sale, shows that one, since its buyer and price may
      // differ from the form's.
      if (earlierSale && !signal.aborted)
        await navigate({ to: '/sale-confirmation/$id', params: { id: earlierSale } })
      return refresh()
    },
    onError: (error) => toast.error(error.message || 'Failed to mark as sold'),
  })

  /**
   * Clears the notes, too, since they are about the buyer. A typed price and the type are about the item, and
   * stay.
   */
  function forgetBuyer() {
    setBuyer(null)
    setNotes('')
  }

  function dismiss() {
    forgetBuyer()
    onOpenChange(false)
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    const price = readFinalPrice(priceText)
    if (price === null) toast.error('Enter a valid final sold price')
    else if (buyer) sell.mutate({ buyerId: buyer.id, price, transactionType, notes })
  }

  return (
    <Dialog open={open} onOpenChange={dismiss}>
      <DialogContent
        title={
          <span className="flex items-center gap-2">
            <CircleCheckIcon aria-hidden className="size-5 text-gold" />
            Mark as Sold
          </span>
        }
        description="Buyer will be asked to confirm before this becomes a Verified Sale."
      >
        <form className="contents" noValidate onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={sell.isPending}>
              <PesoField
                label="Final sold price (PHP)"
                value={priceText}
                onChange={(event) => setTypedPrice(event.target.value)}
              />
              {buyer ? (
                <ChosenBuyer buyer={buyer} onChange={forgetBuyer} />
              ) : (
                <BuyerSearch sellerId={listing.seller_id} onChoose={setBuyer} />
              )}
              <ChoiceField
                label="Transaction type"
                choices={TRANSACTION_TYPES}
                value={transactionType}
                onChange={setTransactionType}
              />
              <Field label="Notes (optional)">
                <Textarea
                  rows={2}
                  maxLength={MAX_SALE_NOTE}
                  value={notes}
                  onChange={(event) => setNotes(event.target.value)}
                />
              </Field>
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <Button disabled={sell.isPending} onClick={() => onOpenChange(false)}>
              Cancel
            </Button>
            <Button type="submit" variant="main" disabled={!buyer} busy={sell.isPending}>
              Confirm sale
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
