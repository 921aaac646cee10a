import { type ComponentProps, useState } from 'react'
import { cleanAmount } from '@/lib/base/typed-amount'
import { Input } from './input'

type AmountInputProps = Omit<ComponentProps<typeof Input>, 'onBlur' | 'onKeyDown'>

/**
 * An input for an amount of money. The form only gets the number, without "₱", "PHP" and commas. The user sees
 * their own text until they leave the field or press Enter, because it can only be read as a whole: "450 k" may
 * become "450 kada isa", which means 450 each.
 */
export function AmountInput({ value, onChange, ...props }: AmountInputProps) {
  const [typed, setTyped] = useState<string | null>(null)
  return (
    <Input
      inputMode="decimal"
      autoComplete="off"
      {...props}
      value={typed !== null && cleanAmount(typed) === value ? typed : value}
      onChange={(event) => {
        setTyped(event.target.value)
        event.target.value = cleanAmount(event.target.value)
        onChange?.(event)
      }}
      onBlur={() => setTyped(null)}
      onKeyDown={({ key }) => key === 'Enter' && setTyped(null)}
    />
  )
}
