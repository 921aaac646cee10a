/**
 * Throttles `task`: runs it immediately, then at most once per `restMs`, with a last run for the calls in
 * between. In a hidden tab it waits until the tab is visible again.
 */
export function throttle(task: () => unknown, restMs: number) {
  let isDue = false
  let rest: ReturnType<typeof setTimeout> | undefined

  function runIfDue() {
    if (!isDue || rest || document.hidden) return
    isDue = false
    rest = setTimeout(() => {
      rest = undefined
      runIfDue()
    }, restMs)
    task()
  }

  document.addEventListener('visibilitychange', runIfDue)
  return {
    ask() {
      isDue = true
      runIfDue()
    },
    stop() {
      document.removeEventListener('visibilitychange', runIfDue)
      clearTimeout(rest)
    },
  }
}
