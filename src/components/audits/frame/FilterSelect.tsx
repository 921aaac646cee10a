import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'

type FilterSelectProps<Option extends string> = {
  label: string
  /** An option, or "all". */
  value: string
  onChange: (value: string) => void
  options: readonly Option[]
  labeler?: (option: Option) => string
}

export function FilterSelect<Option extends string>(props: FilterSelectProps<Option>) {
  const { label, value, onChange, options, labeler = String } = props
  // The chosen option may be missing in a new list. The select must not show "All" while that still filters.
  const isLeftOver = value !== 'all' && !options.includes(value as Option)
  return (
    <Field label={label}>
      <Select value={value} onChange={(event) => onChange(event.target.value)}>
        <option value="all">All</option>
        {options.map((option) => (
          <option key={option} value={option}>
            {labeler(option)}
          </option>
        ))}
        {isLeftOver && <option>{value}</option>}
      </Select>
    </Field>
  )
}
