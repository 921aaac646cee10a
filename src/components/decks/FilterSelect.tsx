import { Select } from '@/components/ui/select'

type FilterSelectProps = {
  label: string
  value: string
  /** The first choice, which switches the filter off. */
  placeholder?: string
  /** A plain string is its own label. */
  options: readonly (string | { value: string; label: string })[]
  onChange: (value: string) => void
}

export function FilterSelect({ label, value, placeholder, options, onChange }: FilterSelectProps) {
  const choices = options.map((option) =>
    typeof option === 'string' ? { value: option, label: option } : option,
  )
  return (
    <Select aria-label={label} value={value} onChange={(event) => onChange(event.target.value)}>
      {placeholder && <option value="">{placeholder}</option>}
      {choices.map((choice) => (
        <option key={choice.value} value={choice.value}>
          {choice.label}
        </option>
      ))}
    </Select>
  )
}
