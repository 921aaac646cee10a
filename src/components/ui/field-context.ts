import { createContext, type Ref, use } from 'react'
import { useEarlyInput } from './use-early-input'

type FieldLinks = {
  controlId: string
  labelId: string | undefined
  describedBy: string | undefined
  invalid: boolean
  required: boolean
}

export const FieldContext = createContext<FieldLinks | null>(null)

type Own<Element> = {
  ref?: Ref<Element>
  id?: string
  'aria-describedby'?: string
  'aria-invalid'?: unknown
}

/**
 * Returns attributes that link a native control to the `Field` around it. Spread them after its own props.
 */
export function useFieldControl<Element extends HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement>(
  own: Own<Element>,
) {
  const field = use(FieldContext)
  const ref = useEarlyInput(own.ref)
  if (!field) return { ref }
  return {
    ref,
    id: field.controlId,
    'aria-describedby': [own['aria-describedby'], field.describedBy].filter(Boolean).join(' ') || undefined,
    'aria-invalid': field.invalid || Boolean(own['aria-invalid']) || undefined,
    'aria-required': field.required || undefined,
  }
}

/** Like `useFieldControl`, for a group of controls, which no `<label for>` can name. */
export function useFieldGroup() {
  const field = use(FieldContext)
  if (!field) return {}
  return { 'aria-labelledby': field.labelId, 'aria-describedby': field.describedBy }
}
