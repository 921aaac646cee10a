/** People tap twice out of habit or impatience: two presses this close in time and place are meant as one. */
const REPEAT_MS = 500
const REPEAT_PX = 32

const CONTROL =
  'a, button, label, input, select, textarea, summary, [role="button"], [role^="menuitem"], [role="option"]'
const OVERLAY = '[role="dialog"], [role="alertdialog"], [role="menu"]'

/** A page with this attribute anywhere takes every press: a game is played faster than a form is filled in. */
const TAKES_ALL = '[data-takes-every-press]'

type Press = ReturnType<typeof whatIsAt> & { x: number; y: number; at: number }

/**
 * Ignores the second of two quick presses when the first has put something else under the finger: the next row's
 * "Confirm", the button of a sheet that has just opened, or one in a dialog that is closing. A control that stayed as
 * it was, such as a stepper, takes every press. Answers what ends it.
 */
export function ignoreStrayPresses() {
  const listening = new AbortController()
  const options = { capture: true, signal: listening.signal }
  let last: Press | null = null
  let isRepeat = false
  let isStray = false

  function onPointerDown(event: PointerEvent) {
    isRepeat =
      last !== null &&
      event.timeStamp - last.at < REPEAT_MS &&
      Math.hypot(event.clientX - last.x, event.clientY - last.y) < REPEAT_PX
    // Whoever goes on tapping is still at the same press, also on a disabled button, which gets no click.
    if (last && isRepeat) last.at = event.timeStamp
    isStray = isRepeat && hasChanged(last)
    hold(event)
  }

  /** Menus open and dialogs close before there is a click. */
  function hold(event: Event) {
    if (isStray) event.stopImmediatePropagation()
  }

  function onClick(event: MouseEvent) {
    // The keyboard, assistive technology and scripts press a control, not a place.
    if (event.detail === 0) return
    // For a mouse the system says what a double click is.
    const isMouse = (event as PointerEvent).pointerType === 'mouse'
    if (isRepeat && (!isMouse || event.detail > 1) && (isStray || hasChanged(last))) {
      event.preventDefault()
      event.stopImmediatePropagation()
      return
    }
    const { clientX: x, clientY: y, timeStamp: at } = event
    last = { ...whatIsAt(x, y), x, y, at }
  }

  window.addEventListener('pointerdown', onPointerDown, options)
  for (const type of ['pointerup', 'mousedown', 'mouseup']) window.addEventListener(type, hold, options)
  // A finger that scrolls is no press.
  window.addEventListener('pointercancel', () => (last = null), options)
  window.addEventListener('click', onClick, options)
  return () => listening.abort()
}

function hasChanged(press: Press | null) {
  if (!press || document.querySelector(TAKES_ALL)) return false
  const now = whatIsAt(press.x, press.y)
  return (
    now.control !== press.control ||
    now.action !== press.action ||
    now.overlay !== press.overlay ||
    now.overlay?.getAttribute('data-state') === 'closed'
  )
}

function whatIsAt(x: number, y: number) {
  const element = document.elementFromPoint(x, y)
  const control = element?.closest(CONTROL)
  return {
    control,
    // What a press does there. A count may stand in the label, and changes with every press.
    action: control && `${control.getAttribute('aria-label')} ${control.textContent}`.replace(/\d+/g, ''),
    overlay: element?.closest(OVERLAY),
  }
}
