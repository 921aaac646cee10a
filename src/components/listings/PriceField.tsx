import type { ReactNode } from 'react'
import { AmountInput } from '@/components/ui/amount-input'
import { Field } from '@/components/ui/field'
import { formatPrice } from '@/lib/base/format-price'
import { MAX_PRICE } from '@/lib/listings/listing-price'

type PriceFieldProps = {
  label: string
  hint?: ReactNode
  value: string
  onChange: (price: string) => void
}

export function PriceField({ label, hint, value, onChange }: PriceFieldProps) {
  return (
    <Field
      label={label}
      required
      error={Number(value) > MAX_PRICE && `Enter at most ${formatPrice(MAX_PRICE)}.`}
      hint={hint}
    >
      <AmountInput
        placeholder="0"
        leading="₱"
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  )
}
