import type { FocusEvent } from 'react'

/** Selects a field's text when the field gets focus, so that typing replaces it. */
export function selectOnFocus({ target }: FocusEvent<HTMLInputElement>) {
  target.select()
  if (!navigator.vendor.startsWith('Apple')) return
  // Safari ends the selection with the click that has focused the field.
  const signal = AbortSignal.timeout(500)
  target.addEventListener('mouseup', () => setTimeout(() => target.select()), { once: true, signal })
}
