import type { ComponentProps } from 'react'
import { Input } from '@/components/ui/input'

type PesoInputProps = ComponentProps<typeof Input> & { onValueChange: (text: string) => void }

/** An amount that is being typed. Its form judges it: `min` and `step` are only hints. */
export function PesoInput({ onValueChange, ...props }: PesoInputProps) {
  return (
    <Input
      type="number"
      inputMode="decimal"
      leading="₱"
      {...props}
      onChange={(event) => onValueChange(event.target.value)}
    />
  )
}
