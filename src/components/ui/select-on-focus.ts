import type { FocusEvent } from 'react'

/** Selects a field's text when the field gets focus, so that typing replaces it. */
export function selectOnFocus({ target }: FocusEvent<HTMLInputElement>) {
  target.select()
  // In Safari, the end of the click that has focused the field would end the selection, too.
  const signal = AbortSignal.timeout(500)
  target.addEventListener('mouseup', (event) => event.preventDefault(), { once: true, signal })
}
