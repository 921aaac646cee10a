/*
 * Wraps a native select around pairs of value and text, and hands the chosen value back in the
 * caller's own type.
 */
import { controlClass } from '@/components/ui/control-class'
import { cn } from '@/lib/base/cn'

type CompactSelectProps<Value extends string> = {
  label: string
  title?: string
  options: readonly (readonly [value: Value, text: string])[]
  value: Value
  onChange: (value: Value) => void
  disabled?: boolean
  className?: string
}

/** A drop-down list for rows of small buttons. */
export function CompactSelect<Value extends string>({
  label,
  title = label,
  options,
  onChange,
  className,
  ...props
}: CompactSelectProps<Value>) {
  // There is no visible label, so aria-label names the control. The spread brings in value and
  // disabled, and the cast holds because the options contain nothing but Values.
  return (
    <select
      aria-label={label}
      title={title}
      onChange={(event) => onChange(event.target.value as Value)}
      className={cn(controlClass, 'h-11 pointer-fine:h-9 w-auto px-2 pointer-fine:text-sm', className)}
      {...props}
    >
      {options.map(([value, text]) => (
        <option key={value} value={value}>
          {text}
        </option>
      ))}
    </select>
  )
}
