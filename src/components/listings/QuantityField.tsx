import type { ChangeEvent, ReactNode } from 'react'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { selectOnFocus } from '@/components/ui/select-on-focus'

type QuantityFieldProps = {
  label: string
  hint: ReactNode
  value: string
  onChange: (quantity: string) => void
}

/** The number of copies for sale. The field is never empty. */
export function QuantityField({ label, hint, value, onChange }: QuantityFieldProps) {
  function readCopies({ currentTarget: input }: ChangeEvent<HTMLInputElement>) {
    const copies = input.value.replace(/\D/g, '')
    if (copies) return onChange(copies)
    // The 1 is selected, so that the next digit replaces it. Otherwise, typing 3 would make 13.
    input.value = '1'
    input.select()
    onChange('1')
  }

  return (
    <Field label={label} hint={hint}>
      <Input
        type="number"
        inputMode="numeric"
        min={1}
        max={999}
        value={value}
        onFocus={selectOnFocus}
        onChange={readCopies}
      />
    </Field>
  )
}
