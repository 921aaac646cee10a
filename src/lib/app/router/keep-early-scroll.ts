/**
 * Somebody may have scrolled the server's page before the app took it over. The router would throw them back to
 * the top with its first render, so that one render leaves the page where it is.
 */
export function keepEarlyScroll() {
  let isFirstRender = typeof window !== 'undefined'
  return () => {
    const isScrolled = isFirstRender && window.scrollY > 0
    isFirstRender = false
    // The router only remembers a position after a scroll that it has seen.
    if (isScrolled) requestAnimationFrame(() => document.dispatchEvent(new Event('scroll')))
    return !isScrolled
  }
}
