import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Select } from '@/components/ui/select'
import { Textarea } from '@/components/ui/textarea'
import { type CardDraft, type DraftField, findNumberErrors } from '@/lib/staff/card-upkeep/card-draft'

export type FieldLook = {
  name: DraftField
  label: string
  placeholder?: string
  /** Whether the field spans both columns. */
  full?: boolean
  /** Makes the field a text area of this height. */
  rows?: number
  /** Makes the field a select. */
  options?: string[]
}

/** The fields between the name and the effect, in forms with a picture. */
export const PRINTED_FIELDS: FieldLook[] = [
  { name: 'set', label: 'Set' },
  { name: 'type', label: 'Type' },
  { name: 'color', label: 'Color' },
  { name: 'rarity', label: 'Rarity' },
  { name: 'cost', label: 'Cost' },
  { name: 'power', label: 'Power' },
  { name: 'counter', label: 'Counter' },
]

const IN_CAPITALS: DraftField[] = ['code', 'type', 'rarity']
const NUMBERS: DraftField[] = ['cost', 'power', 'counter']

type CardFieldsProps = { fields: FieldLook[]; draft: CardDraft; onChange: (draft: CardDraft) => void }

export function CardFields({ fields, draft, onChange }: CardFieldsProps) {
  const errors = findNumberErrors(draft)
  return (
    <div className="grid grid-cols-2 gap-3">
      {fields.map((look) => (
        <Field
          key={look.name}
          label={look.label}
          error={errors[look.name]}
          className={look.full ? 'col-span-full' : undefined}
        >
          <Control
            look={look}
            value={draft[look.name]}
            onType={(text) =>
              onChange({ ...draft, [look.name]: IN_CAPITALS.includes(look.name) ? text.toUpperCase() : text })
            }
          />
        </Field>
      ))}
    </div>
  )
}

function Control({
  look,
  value,
  onType,
}: {
  look: FieldLook
  value: string
  onType: (text: string) => void
}) {
  const { name, placeholder, rows, options } = look
  const control = { value, onChange: (event: { target: { value: string } }) => onType(event.target.value) }
  if (rows) return <Textarea {...control} rows={rows} placeholder={placeholder} />
  if (!options) {
    return (
      <Input
        {...control}
        autoComplete="off"
        placeholder={placeholder}
        inputMode={NUMBERS.includes(name) ? 'numeric' : undefined}
      />
    )
  }
  return (
    <Select {...control}>
      {[...new Set([...options, value])].map((option) => (
        <option key={option} value={option}>
          {option}
        </option>
      ))}
    </Select>
  )
}
