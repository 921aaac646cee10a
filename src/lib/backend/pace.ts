/**
 * Runs `task` at once when asked, then at most once in `restMs`, with a last run for what was asked meanwhile. In a
 * hidden tab it waits until somebody looks again.
 */
export function pace(task: () => unknown, restMs: number) {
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
