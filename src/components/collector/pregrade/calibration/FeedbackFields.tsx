/*
 * Gathers a reviewer's verdict on how well the AI read a scan and submits it as one record. All
 * fields live in a single form object, which the chips, the flag lists and the notes update
 * through one helper. Submitting sends that object as it stands, and a successful answer empties
 * the form for another entry.
 */
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Textarea } from '@/components/ui/textarea'
import { ToggleChips } from '@/components/ui/toggle-chips'
import { type FeedbackForm, useSubmitFeedback } from '@/lib/collector/pregrade/pregrade-queries'
import {
  ACCURACY_LABELS,
  ACCURACY_OPTIONS,
  FALSE_POSITIVE_LABELS,
  type FalsePositiveFlag,
  MAX_NOTES_LENGTH,
  MISSED_LABELS,
  type MissedFlag,
} from '@/lib/collector/pregrade/scans/feedback'

/**
 * The starting state, used again after each successful submission. It is shared, so it must not be
 * mutated; updates here copy it instead. The null accuracy keeps the submit button disabled until
 * one is chosen.
 */
const EMPTY_FORM: FeedbackForm = { accuracy: null, missedFlags: [], falsePositiveFlags: [], notes: '' }

/**
 * Turns a label table into the list that the chips take: { a: 'A' } becomes [{ value: 'a', label:
 * 'A' }], in the table's order. The keys come out as plain strings, which is why the chosen flags
 * are cast back to their types below. The casts hold because the choices come from those same
 * tables.
 */
const toChoices = (labels: Record<string, string>) =>
  Object.entries(labels).map(([value, label]) => ({ value, label }))

export function FeedbackFields({ scanId }: { scanId: string }) {
  const [form, setForm] = useState(EMPTY_FORM)
  const submission = useSubmitFeedback(scanId)
  // Copies the form with the given fields replaced. Flag lists are replaced whole, not merged, so
  // callers pass the complete new list. It starts from the form of the current render, so fields
  // that change together belong in one call.
  const change = (fields: Partial<FeedbackForm>) => setForm({ ...form, ...fields })

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault()
    // Emptied only on success, so that after an error the reviewer can send the same input again
    // without retyping it.
    submission.mutate(form, { onSuccess: () => setForm(EMPTY_FORM) })
  }

  return (
    <form className="grid grid-cols-1 gap-4" onSubmit={submit}>
      <FormFields isSending={submission.isPending}>
        <Field label="Overall accuracy">
          <ChipRow wrap>
            {ACCURACY_OPTIONS.map((accuracy) => (
              <Chip key={accuracy} selected={accuracy === form.accuracy} onClick={() => change({ accuracy })}>
                {ACCURACY_LABELS[accuracy]}
              </Chip>
            ))}
          </ChipRow>
        </Field>
        <Field label="AI missed (false negatives)">
          <ToggleChips
            choices={toChoices(MISSED_LABELS)}
            chosen={form.missedFlags}
            onChange={(flags) => change({ missedFlags: flags as MissedFlag[] })}
          />
        </Field>
        <Field label="False positives">
          <ToggleChips
            choices={toChoices(FALSE_POSITIVE_LABELS)}
            chosen={form.falsePositiveFlags}
            onChange={(flags) => change({ falsePositiveFlags: flags as FalsePositiveFlag[] })}
          />
        </Field>
        <Field label="Reviewer notes (optional)">
          <Textarea
            maxLength={MAX_NOTES_LENGTH}
            placeholder="Edge case notes, lighting context, calibration observations…"
            value={form.notes}
            onChange={(event) => change({ notes: event.target.value })}
          />
        </Field>
      </FormFields>
      <Button
        type="submit"
        variant="main"
        disabled={!form.accuracy}
        busy={submission.isPending}
        busyLabel="Saving feedback…"
      >
        Submit calibration feedback
      </Button>
    </form>
  )
}
