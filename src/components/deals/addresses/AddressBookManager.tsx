/*
 * Lists a user's saved addresses and lets them add, edit, delete or pick a default. The query's
 * result is the only copy of the list: each change goes to the backend and is followed by a
 * refetch, with no local patching. Adding and editing share one dialog, whose starting values are
 * held in the manager's state. The rows' own actions share a mutation key, through which each row
 * learns that another one is changing.
 */
import { useIsMutating, useMutation, useQuery } from '@tanstack/react-query'
import { MapPinIcon, PlusIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { Panel } from '@/components/ui/panel'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { toast } from '@/lib/base/toast'
import { formatAddressLines } from '@/lib/deals/addresses/address-card'
import { type Address, type AddressForm, EMPTY_FORM, toAddressForm } from '@/lib/deals/addresses/address-form'
import {
  addressesQuery,
  deleteAddress,
  setDefaultAddress,
  useRefreshAddresses,
} from '@/lib/deals/addresses/address-queries'
import { AddressDialog } from './AddressDialog'
import { DefaultBadge } from './DefaultBadge'

/**
 * Shared by both actions of all rows. `useIsMutating` finds running mutations by this key, so an
 * action without it wouldn't disable the Edit buttons.
 */
const CHANGE_KEY = ['change-address']

export function AddressBookManager({ userId }: { userId: string }) {
  const { data: addresses, isPending, isError, refetch } = useQuery(addressesQuery(userId))
  // Null means that no dialog is open. An `addressId` makes the dialog edit that address, and
  // without one it adds a new address.
  const [opened, setOpened] = useState<{ start: AddressForm; addressId?: string } | null>(null)
  // The first address is preselected as the default: with none saved `is_default` starts as true,
  // with two saved as false. The spread makes a copy, so the shared `EMPTY_FORM` stays unchanged.
  const openNew = () => setOpened({ start: { ...EMPTY_FORM, is_default: !addresses?.length } })
  const openEdit = (address: Address) => setOpened({ start: toAddressForm(address), addressId: address.id })
  // The dialog is mounted only while `opened` is set, so each opening begins without edits left
  // over from the last one.
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <div className="flex items-start justify-between gap-3">
        <div>
          <h3>Shipping Addresses</h3>
          <p className="text-ink-soft text-sm">
            Private — only shared when you explicitly send an address card in chat.
          </p>
        </div>
        {/* Disabled while the list loads, since a new address would then be preselected as the default. */}
        <Button size="sm" variant="ghost" disabled={isPending} onClick={openNew}>
          <PlusIcon aria-hidden />
          Add
        </Button>
      </div>
      {isError && <QueryError onRetry={refetch} />}
      {isPending && <Placeholders count={1} className="h-44" label="Loading addresses…" />}
      {addresses?.length === 0 && (
        <EmptyState icon={MapPinIcon} title="No saved addresses yet.">
          Add one to send quickly in chat.
        </EmptyState>
      )}
      {addresses?.map((address) => (
        <SavedAddress key={address.id} address={address} onEdit={() => openEdit(address)} />
      ))}
      {opened && <AddressDialog userId={userId} {...opened} onClose={() => setOpened(null)} />}
    </div>
  )
}

/**
 * Each row has its own two mutations, so only the pressed button shows as busy, while Edit is
 * disabled in each row during any such change. Deleting asks for confirmation first, and a refusal
 * stops before `mutate`.
 */
function SavedAddress({ address, onEdit }: { address: Address; onEdit: () => void }) {
  const { id, label, is_default, full_name, contact_number } = address
  const setDefault = useAddressAction(address, setDefaultAddress, 'Default address updated')
  const remove = useAddressAction(address, deleteAddress, 'Address deleted')
  // While another address is becoming the default, this one's form would still show it as the default.
  const isChanging = useIsMutating({ mutationKey: CHANGE_KEY }) > 0
  return (
    <Panel asChild>
      <article aria-label={label}>
        <p className="flex flex-wrap items-center gap-x-2 font-semibold">
          <span className="wrap-anywhere">{label}</span>
          {is_default && <DefaultBadge />}
        </p>
        <p className="mt-1 text-md">{full_name}</p>
        <p className="text-ink-soft text-md">{contact_number}</p>
        <p className="whitespace-pre-line text-ink-soft text-md">{formatAddressLines(address)}</p>
        <div className="mt-3 flex flex-wrap gap-2">
          {!is_default && (
            <Button size="sm" busy={setDefault.isPending} onClick={() => setDefault.mutate(id)}>
              Set default
            </Button>
          )}
          <Button size="sm" disabled={isChanging} onClick={onEdit}>
            Edit
          </Button>
          <Button
            size="sm"
            variant="quiet"
            busy={remove.isPending}
            onClick={() => window.confirm(`Delete "${label}" address?`) && remove.mutate(id)}
          >
            Delete
          </Button>
        </div>
      </article>
    </Panel>
  )
}

/**
 * Wraps an action on an address id with the shared key, a success message and a refresh of the
 * list that belongs to the address's owner.
 */
function useAddressAction(address: Address, action: (id: string) => Promise<void>, doneText: string) {
  const refresh = useRefreshAddresses(address.user_id)
  return useMutation({
    mutationKey: CHANGE_KEY,
    mutationFn: action,
    onSuccess: () => {
      toast.success(doneText)
      // Returning the promise keeps the mutation pending until the refresh is done. Otherwise Edit
      // would be enabled again while the rows still show the old default.
      return refresh()
    },
  })
}
