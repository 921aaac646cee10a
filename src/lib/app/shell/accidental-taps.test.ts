/*
 * Sends made-up pointer and mouse events through the listeners of `ignoreAccidentalTaps` and
 * counts the clicks that still reach `onPress`. Replacing `underFinger` between two taps plays the
 * part of a page that shifts, and fake timers set the time between them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ignoreAccidentalTaps } from './accidental-taps'

/**
 * Each call makes a new element, so a second "Confirm" counts as another control despite its equal
 * label. Only the selector for controls contains "button", so no overlay is ever found.
 */
const control = (textContent: string) => {
  const element = { textContent, getAttribute: () => null, matches: () => false }
  return { closest: (selector: string) => (selector.includes('button') ? element : null) }
}

let underFinger = control('Confirm')
const onPress = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  const window = new EventTarget()
  vi.stubGlobal('window', window)
  vi.stubGlobal('document', { elementFromPoint: () => underFinger, querySelector: () => null })
  ignoreAccidentalTaps()
  // Has to be added after `ignoreAccidentalTaps()`, whose `stopImmediatePropagation` holds back
  // only later listeners.
  window.addEventListener('click', onPress)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  onPress.mockClear()
})

function send(types: string[], changes: object = {}) {
  for (const type of types) {
    const event = new Event(type, { cancelable: true })
    const place = { clientX: 9, clientY: 9, timeStamp: performance.now() }
    // Own properties hide the event's read-only `timeStamp`, which has to run on the same clock as
    // `performance.now()` in the tested code.
    for (const [name, value] of Object.entries({ ...place, detail: 1, pointerType: 'touch', ...changes }))
      Object.defineProperty(event, name, { value })
    window.dispatchEvent(event)
  }
}

const tap = () => send(['pointerdown', 'click'])
const click = (detail: number) =>
  send(['pointerdown', 'mousedown', 'click'], { pointerType: 'mouse', detail })

// The position is checked every 100 ms. A move at 700 is noticed at 800, 100 ms before the second
// tap and under the limit of 400. A move at 300 is noticed at 400, which leaves 500 ms.
test.each([
  { name: 'the next row moves up as a slow write ends', movesAfter: 700, tapsAfter: 900, presses: 1 },
  { name: 'the next row was there long enough to be read', movesAfter: 300, tapsAfter: 900, presses: 2 },
  { name: 'the control stayed as it was', movesAfter: Infinity, tapsAfter: 100, presses: 2 },
])('taps that count when $name: $presses', ({ movesAfter, tapsAfter, presses }) => {
  tap()
  vi.advanceTimersByTime(Math.min(movesAfter, tapsAfter))
  if (movesAfter < tapsAfter) {
    underFinger = control('Confirm')
    vi.advanceTimersByTime(tapsAfter - movesAfter)
  }
  tap()
  expect(onPress).toHaveBeenCalledTimes(presses)
})

test.each([
  { name: 'a double click', between: () => {}, presses: 1 },
  { name: 'two clicks between which the page was scrolled', between: () => send(['wheel']), presses: 2 },
  {
    name: 'a click after one that missed its moving button',
    between: () => {
      vi.advanceTimersByTime(2000)
      // This press has a count of 1 and no click, so it clears `hasFirstClick`, and the next click
      // isn't taken for a repeat.
      send(['pointerdown', 'mousedown'], { pointerType: 'mouse' })
    },
    presses: 2,
  },
])('clicks that count on a control that has changed, for $name: $presses', ({ between, presses }) => {
  click(1)
  underFinger = control('Save')
  between()
  click(2)
  expect(onPress).toHaveBeenCalledTimes(presses)
})
