import type { LucideIcon } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { cn } from '@/lib/base/cn'
import { ChoiceText } from './choice-text'
import { useFieldGroup } from './field-context'

export type RadioCardOption<Value extends string> = {
  value: Value
  label: ReactNode
  description?: ReactNode
  icon?: LucideIcon
  disabled?: boolean
}

type RadioCardsProps<Value extends string> = {
  options: readonly RadioCardOption<Value>[]
  /** `null` while nothing is chosen. */
  value: Value | null
  onValueChange: (value: Value) => void
  /** Needed only without a `Field` around it. */
  'aria-label'?: string
  /** By default, the options are in one column; "grid-cols-2" makes two. */
  className?: string
}

/** Radio buttons for a few options, each big enough for a thumb. */
export function RadioCards<Value extends string>({
  options,
  value,
  onValueChange,
  className,
  ...props
}: RadioCardsProps<Value>) {
  const name = useId()
  return (
    <div role="radiogroup" {...props} {...useFieldGroup()} className={cn('grid gap-2.5', className)}>
      {options.map(({ icon: Icon, ...option }) => (
        <label
          key={option.value}
          className="flex min-h-14 cursor-pointer items-center gap-3 rounded-md border border-line bg-surface px-3.5 py-3 outline-offset-2 transition-[background-color,border-color] duration-150 has-disabled:cursor-default has-checked:border-gold has-checked:bg-gold/10 has-disabled:opacity-50 has-focus-visible:outline-2 has-focus-visible:outline-gold"
        >
          {Icon && <Icon aria-hidden className="size-5.5 shrink-0 text-gold" />}
          <ChoiceText label={option.label} description={option.description} />
          <input
            type="radio"
            name={name}
            value={option.value}
            checked={option.value === value}
            disabled={option.disabled}
            onChange={() => onValueChange(option.value)}
            className="size-5 shrink-0 appearance-none rounded-full border-2 border-ink-faint outline-none checked:border-6 checked:border-gold"
          />
        </label>
      ))}
    </div>
  )
}
