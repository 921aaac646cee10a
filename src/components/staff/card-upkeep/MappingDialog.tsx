/*
 * Lets staff write down a pattern for one clause that the parser could not read. The dialog holds
 * only the draft text: it hands the text to its parent on submit and leaves both storing and
 * closing to the parent.
 */
import { useState } from 'react'
import { FactBox } from '@/components/providers/FactBox'
import { Field } from '@/components/ui/field'
import { FormDialog } from '@/components/ui/form-dialog'
import { Textarea } from '@/components/ui/textarea'
import type { UnknownFamily } from '@/lib/simulator/effect-text/coverage'

type MappingDialogProps = {
  clause: UnknownFamily
  initialPattern: string
  /**
   * Receives the text exactly as it stands in the field. It is not compiled or tested as a regex
   * here.
   */
  onSave: (pattern: string) => void
  onClose: () => void
}

export function MappingDialog({ clause, initialPattern, onSave, onClose }: MappingDialogProps) {
  // The initial pattern is read on mount only. To show another clause's pattern, the parent has to
  // unmount the dialog and mount it again.
  const [pattern, setPattern] = useState(initialPattern)
  return (
    <FormDialog
      title={`Map pattern — ${clause.cardCode}`}
      submitLabel="Save Mapping"
      onSubmit={() => onSave(pattern)}
      onClose={onClose}
    >
      <FactBox title="Effect text">{clause.effectText}</FactBox>
      <Field
        label="Suggested pattern / regex"
        hint="Saved here for parser-engineer review. Adding the pattern to the resolver remains a code change — this mapping records the intent."
      >
        <Textarea
          rows={4}
          className="font-mono"
          placeholder={String.raw`/add up to (\d+) cards? from your hand/i → handToLife`}
          value={pattern}
          onChange={(event) => setPattern(event.target.value)}
        />
      </Field>
    </FormDialog>
  )
}
