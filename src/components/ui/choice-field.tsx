import type { ReactNode } from 'react'
import { Field } from './field'
import { Select } from './select'

type ChoiceFieldProps = {
  label: string
  /** A plain text is its own label. */
  choices: readonly (string | { value: string; label: string })[]
  value: string
  onChange: (value: string) => void
  /** Offered as the empty choice; without it there is none. */
  placeholder?: string
  required?: boolean
  hint?: ReactNode
  autoFocus?: boolean
}

/** One value of a fixed list. A value that the list no longer has stays, and can be kept. */
export function ChoiceField({
  label,
  choices,
  value,
  onChange,
  placeholder,
  required,
  hint,
  autoFocus,
}: ChoiceFieldProps) {
  const options = choices.map((choice) =>
    typeof choice === 'string' ? { value: choice, label: choice } : choice,
  )
  const isLegacy = value !== '' && !options.some((option) => option.value === value)
  return (
    <Field label={label} required={required} hint={hint}>
      <Select autoFocus={autoFocus} value={value} onChange={(event) => onChange(event.target.value)}>
        {placeholder && <option value="">{placeholder}</option>}
        {options.map((option) => (
          <option key={option.value} value={option.value}>
            {option.label}
          </option>
        ))}
        {isLegacy && <option value={value}>{value} (legacy)</option>}
      </Select>
    </Field>
  )
}
