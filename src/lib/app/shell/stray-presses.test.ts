import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ignoreStrayPresses } from './stray-presses'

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
  ignoreStrayPresses()
  window.addEventListener('click', onPress)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  onPress.mockClear()
})

function tap() {
  for (const type of ['pointerdown', 'click']) {
    const event = new Event(type, { cancelable: true })
    const details = { clientX: 9, clientY: 9, detail: 1, pointerType: 'touch', timeStamp: performance.now() }
    for (const [name, value] of Object.entries(details)) Object.defineProperty(event, name, { value })
    window.dispatchEvent(event)
  }
}

test.each([
  { name: 'the next row moves up as a slow write ends', movesAfter: 700, tapsAfter: 900, presses: 1 },
  { name: 'the next row has been there to read', movesAfter: 300, tapsAfter: 900, presses: 2 },
  { name: 'the control stayed as it was', movesAfter: Infinity, tapsAfter: 100, presses: 2 },
])('$name: $presses', ({ movesAfter, tapsAfter, presses }) => {
  tap()
  vi.advanceTimersByTime(Math.min(movesAfter, tapsAfter))
  if (movesAfter < tapsAfter) {
    underFinger = control('Confirm')
    vi.advanceTimersByTime(tapsAfter - movesAfter)
  }
  tap()
  expect(onPress).toHaveBeenCalledTimes(presses)
})
