import type { ComponentProps, ReactNode } from 'react'
import { AmountInput } from '@/components/ui/amount-input'
import { Field } from '@/components/ui/field'

type PesoFieldProps = ComponentProps<typeof AmountInput> & { label: string; hint?: ReactNode }

/** A field for an amount in pesos. The form has to validate the amount. */
export function PesoField({ label, hint, ...input }: PesoFieldProps) {
  return (
    <Field label={label} hint={hint}>
      <AmountInput leading="₱" {...input} />
    </Field>
  )
}
