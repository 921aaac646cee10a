/*
 * Provides the two kinds of fields used in the settings form, with the same `label`, `value` and
 * `onChange` props. The parent owns the value in both. The number field also keeps the text being
 * typed, since a number alone can't represent an empty or half-typed field.
 */
import { useState } from 'react'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'

type SettingProps<Value> = { label: string; value: Value; onChange: (value: Value) => void }

export function SelectSetting<Value extends string>({
  labels,
  onChange,
  ...field
}: SettingProps<Value> & { labels: Record<Value, string> }) {
  // The choices come from the keys of `labels`, which is what makes the cast back to `Value` below
  // sound.
  const choices = Object.entries<string>(labels).map(([value, label]) => ({ value, label }))
  return <ChoiceField {...field} choices={choices} onChange={(value) => onChange(value as Value)} />
}

/**
 * A number field. When the user clears it, it reports `null`, and stays empty until it loses focus, even if
 * `value` changes.
 */
export function NumberSetting({ label, value, onChange }: SettingProps<number | null>) {
  // Undefined means that nobody is typing and `value` is shown. An empty string counts as typed,
  // because `??` skips only null and undefined. If 250 is cleared and the parent stores 0, the
  // field stays empty until blur and then shows 0.
  const [typed, setTyped] = useState<string>()
  return (
    <Field label={label}>
      <Input
        type="number"
        step="any"
        inputMode="decimal"
        value={typed ?? value ?? ''}
        onChange={({ target }) => {
          setTyped(target.value)
          onChange(target.value === '' ? null : target.valueAsNumber)
        }}
        onBlur={() => setTyped(undefined)}
      />
    </Field>
  )
}
