import type { ComponentProps } from 'react'
import { cleanAmount } from '@/lib/base/typed-amount'
import { Input } from './input'

/** For an amount of money: "₱", "PHP" and commas around it never reach the form. */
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
