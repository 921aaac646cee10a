/*
 * Edits the data of one card as text fields and hands back a card override. The dialog keeps no
 * state: each keystroke sends a changed copy of the form to the parent, which passes it back in.
 * The form is read into a card on each render, and saving is possible just while that succeeds.
 */
import type { ChangeEvent, FormEvent } from 'react'
import { Button } from '@/components/ui/button'
import { DialogBody, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import type { CardOverrideInput } from '@/lib/decks/lookup/card-overrides'
import { type RepairForm, readRepair } from '@/lib/simulator/playtest/diagnostics/card-repair'
import { BoardDialog } from '../dialogs/BoardDialog'

/**
 * Sets the order of the inputs. `effect` is absent because it has its own text area below them.
 * Fields serve as React keys, so list each one once.
 */
const INPUTS: [field: keyof RepairForm, label: string][] = [
  ['code', 'Card code (e.g. ST24-004)'],
  ['name', 'Name'],
  ['set', 'Set'],
  ['color', 'Color'],
  ['type', 'Type'],
  ['cost', 'Cost'],
  ['power', 'Power'],
  ['counter', 'Counter'],
  ['rarity', 'Rarity'],
  ['imageUrl', 'Image URL'],
]

type RepairDialogProps = {
  form: RepairForm
  onChange: (form: RepairForm) => void
  onSave: (card: CardOverrideInput) => void
  onClose: () => void
}

export function RepairDialog({ form, onChange, onSave, onClose }: RepairDialogProps) {
  const card = readRepair(form)
  // Copies the whole form and replaces one field, so the other fields survive an edit and the
  // parent's object isn't mutated.
  const bind = (field: keyof RepairForm) => ({
    value: form[field],
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      onChange({ ...form, [field]: event.target.value }),
  })

  // Without `preventDefault` the browser would submit the form itself and reload the page.
  function submit(event: FormEvent) {
    event.preventDefault()
    if (card) onSave(card)
  }

  return (
    <BoardDialog title="Repair / Override Card" onClose={onClose}>
      <form className="contents" onSubmit={submit}>
        <DialogBody className="grid grid-cols-2 items-end gap-3">
          {INPUTS.map(([field, label]) => (
            <Field key={field} label={label}>
              <Input {...bind(field)} />
            </Field>
          ))}
          <Field label="Effect text" className="col-span-2">
            <Textarea rows={3} {...bind('effect')} />
          </Field>
        </DialogBody>
        <DialogFooter>
          <Button onClick={onClose}>Cancel</Button>
          <Button type="submit" variant="main" disabled={!card}>
            Save override
          </Button>
        </DialogFooter>
      </form>
    </BoardDialog>
  )
}
