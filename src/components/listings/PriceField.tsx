import type { ReactNode } from 'react'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { formatPrice } from '@/lib/base/format-price'
import { MAX_PRICE } from '@/lib/listings/listing-price'

type PriceFieldProps = {
  label: string
  hint?: ReactNode
  /** The amount that the field's arrows add. */
  step: number
  value: string
  onChange: (price: string) => void
}

export function PriceField({ label, hint, step, value, onChange }: PriceFieldProps) {
  return (
    <Field
      label={label}
      required
      error={Number(value) > MAX_PRICE && `Enter at most ${formatPrice(MAX_PRICE)}.`}
      hint={hint}
    >
      <Input
        type="number"
        inputMode="decimal"
        min={0}
        step={step}
        placeholder="0"
        leading="₱"
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  )
}
