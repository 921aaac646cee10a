import { Select } from '@/components/ui/select'
import type { Choice } from '@/data/marketplace'
import { useUrlSearch } from '@/lib/catalogue/card-database/use-url-search'

type ChoiceFilterProps = { name: string; label: string; any: string; choices: readonly Choice[] }

/** A filter that is saved in the URL under `name`. Each choice adds a history entry. */
export function ChoiceFilter({ name, label, any, choices }: ChoiceFilterProps) {
  const { address, change } = useUrlSearch({ replace: false })
  return (
    <Select
      aria-label={label}
      value={address[name] ?? ''}
      onChange={(event) => change({ [name]: event.target.value || undefined })}
    >
      <option value="">{any}</option>
      {choices.map((choice) => (
        <option key={choice.value} value={choice.value}>
          {choice.label}
        </option>
      ))}
    </Select>
  )
}
