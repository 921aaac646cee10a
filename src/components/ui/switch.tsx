import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { ChoiceText } from './choice-text'
import { useFieldControl } from './field-context'

type SwitchProps = Omit<ComponentProps<'input'>, 'type' | 'role'> & {
  label: ReactNode
  description?: ReactNode
}

/** A checkbox that looks like a switch, and that screen readers announce as one. */
export function Switch({ label, description, className, ...props }: SwitchProps) {
  return (
    <label
      className={cn(
        'flex min-h-11 cursor-pointer items-center gap-4 py-1.5 has-disabled:cursor-default has-disabled:opacity-50',
        className,
      )}
    >
      <ChoiceText label={label} description={description} />
      <input
        type="checkbox"
        // biome-ignore lint/a11y/useAriaPropsForRole: a native checkbox says itself whether it is checked
        role="switch"
        {...props}
        {...useFieldControl(props)}
        className="h-7 w-12 shrink-0 cursor-[inherit] appearance-none forced-colors:appearance-auto rounded-full bg-ink/20 transition-[background-color] duration-150 before:block before:size-5.5 before:translate-[3px] before:rounded-full before:bg-ink before:transition-[translate] before:duration-150 checked:bg-gold checked:before:translate-x-[23px] checked:before:bg-on-gold forced-colors:before:hidden"
      />
    </label>
  )
}
