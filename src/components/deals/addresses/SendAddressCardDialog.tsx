/*
 * Lets the user pick one of their saved addresses, see it as a chat card and confirm it. Addresses
 * are loaded by a query, and the selection is worked out from that list on each render. Confirming
 * converts the selected address to a card and passes it to the caller, which does the sending and
 * closes the dialog. With no addresses, a link leads to the address book instead.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { MapPinIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { EmptyState } from '@/components/ui/empty-state'
import { Field } from '@/components/ui/field'
import { QueryError } from '@/components/ui/query-error'
import { RadioCards } from '@/components/ui/radio-cards'
import { Spinner } from '@/components/ui/spinner'
import { type AddressCard, toAddressCard } from '@/lib/deals/addresses/address-card'
import type { Address } from '@/lib/deals/addresses/address-form'
import { addressesQuery } from '@/lib/deals/addresses/address-queries'
import { AddressCardMessage } from './AddressCardMessage'
import { DefaultBadge } from './DefaultBadge'

type SendAddressCardDialogProps = {
  userId: string
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * True while the caller's request runs. It disables Cancel and marks Send as busy.
   */
  isSending: boolean
  /**
   * Gets the converted card, not the saved address. The dialog doesn't close itself after this
   * call.
   */
  onConfirm: (card: AddressCard) => void
}

export function SendAddressCardDialog({
  userId,
  open,
  onOpenChange,
  isSending,
  onConfirm,
}: SendAddressCardDialogProps) {
  // `enabled` holds the request back until the dialog is open, so a conversation where nobody
  // opens it doesn't load addresses.
  const { data: addresses, isError, refetch } = useQuery({ ...addressesQuery(userId), enabled: open })
  // Stores the id, not the address, so a refetch shows the current details. With addresses A and
  // B, null selects A, and picking B selects B. If B is then missing from a newer list, the
  // selection falls back to A.
  const [pickedId, setPickedId] = useState<string | null>(null)
  // The list begins with the default address.
  const selected = addresses?.find(({ id }) => id === pickedId) ?? addresses?.[0]
  // The body has three cases. Without data it shows an error or the spinner, with an empty list
  // the hint, and otherwise the choices and the preview. Data comes first, so a failed refetch
  // doesn't take away addresses that are already loaded. Send needs a selection, so it is disabled
  // in the first two cases.
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title="Send address card"
        description="Only this conversation will see the address you send."
      >
        <DialogBody>
          {!addresses &&
            (isError ? <QueryError compact onRetry={refetch} /> : <Spinner label="Loading addresses…" />)}
          {addresses?.length === 0 && <NoAddresses />}
          {addresses && selected && (
            <>
              <Field label="Choose address">
                <RadioCards
                  className="grid-cols-1"
                  options={addresses.map(toOption)}
                  value={selected.id}
                  onValueChange={setPickedId}
                />
              </Field>
              <div className="*:w-full">
                <h3 className="mb-1.5 font-sans text-sm">Preview</h3>
                <AddressCardMessage card={selected} mine />
              </div>
            </>
          )}
        </DialogBody>
        <DialogFooter>
          <Button disabled={isSending} onClick={() => onOpenChange(false)}>
            Cancel
          </Button>
          <Button
            variant="main"
            disabled={!selected}
            busy={isSending}
            onClick={() => selected && onConfirm(toAddressCard(selected))}
          >
            Send
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Builds one radio option. `value` must be the address id, because the picker returns it to
 * `setPickedId` and it is compared with `selected.id`. The street line is cut to one row here,
 * while the preview shows the address in full.
 */
function toOption({ id, label, is_default, full_name, contact_number, address_line }: Address) {
  return {
    value: id,
    label: (
      <span className="flex flex-wrap items-center gap-x-2">
        {label}
        {is_default && <DefaultBadge />}
      </span>
    ),
    description: (
      <>
        {full_name} · {contact_number}
        <span className="block truncate">{address_line}</span>
      </>
    ),
  }
}

/**
 * The `tab` search parameter takes the user to the addresses part of the profile, since this
 * dialog can't add one.
 */
function NoAddresses() {
  return (
    <EmptyState
      icon={MapPinIcon}
      title="No saved addresses yet."
      action={
        <Link to="/profile" search={{ tab: 'addresses' }} className="link">
          Go to Address Book
        </Link>
      }
    >
      Add one in your profile to send it quickly here.
    </EmptyState>
  )
}
