import { StarIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { useFieldGroup } from '@/components/ui/field-context'
import { FormFields } from '@/components/ui/form-fields'
import { Textarea } from '@/components/ui/textarea'
import { ToggleChips } from '@/components/ui/toggle-chips'
import { cn } from '@/lib/base/cn'
import { type ReviewSubject, useSaveReview } from '@/lib/deals/reviews/review-queries'
import { isEditable, MAX_COMMENT, type ReviewWording, startDraft } from '@/lib/deals/reviews/review-rules'
import { sideOf } from '@/lib/deals/sales/sale-facts'

type ReviewFormProps = { subject: ReviewSubject; wording: ReviewWording; onSaved: () => unknown }

/** The form for a new review, or for changing one within 24 hours. */
export function ReviewForm({ subject, wording, onSaved }: ReviewFormProps) {
  const { sale, userId, existing } = subject
  const [draft, setDraft] = useState(() => startDraft(existing))
  const save = useSaveReview(subject, wording.postedText)
  const isClosed = existing !== null && !isEditable(existing, Date.now())
  const tags = wording.tags[sideOf(sale, userId).role].map((tag) => ({ value: tag, label: tag }))

  function submit(event: FormEvent) {
    event.preventDefault()
    // If this form was closed in the meantime, `onSaved` isn't called, so it can't close the next form.
    save.mutate(draft, { onSuccess: (_saved, _draft, signal) => signal?.aborted || onSaved() })
  }

  return (
    <form onSubmit={submit}>
      <fieldset disabled={isClosed} className="grid min-w-0 grid-cols-1 gap-4">
        <FormFields isSending={save.isPending}>
          <Field label="Your rating">
            <StarPicker stars={draft.stars} onChange={(stars) => setDraft({ ...draft, stars })} />
          </Field>
          <Field label="Tags">
            <ToggleChips
              choices={tags}
              chosen={draft.tags}
              onChange={(chosen) => setDraft({ ...draft, tags: chosen })}
            />
          </Field>
          <Field label="Feedback (optional)">
            <Textarea
              rows={wording.commentRows}
              maxLength={MAX_COMMENT}
              placeholder="Share how the deal went..."
              value={draft.comment}
              onChange={(event) => setDraft({ ...draft, comment: event.target.value })}
            />
          </Field>
        </FormFields>
        {isClosed && <p className="text-ink-soft text-sm">Edit window has closed (24h after posting).</p>}
        <Button type="submit" variant="main" busy={save.isPending} busyLabel="Saving...">
          {existing ? 'Update review' : wording.postLabel}
        </Button>
      </fieldset>
    </form>
  )
}

function StarPicker({ stars, onChange }: { stars: number; onChange: (stars: number) => void }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: the field around it gives it its name
    <div role="group" {...useFieldGroup()} className="-ml-1.5 flex">
      {[1, 2, 3, 4, 5].map((count) => (
        <button
          key={count}
          type="button"
          aria-label={`${count} stars`}
          aria-pressed={count === stars}
          onClick={() => onChange(count)}
          className="grid size-11 place-items-center rounded-sm"
        >
          <StarIcon
            aria-hidden
            strokeWidth={1.5}
            className={cn('size-8', count <= stars ? 'fill-current text-gold' : 'text-ink-faint')}
          />
        </button>
      ))}
    </div>
  )
}
