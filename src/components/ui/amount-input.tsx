import type { ComponentProps } from 'react'
import { cleanAmount } from '@/lib/base/typed-amount'
import { Input } from './input'

/** An input for an amount of money. It removes "₱", "PHP" and commas, so that they never reach the form. */
export function AmountInput({ onChange, ...props }: ComponentProps<typeof Input>) {
  return (
    <Input
      inputMode="decimal"
      autoComplete="off"
      {...props}
      onChange={(event) => {
        event.target.value = cleanAmount(event.target.value)
        onChange?.(event)
      }}
    />
  )
}
