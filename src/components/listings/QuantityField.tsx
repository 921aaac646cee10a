import type { ReactNode } from 'react'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'

type QuantityFieldProps = {
  label: string
  hint: ReactNode
  value: string
  onChange: (quantity: string) => void
}

/** How many copies are on offer; never empty. */
export function QuantityField({ label, hint, value, onChange }: QuantityFieldProps) {
  return (
    <Field label={label} hint={hint}>
      <Input
        type="number"
        inputMode="numeric"
        min={1}
        max={999}
        value={value}
        onFocus={(event) => event.target.select()}
        onChange={(event) => onChange(event.target.value.replace(/\D/g, '') || '1')}
      />
    </Field>
  )
}
