/*
 * Shows one pinned listing with a form for its priority and expiry and a button that unpins it.
 * The inputs edit a local copy of the row's values as strings, and nothing is sent until the form
 * is submitted.
 */
import { Trash2Icon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { StaffCard } from '@/components/staff/StaffCard'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { toPinForm } from '@/lib/discovery/home/pins/pin-form'
import { type PinnedListing, savePin, unfeature } from '@/lib/discovery/home/pins/pin-queries'
import { useStaffAction } from '@/lib/staff/staff-action'
import { PinSummary } from './PinSummary'

export function PinnedRow({ row }: { row: PinnedListing }) {
  // The initial value is read on mount only, so fresh data for the same row doesn't overwrite what
  // is being typed, nor does it update the fields.
  const [form, setForm] = useState(() => toPinForm(row))
  // Saving and removal are tracked apart, so that each button shows only its own progress.
  const saving = useStaffAction()
  const removal = useStaffAction()

  // Without preventDefault the browser would submit the form itself and reload the page.
  function save(event: FormEvent) {
    event.preventDefault()
    void saving.run(savePin(row, form))
  }

  // The max on the expiry field holds the year to four digits, as browsers may otherwise accept
  // longer ones.
  return (
    <StaffCard label={row.title}>
      <PinSummary listing={row}>
        <IconButton
          label="Unfeature"
          className="-mr-2 text-bad"
          busy={removal.isOutdated}
          onClick={() => removal.run(unfeature(row))}
        >
          <Trash2Icon />
        </IconButton>
      </PinSummary>
      <form onSubmit={save} className="grid grid-cols-1 gap-2.5 min-[23rem]:grid-cols-[5rem_minmax(0,1fr)]">
        <Field label="Priority">
          <Input
            type="number"
            inputMode="numeric"
            value={form.priority}
            onChange={(event) => setForm({ ...form, priority: event.target.value })}
          />
        </Field>
        <Field label="Expires (optional)">
          <Input
            type="datetime-local"
            max="9999-12-31T23:59"
            value={form.expires}
            onChange={(event) => setForm({ ...form, expires: event.target.value })}
          />
        </Field>
        <Button type="submit" size="sm" busy={saving.isRunning} busyLabel="Saving…" className="col-span-full">
          Save
        </Button>
      </form>
    </StaffCard>
  )
}
