import type { ComponentProps } from 'react'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'

type PesoFieldProps = ComponentProps<typeof Input> & { label: string; hint?: string }

/** An amount that is being typed. Its form judges it: `min` and `step` are only hints. */
export function PesoField({ label, hint, ...input }: PesoFieldProps) {
  return (
    <Field label={label} hint={hint}>
      <Input type="number" inputMode="decimal" step="any" leading="₱" {...input} />
    </Field>
  )
}
