import { type ReactNode, useId } from 'react'
import { cn } from '@/lib/base/cn'
import { FieldContext } from './field-context'

type FieldProps = {
  label?: ReactNode
  /** Small text at the end of the label's line, such as "12 / 80". */
  aside?: ReactNode
  hint?: ReactNode
  error?: ReactNode
  required?: boolean
  /** The control's id, when something else refers to it. */
  id?: string
  className?: string
  /** One control of this kit; it finds its label, hint and error by itself. */
  children: ReactNode
}

export function Field({ label, aside, hint, error, required = false, id, className, children }: FieldProps) {
  const ownId = useId()
  const controlId = id ?? ownId
  const labelId = label ? `${controlId}-label` : undefined
  const errorId = error ? `${controlId}-error` : undefined
  const hintId = hint ? `${controlId}-hint` : undefined
  const describedBy = [errorId, hintId].filter(Boolean).join(' ') || undefined

  return (
    <div className={cn('flex min-w-0 flex-col gap-1.5', className)}>
      {(label || aside) && (
        <div className="flex items-baseline justify-between gap-3 text-sm">
          <label id={labelId} htmlFor={controlId} className="font-semibold">
            {label}
          </label>
          {aside && <span className="shrink-0 text-ink-faint tabular-nums">{aside}</span>}
        </div>
      )}
      <FieldContext value={{ controlId, labelId, describedBy, invalid: Boolean(error), required }}>
        {children}
      </FieldContext>
      {error && (
        <p id={errorId} role="alert" className="text-bad text-sm">
          {error}
        </p>
      )}
      {hint && (
        <p id={hintId} className="text-ink-faint text-sm">
          {hint}
        </p>
      )}
    </div>
  )
}
