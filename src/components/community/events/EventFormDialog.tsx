/*
 * Opens a dialog with a form for a new event and creates the event on submit. EventFormDialog owns
 * the open state, the form values and the mutation, while EventFields only binds the inputs to
 * those values. After a successful save the affected queries are invalidated, the form is emptied
 * and the dialog closes.
 */
import { useQueryClient } from '@tanstack/react-query'
import { type FormEvent, type ReactNode, useState } from 'react'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogContent,
  DialogFooter,
  DialogTrigger,
} from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { PesoField } from '@/components/ui/peso-field'
import { Textarea } from '@/components/ui/textarea'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { checkEvent, EMPTY_EVENT } from '@/lib/community/events/event-form'
import { createEvent } from '@/lib/community/events/event-queries'
import { EVENT_TYPE_OPTIONS, REGIONS } from '@/lib/community/events/event-terms'
import { type FormValues, useFormValues } from '@/lib/community/use-form-values'

/** The form for a new event. It keeps its input when the dialog is closed. */
export function EventFormDialog({ trigger }: { trigger: ReactNode }) {
  const { user } = useAuth()
  const queryClient = useQueryClient()
  const [isOpen, setIsOpen] = useState(false)
  // Held here rather than in EventFields, since state inside the dialog's content would be lost if
  // that content unmounts on closing.
  const form = useFormValues(EMPTY_EVENT)
  const create = useSaveRow({
    // checkEvent is evaluated before createEvent is called, so if it throws, no request is made
    // and the mutation fails with its error.
    mutationFn: async (values: typeof EMPTY_EVENT, row) => {
      // The component also renders without a user. Throwing makes the mutation fail, and it tells
      // TypeScript that user.id exists below.
      if (!user) throw new Error('Sign in required')
      await createEvent(row, user.id, checkEvent(values))
    },
    success: 'Event created',
    // Skipped after an error, so a failed save leaves the dialog open with its input for another
    // try.
    onSuccess: () => {
      // Query keys match by prefix, so each name also covers longer keys that begin with it. The
      // refetches are not awaited and don't delay closing the dialog.
      for (const name of ['events-list', 'home-events'])
        void queryClient.invalidateQueries({ queryKey: [name] })
      // Needed because closing alone keeps the values; the next opening would otherwise show the
      // event just created.
      form.change(EMPTY_EVENT)
      setIsOpen(false)
    },
  })

  function submit(event: FormEvent) {
    // The mutation does the sending, so the browser's own submit, which would load a new page, is
    // cancelled.
    event.preventDefault()
    // The values travel as variables, so the mutation works on the input as it was at submit.
    create.mutate(form.values)
  }

  return (
    <Dialog open={isOpen} onOpenChange={setIsOpen}>
      <DialogTrigger asChild>{trigger}</DialogTrigger>
      <DialogContent
        title="Create event"
        description="Verified sellers, breakers, and staff can post community events."
      >
        <form onSubmit={submit} className="contents">
          <DialogBody>
            <FormFields isSending={create.isPending}>
              <EventFields form={form} />
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <DialogClose asChild>
              <Button>Cancel</Button>
            </DialogClose>
            <Button type="submit" variant="main" busy={create.isPending} busyLabel="Creating…">
              Create event
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Keeps no state of its own; each input reads and writes the form passed in. A datetime-local
 * input yields text such as "2030-05-04T18:30" without a time zone, so the zone is settled by
 * whoever parses it. The external URL is plain text with a URL keyboard, so the browser doesn't
 * insist on a full address.
 */
function EventFields({ form }: { form: FormValues<typeof EMPTY_EVENT> }) {
  return (
    <>
      <Field label="Title" required>
        <Input maxLength={200} placeholder="Cebu Trade Night" {...form.text('title')} />
      </Field>
      <div className="grid grid-cols-2 gap-x-2.5 gap-y-4 max-[22rem]:grid-cols-1">
        <ChoiceField label="Type" choices={EVENT_TYPE_OPTIONS} {...form.choice('event_type')} />
        <ChoiceField label="Region" choices={REGIONS} {...form.choice('region')} />
        <Field label="City">
          <Input maxLength={200} placeholder="Cebu City" {...form.text('city')} />
        </Field>
        <Field label="Venue">
          <Input maxLength={200} placeholder="SM Seaside" {...form.text('venue')} />
        </Field>
      </div>
      <Field label="Starts at" required>
        <Input type="datetime-local" {...form.text('starts_at')} />
      </Field>
      <Field label="Ends at (optional)">
        <Input type="datetime-local" {...form.text('ends_at')} />
      </Field>
      <Field label="External URL (optional)">
        <Input inputMode="url" maxLength={2000} placeholder="https://..." {...form.text('external_url')} />
      </Field>
      <PesoField label="Entry fee (PHP)" placeholder="0" {...form.text('entry_fee')} />
      <Field label="Description">
        <Textarea
          rows={4}
          maxLength={5000}
          placeholder="What to expect, prizes, format, requirements…"
          {...form.text('description')}
        />
      </Field>
    </>
  )
}
