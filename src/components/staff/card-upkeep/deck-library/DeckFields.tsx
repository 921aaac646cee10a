/*
 * Draws the inputs for a deck's name, visibility, format and text. It keeps no state of its own:
 * values come from the form that is passed in, and each change goes back as a complete new form.
 */
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Select } from '@/components/ui/select'
import { Textarea } from '@/components/ui/textarea'
import type { DeckForm } from '@/lib/staff/card-upkeep/deck-library-queries'

/**
 * Declared constant so that the names keep their literal types and can be used as keys of the
 * form.
 */
const CHOICES = [
  { name: 'visibility', label: 'Visibility', options: ['private', 'public', 'featured'] },
  { name: 'format', label: 'Format', options: ['OP', 'EB', 'ST', 'Mixed'] },
] as const

type DeckFieldsProps = {
  form: DeckForm
  onChange: (form: DeckForm) => void
  textLabel: string
  rows: number
  placeholder?: string
}

export function DeckFields({ form, onChange, textLabel, rows, placeholder }: DeckFieldsProps) {
  // Builds the value and change handler for one field, to be spread onto an input, select or
  // textarea.
  const control = (name: keyof DeckForm) => ({
    value: form[name],
    // Copies the other fields, since the parent replaces its whole form with what it gets.
    onChange: (event: { target: { value: string } }) => onChange({ ...form, [name]: event.target.value }),
  })
  // Each select also offers the form's current value. With a format of "Other" the list becomes
  // OP, EB, ST, Mixed, Other, so the select can show it; with "OP" the set removes the duplicate.
  return (
    <div className="grid grid-cols-2 gap-3">
      <Field label="Name" className="col-span-full">
        <Input placeholder="Deck name" {...control('name')} />
      </Field>
      {CHOICES.map(({ name, label, options }) => (
        <Field key={name} label={label}>
          <Select {...control(name)}>
            {[...new Set([...options, form[name]])].map((option) => (
              <option key={option} value={option}>
                {option}
              </option>
            ))}
          </Select>
        </Field>
      ))}
      <Field label={textLabel} className="col-span-full">
        <Textarea className="font-mono" rows={rows} placeholder={placeholder} {...control('text')} />
      </Field>
    </div>
  )
}
