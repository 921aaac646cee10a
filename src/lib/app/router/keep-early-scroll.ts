/**
 * Returns the router's `scrollRestoration` option. It is off for the first render if the user has already
 * scrolled before hydration, since the router would scroll back to the top.
 */
export function keepEarlyScroll() {
  let isFirstRender = typeof window !== 'undefined'
  return () => {
    const isScrolled = isFirstRender && window.scrollY > 0
    isFirstRender = false
    // The router saves a scroll position only after a scroll event, so this sends one.
    if (isScrolled) requestAnimationFrame(() => document.dispatchEvent(new Event('scroll')))
    return !isScrolled
  }
}
