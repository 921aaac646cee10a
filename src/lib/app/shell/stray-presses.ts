/** People tap twice out of habit or impatience: two presses this close in time and place are meant as one. */
const REPEAT_MS = 500
const REPEAT_PX = 32

const CONTROL =
  'a, button, label, input, select, textarea, summary, [role="button"], [role^="menuitem"], [role="option"]'
const OVERLAY = '[role="dialog"], [role="alertdialog"], [role="menu"]'

/** A page with this attribute anywhere takes every press: a game is played faster than a form is filled in. */
const TAKES_ALL = '[data-takes-every-press]'

/**
 * Ignores the second of two quick presses when the first has put something else under the finger: the next row's
 * "Confirm", the button of a sheet that has just opened, or one in a dialog that is closing. A control that stayed as
 * it was, such as a stepper, takes every press.
 */
export function ignoreStrayPresses() {
  /** The last press that counted, and what it met. Whoever goes on tapping there keeps it alive. */
  let last: (ReturnType<typeof whatIsAt> & { x: number; y: number; at: number }) | null = null
  let isRepeat = false
  let isStray = false

  function hasChanged() {
    if (!last || document.querySelector(TAKES_ALL)) return false
    const now = whatIsAt(last.x, last.y)
    return (
      now.control !== last.control ||
      now.action !== last.action ||
      now.overlay !== last.overlay ||
      now.overlay?.getAttribute('data-state') === 'closed'
    )
  }

  /** Menus open and dialogs close before there is a click. */
  function hold(event: Event) {
    if (isStray) event.stopImmediatePropagation()
  }

  function onPointerDown(event: PointerEvent) {
    isRepeat =
      last !== null &&
      event.timeStamp - last.at < REPEAT_MS &&
      Math.hypot(event.clientX - last.x, event.clientY - last.y) < REPEAT_PX
    // Here and not at the click: a disabled button gets none.
    if (last && isRepeat) last.at = event.timeStamp
    isStray = isRepeat && hasChanged()
    hold(event)
  }

  function onClick(event: MouseEvent) {
    // The keyboard, assistive technology and scripts press a control, not a place.
    if (event.detail === 0) return
    // For a mouse the system says what a double click is.
    const isDouble = (event as PointerEvent).pointerType === 'mouse' ? event.detail > 1 : isRepeat
    if (isDouble && (isStray || hasChanged())) {
      event.preventDefault()
      event.stopImmediatePropagation()
      return
    }
    const { clientX: x, clientY: y, timeStamp: at } = event
    last = { ...whatIsAt(x, y), x, y, at }
  }

  window.addEventListener('pointerdown', onPointerDown, true)
  for (const type of ['pointerup', 'mousedown', 'mouseup']) window.addEventListener(type, hold, true)
  window.addEventListener('click', onClick, true)
  // A finger that scrolls is no press.
  window.addEventListener('pointercancel', () => (last = null), true)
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
