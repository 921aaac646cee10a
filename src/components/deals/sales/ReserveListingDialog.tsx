import { useMutation } from '@tanstack/react-query'
import { ClockIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Switch } from '@/components/ui/switch'
import { Textarea } from '@/components/ui/textarea'
import { toast } from '@/lib/base/toast'
import {
  DURATIONS,
  type ReservableListing,
  type ReservationForm,
  reserveListing,
  startReservationForm,
} from '@/lib/deals/sales/reservation'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'

type ReserveListingDialogProps = {
  listing: ReservableListing
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** The form to reserve a listing for a while, or to change its current reservation. */
export function ReserveListingDialog({ listing, open, onOpenChange }: ReserveListingDialogProps) {
  const [form, setForm] = useState(() => startReservationForm(listing, Date.now()))
  const [heldUntil, setHeldUntil] = useState(listing.reserved_until)
  // A new reservation resets the form, but not while the form is open: its own earlier attempt may have
  // created the reservation.
  if (!open && heldUntil !== listing.reserved_until) {
    setHeldUntil(listing.reserved_until)
    setForm(startReservationForm(listing, Date.now()))
  }
  const refresh = useRefreshListings()
  const reserve = useMutation({
    mutationFn: (mustBeFree: boolean) => reserveListing(listing.id, form, mustBeFree),
    onSuccess: () => {
      toast.success('Listing reserved')
      onOpenChange(false)
      return refresh()
    },
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    // Later attempts may replace a reservation: the first one may have been stored, or was refused with a
    // warning.
    reserve.mutate(reserve.isIdle && !heldUntil)
  }

  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title={
          <span className="flex items-center gap-2">
            <ClockIcon aria-hidden className="size-5 text-gold" />
            Reserve listing
          </span>
        }
      >
        <form className="contents" noValidate onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={reserve.isPending}>
              <ReservationFields form={form} onChange={(change) => setForm({ ...form, ...change })} />
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <Button onClick={() => onOpenChange(false)}>Cancel</Button>
            <Button
              type="submit"
              variant="main"
              className="whitespace-nowrap px-2"
              busy={reserve.isPending}
              busyLabel="Reserving…"
            >
              Reserve listing
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}

type ReservationFieldsProps = { form: ReservationForm; onChange: (change: Partial<ReservationForm>) => void }

function ReservationFields({ form, onChange }: ReservationFieldsProps) {
  return (
    <>
      <div className="grid grid-cols-1 gap-1.5">
        <ChoiceField
          label="Hold duration"
          choices={DURATIONS}
          value={form.duration}
          onChange={(duration) => onChange({ duration })}
        />
        {form.duration === 'custom' && (
          <Input
            type="number"
            inputMode="decimal"
            aria-label="Hours"
            placeholder="Hours (1–168)"
            trailing="hours"
            min={1}
            max={168}
            value={form.customHours}
            onChange={(event) => onChange({ customHours: event.target.value })}
          />
        )}
        <p className="text-ink-faint text-sm">Listing returns to active automatically after this time.</p>
      </div>
      <Switch
        label="Allow backup inquiries"
        description="Other buyers can still message you in case the deal falls through."
        checked={form.allowsBackup}
        onChange={(event) => onChange({ allowsBackup: event.target.checked })}
      />
      <Field
        label="Reserved for (optional)"
        hint="Shown publicly so buyers know who the hold is for. Leave blank for privacy."
      >
        <Input
          placeholder="@username"
          autoCapitalize="none"
          maxLength={50}
          value={form.reservedFor}
          onChange={(event) => onChange({ reservedFor: event.target.value })}
        />
      </Field>
      <Field label="Note (optional)" hint="Shown publicly.">
        <Textarea
          rows={2}
          maxLength={500}
          placeholder="e.g. Awaiting GCash payment"
          value={form.note}
          onChange={(event) => onChange({ note: event.target.value })}
        />
      </Field>
    </>
  )
}
