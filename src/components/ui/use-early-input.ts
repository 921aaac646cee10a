import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { useMounted } from '@/lib/base/use-mounted'

type Control = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement

/**
 * People use the server's page before hydration, and then a control holds what its page has not heard of: the next
 * render would put the old value back. So it is entered again. Takes the ref of the control's user, answers the one
 * for the control.
 */
export function useEarlyInput<Element extends Control>(ref?: Ref<Element>) {
  const control = useRef<Element>(null)
  const isFromServer = useRef(!useMounted())
  useImperativeHandle(ref, () => control.current as Element, [])
  useLayoutEffect(() => {
    const { current } = control
    if (!current || !isFromServer.current) return
    isFromServer.current = false
    const [drawn, early] = isChoice(current)
      ? [current.defaultChecked, current.checked]
      : [drawnValue(current), current.value]
    // One after the other, each with a render of its own: the fields of a form may share a state.
    if (early !== drawn) queueMicrotask(() => enterAgain(current, drawn, early))
  }, [])
  return control
}

const isChoice = (control: Control): control is HTMLInputElement =>
  control.type === 'checkbox' || control.type === 'radio'

const drawnValue = (control: Control) =>
  control instanceof HTMLSelectElement
    ? ([...control.options].find((option) => option.defaultSelected)?.value ?? control.value)
    : control.defaultValue

function enterAgain(control: Control, drawn: string | boolean, early: string | boolean) {
  if (isChoice(control)) {
    control.checked = Boolean(drawn)
    return control.click()
  }
  if (control.type !== 'file') {
    // React compares with what was last set on the element itself, and would take the same value for no change.
    control.value = String(drawn)
    Object.getOwnPropertyDescriptor(Object.getPrototypeOf(control), 'value')?.set?.call(control, early)
  }
  const type = control instanceof HTMLSelectElement || control.type === 'file' ? 'change' : 'input'
  control.dispatchEvent(new Event(type, { bubbles: true }))
}
