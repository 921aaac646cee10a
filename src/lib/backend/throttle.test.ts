import { expect, onTestFinished, test, vi } from 'vitest'
import { throttle } from './throttle'

test('a burst of calls runs the task twice, and a hidden tab waits until it is visible', () => {
  const tab = Object.assign(new EventTarget(), { hidden: false })
  vi.stubGlobal('document', tab)
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals())
  const task = vi.fn()
  const { ask, stop } = throttle(task, 5000)

  for (let event = 0; event < 100; event++) ask()
  expect(task).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(60_000)
  expect(task).toHaveBeenCalledTimes(2)

  tab.hidden = true
  ask()
  vi.advanceTimersByTime(60_000)
  expect(task).toHaveBeenCalledTimes(2)
  tab.hidden = false
  tab.dispatchEvent(new Event('visibilitychange'))
  expect(task).toHaveBeenCalledTimes(3)

  ask()
  stop()
  vi.advanceTimersByTime(60_000)
  expect(task).toHaveBeenCalledTimes(3)
})
