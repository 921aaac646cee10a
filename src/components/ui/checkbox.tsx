import { CheckIcon } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { ChoiceText } from './choice-text'
import { useFieldControl } from './field-context'

type CheckboxProps = Omit<ComponentProps<'input'>, 'type'> & {
  /** Without it, as in a table row, the box needs an `aria-label`. */
  label?: ReactNode
  description?: ReactNode
}

export function Checkbox({ label, description, className, ...props }: CheckboxProps) {
  return (
    <label
      className={cn(
        'flex min-h-11 min-w-11 cursor-pointer items-start gap-3 py-2.5 has-disabled:cursor-default has-disabled:opacity-50',
        !label && 'justify-center',
        className,
      )}
    >
      <span className="relative grid size-6 shrink-0 place-items-center">
        <input
          type="checkbox"
          {...props}
          {...useFieldControl(props)}
          className="peer col-start-1 row-start-1 size-5.5 cursor-[inherit] appearance-none rounded-[6px] border-2 border-ink-faint transition-[background-color] duration-150 checked:border-gold checked:bg-gold aria-invalid:border-bad"
        />
        <CheckIcon
          aria-hidden
          strokeWidth={3}
          className="pointer-events-none invisible col-start-1 row-start-1 size-4 text-on-gold forced-colors:text-[CanvasText] peer-checked:visible"
        />
      </span>
      {label && <ChoiceText label={label} description={description} />}
    </label>
  )
}
