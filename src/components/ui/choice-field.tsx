import type { ReactNode } from 'react'
import { Field } from './field'
import { Select } from './select'

type ChoiceFieldProps = {
  label: string
  /** A plain string is both value and label. */
  choices: readonly (string | { value: string; label: string })[]
  value: string
  onChange: (value: string) => void
  /** Label of the empty choice, which is offered only if this is set. */
  placeholder?: string
  required?: boolean
  hint?: ReactNode
  autoFocus?: boolean
}

/** A select for one value of a fixed list. A saved value that is no longer in the list is still offered. */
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
