/*
 * Renders the form for adding a showcase item from uploaded photos. It holds no state of its own:
 * the values, photo slots and saving all come from `draft`. Each field sends only its own value
 * through `change`, and submitting calls `draft.save`, which needs no arguments because the draft
 * already holds the input.
 */
import { PhotoSlot } from '@/components/sellers/PhotoSlot'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import type { ShowcaseDraft } from '@/lib/sellers/showcase/use-showcase-draft'
import { LABEL_OPTIONS } from './ShowcaseLabelChip'

export function ShowcaseUploadForm({ draft }: { draft: ShowcaseDraft }) {
  // `front` and `back` are spread into the photo slots as props. Their `uploading` flags also
  // disable the submit button, the optional back included, so that a save can't start while a
  // photo is still on its way.
  const { title, caption, label, front, back, change } = draft
  return (
    <form
      className="grid grid-cols-1 gap-4"
      onSubmit={(event) => {
        // Without this, the browser would submit the form itself and reload the page.
        event.preventDefault()
        draft.save()
      }}
    >
      <FormFields isSending={draft.isSaving}>
        <div className="grid grid-cols-2 gap-3">
          <PhotoSlot label="Front" className="aspect-4/5" {...front} />
          <PhotoSlot label="Back (optional)" className="aspect-4/5" {...back} />
        </div>
        <Field label="Title">
          <Input
            value={title}
            maxLength={200}
            placeholder="e.g. Charizard 1st Edition"
            onChange={(event) => change({ title: event.target.value })}
          />
        </Field>
        <Field label="Caption (optional)">
          <Textarea
            rows={2}
            value={caption}
            maxLength={500}
            placeholder="A short collector note…"
            onChange={(event) => change({ caption: event.target.value })}
          />
        </Field>
        <ChoiceField
          label="Label"
          choices={LABEL_OPTIONS}
          value={label}
          onChange={(label) => change({ label })}
        />
      </FormFields>
      <Button
        type="submit"
        variant="main"
        disabled={front.uploading || back.uploading}
        busy={draft.isSaving}
        busyLabel="Adding…"
      >
        Add to Showcase
      </Button>
    </form>
  )
}
