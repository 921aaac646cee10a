/** Users double-tap out of habit or impatience: two taps this close in time and position are meant as one. */
const REPEAT_MS = 500
const REPEAT_PX = 32
/** A control that appeared under the finger less than this long ago can't have been read yet. */
const UNREAD_MS = 400
/** How long the tapped position is watched: a write may take long, and shifts the page when it ends. */
const WATCH_MS = 10_000

const CONTROL =
  'a, button, label, input, select, textarea, summary, [role="button"], [role^="menuitem"], [role="option"]'
const OVERLAY = '[role="dialog"], [role="alertdialog"], [role="menu"]'

/** Every click toggles a checkbox. Its state can't be compared, since it changes before the click event. */
const CHECKBOX = 'input[type="checkbox"], label:has(input[type="checkbox"])'

/** A page with this attribute accepts every tap: games are played faster than forms are filled in. */
const TAKES_ALL = '[data-takes-every-press]'

/**
 * Ignores the second of two taps at one position if another control has just appeared there: the next row's
 * "Confirm", the button of a sheet that has just opened, or one in a dialog that is closing. It also keeps a
 * double tap from switching a toggle back. A control that stayed as it was, such as a stepper, accepts every
 * tap.
 */
export function ignoreAccidentalTaps() {
  /**
   * The last accepted tap: `met` is what it hit, `now` is what is at that position now, and `changedAt` is
   * when that last changed. Taps that soon follow at the same position renew `at`.
   */
  let last: { x: number; y: number; at: number; met: Sight; now: Sight; changedAt: number } | null = null
  let watch: ReturnType<typeof setTimeout>
  let isStray = false
  /**
   * Whether the first press of a double click has caused a click. If the button moved away during the press,
   * it hasn't, and the second press isn't a repeat.
   */
  let hasFirstClick = false

  function look() {
    if (!last) return
    const now = whatIsAt(last.x, last.y)
    if (!isSame(now, last.now)) last.changedAt = performance.now()
    last.now = now
  }

  function keepLooking() {
    look()
    if (last && performance.now() - last.at < WATCH_MS) watch = setTimeout(keepLooking, 100)
    else last = null
  }

  function isRepeat({ clientX, clientY, timeStamp, pointerType }: PointerEvent) {
    if (!last || Math.hypot(clientX - last.x, clientY - last.y) >= REPEAT_PX) return false
    look()
    return (
      timeStamp - last.at < REPEAT_MS || (pointerType !== 'mouse' && timeStamp - last.changedAt < UNREAD_MS)
    )
  }

  const hasChanged = () => last !== null && !isSame(last.now, last.met) && !document.querySelector(TAKES_ALL)
  const turnsBack = () => Boolean(last?.now.control?.matches(CHECKBOX)) && !document.querySelector(TAKES_ALL)

  /** Also stops the pointer events before a stray click, which can open menus or close dialogs. */
  function hold(event: Event) {
    if (isStray) event.stopImmediatePropagation()
  }

  function onPointerDown(event: PointerEvent) {
    const repeats = isRepeat(event)
    // Renews `at` here and not in `onClick`, since a disabled button gets no click.
    if (last && repeats) last.at = event.timeStamp
    isStray = event.pointerType !== 'mouse' && repeats && (hasChanged() || turnsBack())
    hold(event)
  }

  /** Detects a mouse's double clicks by `detail`, the system's click count, which `pointerdown` lacks. */
  function onMouseDown(event: MouseEvent) {
    if (event.detail === 1) hasFirstClick = false
    isStray ||= event.detail > 1 && hasFirstClick && (hasChanged() || turnsBack())
    hold(event)
  }

  function onClick(event: MouseEvent) {
    // Clicks by keyboard, assistive technology and scripts have no `detail`: they hit a control, not a
    // position.
    if (event.detail === 0) return
    const repeats = isRepeat(event as PointerEvent)
    const isMouse = (event as PointerEvent).pointerType === 'mouse'
    const isDouble = isMouse ? event.detail > 1 && hasFirstClick : repeats
    if (isDouble && (isStray || hasChanged())) {
      event.preventDefault()
      event.stopImmediatePropagation()
      return
    }
    hasFirstClick = true
    const { clientX: x, clientY: y, timeStamp: at } = event
    const met = whatIsAt(x, y)
    last = { x, y, at, met, now: met, changedAt: -Infinity }
    clearTimeout(watch)
    watch = setTimeout(keepLooking, 100)
  }

  window.addEventListener('pointerdown', onPointerDown, true)
  window.addEventListener('mousedown', onMouseDown, true)
  for (const type of ['pointerup', 'mouseup']) window.addEventListener(type, hold, true)
  window.addEventListener('click', onClick, true)
  // Scrolling isn't a tap, and users who scroll expect something else under their finger.
  for (const type of ['pointercancel', 'wheel']) {
    window.addEventListener(type, () => (last = null), { capture: true, passive: true })
  }
}

type Sight = ReturnType<typeof whatIsAt>

function whatIsAt(x: number, y: number) {
  const element = document.elementFromPoint(x, y)
  const control = element?.closest(CONTROL)
  const overlay = element?.closest(OVERLAY)
  return {
    control,
    // The label tells what a tap does. Digits are removed, since a count in it may change with every tap.
    action: control && `${control.getAttribute('aria-label')} ${control.textContent}`.replace(/\d+/g, ''),
    // A toggle may keep its label, although the next tap undoes the last one.
    isPressed: control?.getAttribute('aria-pressed'),
    overlay,
    isClosing: overlay?.getAttribute('data-state') === 'closed',
  }
}

const isSame = (one: Sight, other: Sight) =>
  (Object.keys(one) as (keyof Sight)[]).every((part) => one[part] === other[part])
