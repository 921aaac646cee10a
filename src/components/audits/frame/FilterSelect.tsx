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
  // Whether the chosen option is missing from a new list. It then gets an extra entry, since the select would
  // otherwise show "All" while the old filter still applies.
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
        {isLeftOver && <option value={value}>{value}</option>}
      </Select>
    </Field>
  )
}
