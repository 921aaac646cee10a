/*
 * Lets a sale be confirmed after an auction: it shows the winner and final price, collects the
 * type of transaction and some notes, and sends them to the buyer for verification. The parent
 * controls whether the dialog is open. Pressing the button passes the form's values to the
 * mutation, and a success closes the dialog and then notifies the parent.
 */
import { ShieldCheckIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Panel } from '@/components/ui/panel'
import { Textarea } from '@/components/ui/textarea'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { formatPrice } from '@/lib/base/format-price'
import { type AuctionRecord, sendAuctionSale } from '@/lib/community/auctions/auction-queries'
import { finalPrice, handleOf } from '@/lib/community/auctions/auction-state'
import { useFormValues } from '@/lib/community/use-form-values'

/**
 * The `value` is what gets sent as `transactionType`; the form's initial 'shipped' has to stay
 * among these values.
 */
const TRANSACTION_TYPES = [
  { value: 'shipped', label: 'Shipped' },
  { value: 'meetup', label: 'Meetup' },
  { value: 'other', label: 'Other' },
]

type AuctionConfirmSaleDialogProps = {
  open: boolean
  onOpenChange: (open: boolean) => void
  auction: AuctionRecord
  /**
   * Called only after a successful send, not when the dialog is dismissed.
   */
  onConfirmed?: () => void
}

export function AuctionConfirmSaleDialog({
  open,
  onOpenChange,
  auction,
  onConfirmed,
}: AuctionConfirmSaleDialogProps) {
  // The form is kept outside the dialog's content, so closing the dialog doesn't in itself discard
  // what was typed while the parent keeps this component mounted.
  const form = useFormValues({ transactionType: 'shipped', notes: '' })
  const sale = useSaveRow({
    // The type of `terms` is derived from the form, so a field added to the initial values reaches
    // `sendAuctionSale` without a second declaration.
    mutationFn: (terms: typeof form.values, row) => sendAuctionSale(row, auction, terms),
    success: 'Sent to buyer for confirmation',
    isFinal: true,
    // A failed send doesn't get here, so the dialog stays open and can be submitted again.
    onSuccess: () => {
      onOpenChange(false)
      onConfirmed?.()
    },
  })
  // The send button is disabled without a winner, since there would be nobody to receive the
  // request. While a send is pending, the button and the fields are both told so.
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title="Confirm Auction Sale"
        description="This sends a verification request to the winning bidder."
      >
        <DialogBody>
          <Panel asChild>
            <DefinitionList>
              <Definition term="Winning bidder">@{handleOf(auction.winner, '—')}</Definition>
              <Definition term="Final bid">{formatPrice(finalPrice(auction))}</Definition>
            </DefinitionList>
          </Panel>
          <FormFields isSending={sale.isPending}>
            <ChoiceField
              label="Transaction type"
              choices={TRANSACTION_TYPES}
              {...form.choice('transactionType')}
            />
            <Field label="Notes (optional)">
              <Textarea
                rows={2}
                maxLength={300}
                placeholder="Any details about the deal…"
                {...form.text('notes')}
              />
            </Field>
          </FormFields>
        </DialogBody>
        <DialogFooter>
          <Button
            variant="main"
            disabled={!auction.winner}
            busy={sale.isPending}
            onClick={() => sale.mutate(form.values)}
          >
            <ShieldCheckIcon aria-hidden />
            Send to buyer for confirmation
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
