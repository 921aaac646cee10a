/*
 * Renders a labelled select whose options are pairs of value and text, and builds such pairs from
 * decks or game counts. The caller holds the chosen value and gets a new one through `onChange`.
 */
import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'
import type { LibraryDeck } from '@/lib/decks/library/library-deck'

type ChoiceProps<Value> = {
  label: string
  value: Value
  options: readonly (readonly [value: Value, text: string])[]
  onChange: (value: Value) => void
  placeholder?: string
  disabled?: boolean
}

export const choicesClass = 'grid grid-cols-1 gap-3 sm:grid-cols-2'

export const deckOptions = (decks: LibraryDeck[]) =>
  decks.map(({ id, deck_name }) => [id, deck_name] as const)

/**
 * For example, `[10, 50]` becomes `[10, '10 games']` and `[50, '50 games']`.
 */
export const gameOptions = (counts: number[]) => counts.map((count) => [count, `${count} games`] as const)

export const LIBRARY_SOURCES = [
  ['starter', 'Starter Decks'],
  ['public', 'Public Decks'],
  ['mine', 'My Decks'],
] as const

export function Choice<Value extends string | number>(props: ChoiceProps<Value>) {
  const { label, value, options, onChange, placeholder, disabled } = props
  // The DOM reports a string, so the handler looks up the original option: '50' gives back the
  // number 50. The lookup finds a match because the selectable entries come from `options`.
  return (
    <Field label={label}>
      <Select
        value={value}
        disabled={disabled}
        onChange={({ target }) => onChange(options.find(([option]) => String(option) === target.value)![0])}
      >
        {placeholder && (
          <option value="" disabled>
            {placeholder}
          </option>
        )}
        {options.map(([option, text]) => (
          <option key={option} value={option}>
            {text}
          </option>
        ))}
      </Select>
    </Field>
  )
}
