import type { AnyRouter } from '@tanstack/react-router'

/**
 * Ignores scrolling while the placeholder of a page is shown. It is short, so the browser scrolls up. The
 * router would save that as the scroll position of the last page, and Back would lead to its top.
 */
export function keepScrollWhileLoading(router: AnyRouter) {
  function hide(event: Event) {
    const isPlaceholder = router.state.matches.some(({ status }) => status === 'pending')
    if (event.target === document && isPlaceholder) event.stopPropagation()
  }
  window.addEventListener('scroll', hide, { capture: true, passive: true })
}
