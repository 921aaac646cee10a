import type { AnyRouter } from '@tanstack/react-router'

/**
 * Ignores scrolling while a page is loading. Its placeholder is short, so the browser scrolls up. The router
 * would save that as the scroll position of the last page, and Back would lead to its top.
 */
export function keepScrollWhileLoading(router: AnyRouter) {
  function hide(event: Event) {
    if (event.target === document && router.state.status === 'pending') event.stopPropagation()
  }
  window.addEventListener('scroll', hide, { capture: true, passive: true })
}
