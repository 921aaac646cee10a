import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { useMounted } from '@/lib/base/use-mounted'

type Control = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement

/**
 * Keeps what users enter before hydration. React doesn't know that value, and the next render would restore
 * the old one, so this enters it again. Takes the caller's ref, and returns the one for the control.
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
    // Enters each value in its own microtask, so that the page rerenders in between: the fields of a form may
    // share one state.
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
    // React ignores an event if the value equals the one last set on the element, so this first sets the old
    // value, and then the new one with the prototype's setter, which React doesn't notice.
    control.value = String(drawn)
    Object.getOwnPropertyDescriptor(Object.getPrototypeOf(control), 'value')?.set?.call(control, early)
  }
  const type = control instanceof HTMLSelectElement || control.type === 'file' ? 'change' : 'input'
  control.dispatchEvent(new Event(type, { bubbles: true }))
}
