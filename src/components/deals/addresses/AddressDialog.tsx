/*
 * Edits one address in a form, either a new one or an existing one. The dialog keeps only the
 * fields that were changed and lays them over the starting values to get the form on screen.
 * `AddressFields` holds no state: it shows the merged form and reports each change upwards. On
 * submit the merged form is checked and saved, the list is refreshed, and then the dialog closes.
 */
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import {
  type AddressForm,
  isAddressComplete,
  LABEL_PRESETS,
  MAX_LENGTHS,
} from '@/lib/deals/addresses/address-form'
import { addAddress, editAddress, useRefreshAddresses } from '@/lib/deals/addresses/address-queries'

type AddressDialogProps = {
  userId: string
  /**
   * Values to begin with. They aren't modified, so the edits can be told apart from them.
   */
  start: AddressForm
  /** The id of the address to edit. Omitted for a new one. */
  addressId?: string
  /**
   * Runs on Cancel, on dismissal and after a successful save. It has to unmount the dialog, which
   * is rendered as permanently open.
   */
  onClose: () => void
}

export function AddressDialog({ userId, start, addressId, onClose }: AddressDialogProps) {
  // Holds changed fields only. If `start` has the label "Home" and the user types "Pasig" as the
  // city, this is `{ city: 'Pasig' }`, while `form` has both. `editAddress` gets this object as
  // well as the full form.
  const [edited, setEdited] = useState<Partial<AddressForm>>({})
  // The order matters: the later spread wins, so an edit replaces the starting value, even when
  // the user has cleared the field.
  const form = { ...start, ...edited }
  const refresh = useRefreshAddresses(userId)
  // `addressId` selects the request and the message together. `row` is needed only for adding,
  // since an edit already has an id.
  const save = useSaveRow({
    mutationFn: (filled: AddressForm, row) =>
      addressId ? editAddress(addressId, filled, edited) : addAddress(row, userId, filled),
    success: addressId ? 'Address updated' : 'Address added',
    // The form stays busy until the list is refetched, since the next form starts from the list.
    onSuccess: refresh,
    // The dialog stays open after a failure with the edits intact, so the user can submit again.
    onError: (error) => toast.error(error.message || 'Failed to save address'),
  })

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page. Its own
    // validation is off through `noValidate`, so `isAddressComplete` decides.
    event.preventDefault()
    // If this form was closed in the meantime, `onClose` isn't called, so it can't close the next form.
    if (isAddressComplete(form)) save.mutate(form, { onSuccess: onClose })
    else toast.error('Name, contact number, and address are required.')
  }

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent
        title={addressId ? 'Edit address' : 'Add address'}
        description="Used only when you choose to send an address card in chat."
      >
        <form className="contents" noValidate onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={save.isPending}>
              <AddressFields
                form={form}
                onChange={(change) => setEdited((current) => ({ ...current, ...change }))}
              />
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <Button disabled={save.isPending} onClick={onClose}>
              Cancel
            </Button>
            <Button type="submit" variant="main" busy={save.isPending}>
              {addressId ? 'Save changes' : 'Add address'}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Each change is reported as a partial form, usually with one field, which the dialog merges into
 * its earlier edits.
 */
function AddressFields({
  form,
  onChange,
}: {
  form: AddressForm
  onChange: (change: Partial<AddressForm>) => void
}) {
  // Gives a text field its value, length limit and change handler from one name. The names come
  // from `MAX_LENGTHS`, so a further text field needs a limit there. The checkbox is wired
  // separately, as it reads `checked`.
  const bind = (name: keyof typeof MAX_LENGTHS) => ({
    value: form[name],
    maxLength: MAX_LENGTHS[name],
    // The event type asks only for `target.value`, so the same handler fits both `Input` and
    // `Textarea`.
    onChange: (event: { target: { value: string } }) => onChange({ [name]: event.target.value }),
  })
  // A label that is not among the presets selects the Custom chip, also while the user is typing
  // it. Choosing Custom clears the label, and choosing another preset writes its name into the
  // text field, where it can still be changed.
  const chosenPreset = LABEL_PRESETS.includes(form.label) ? form.label : 'Custom'
  return (
    <>
      <Field label="Label">
        <ChipRow wrap className="mb-1">
          {LABEL_PRESETS.map((preset) => (
            <Chip
              key={preset}
              selected={preset === chosenPreset}
              onClick={() => onChange({ label: preset === 'Custom' ? '' : preset })}
            >
              {preset}
            </Chip>
          ))}
        </ChipRow>
        <Input placeholder="e.g. Home" {...bind('label')} />
      </Field>
      <Field label="Full name" required>
        <Input autoComplete="name" {...bind('full_name')} />
      </Field>
      <Field label="Contact number" required>
        <Input type="tel" autoComplete="tel" {...bind('contact_number')} />
      </Field>
      <Field label="Address" required>
        <Textarea
          rows={2}
          autoComplete="street-address"
          placeholder="Street, building, unit"
          {...bind('address_line')}
        />
      </Field>
      <div className="grid grid-cols-2 gap-2.5">
        <Field label="City">
          <Input autoComplete="address-level2" {...bind('city')} />
        </Field>
        <Field label="Province">
          <Input autoComplete="address-level1" {...bind('province')} />
        </Field>
      </div>
      <Field label="Postal code">
        <Input inputMode="numeric" autoComplete="postal-code" {...bind('postal_code')} />
      </Field>
      <Checkbox
        label="Set as default address"
        checked={form.is_default}
        onChange={(event) => onChange({ is_default: event.target.checked })}
      />
    </>
  )
}
