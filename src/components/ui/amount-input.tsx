import { type ComponentProps, useState } from 'react'
import { cleanAmount } from '@/lib/base/typed-amount'
import { Input } from './input'

type AmountInputProps = Omit<ComponentProps<typeof Input>, 'onChange' | 'onBlur' | 'onKeyDown'> & {
  onChange?: (event: { target: { value: string } }) => void
}

/**
 * An input for an amount of money. It removes "₱", "PHP" and commas, so that they never reach the form. A "k" at
 * the end stays until the user leaves the field or presses Enter, since "450 k" may become "450 kada isa", which
 * means 450 each. The form has the amount already.
 */
export function AmountInput({ value, onChange, ...props }: AmountInputProps) {
  const [typed, setTyped] = useState('')
  return (
    <Input
      inputMode="decimal"
      autoComplete="off"
      {...props}
      value={/k *$/i.test(typed) && cleanAmount(typed) === value ? typed : value}
      onChange={(event) => {
        setTyped(event.target.value)
        onChange?.({ target: { value: cleanAmount(event.target.value) } })
      }}
      onBlur={() => setTyped('')}
      onKeyDown={({ key }) => key === 'Enter' && setTyped('')}
    />
  )
}
