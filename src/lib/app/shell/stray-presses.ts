/** People tap twice out of habit or impatience: two presses this close in time and place are meant as one. */
const REPEAT_MS = 500
const REPEAT_PX = 32
/** What has come under the finger this short a time ago nobody has read yet. */
const UNREAD_MS = 400
/** A write may take long, and moves things when it ends. */
const WATCH_MS = 10_000

const CONTROL =
  'a, button, label, input, select, textarea, summary, [role="button"], [role^="menuitem"], [role="option"]'
const OVERLAY = '[role="dialog"], [role="alertdialog"], [role="menu"]'

/** Every press changes it. Its state can't be compared, since that changes before the click and not after it. */
const CHECKBOX = 'input[type="checkbox"], label:has(input[type="checkbox"])'

/** A page with this attribute anywhere takes every press: a game is played faster than a form is filled in. */
const TAKES_ALL = '[data-takes-every-press]'

/**
 * Ignores the second of two presses at one place when something else has just come under the finger: the next row's
 * "Confirm", the button of a sheet that has just opened, or one in a dialog that is closing. Nor does it turn a toggle
 * back. A control that stayed as it was, such as a stepper, takes every press.
 */
export function ignoreStrayPresses() {
  /** The last press that counted, what it met, and what lies there now. Whoever goes on tapping there keeps it alive. */
  let last: { x: number; y: number; at: number; met: Sight; now: Sight; changedAt: number } | null = null
  let watch: ReturnType<typeof setTimeout>
  let isStray = false
  /** A button that moves away between mouse down and up gets no click. The second press is then the first that counts. */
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

  /** Menus open and dialogs close before there is a click. */
  function hold(event: Event) {
    if (isStray) event.stopImmediatePropagation()
  }

  function onPointerDown(event: PointerEvent) {
    const repeats = isRepeat(event)
    // Here and not at the click: a disabled button gets none.
    if (last && repeats) last.at = event.timeStamp
    isStray = event.pointerType !== 'mouse' && repeats && (hasChanged() || turnsBack())
    hold(event)
  }

  /** For a mouse the system says what a double click is, and not before this event. */
  function onMouseDown(event: MouseEvent) {
    if (event.detail === 1) hasFirstClick = false
    isStray ||= event.detail > 1 && hasFirstClick && (hasChanged() || turnsBack())
    hold(event)
  }

  function onClick(event: MouseEvent) {
    // The keyboard, assistive technology and scripts press a control, not a place.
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
  // A finger that scrolls is no press, and whoever scrolls chooses what comes to lie there.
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
    // What a press does there. A count may stand in the label, and changes with every press.
    action: control && `${control.getAttribute('aria-label')} ${control.textContent}`.replace(/\d+/g, ''),
    // A toggle may keep its label, and yet the next press undoes the last one.
    isPressed: control?.getAttribute('aria-pressed'),
    overlay,
    isClosing: overlay?.getAttribute('data-state') === 'closed',
  }
}

const isSame = (one: Sight, other: Sight) =>
  (Object.keys(one) as (keyof Sight)[]).every((part) => one[part] === other[part])
