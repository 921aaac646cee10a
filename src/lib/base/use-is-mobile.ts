import { useEffect, useState } from 'react'

export const MOBILE_BREAKPOINT = 768

/** Checks the shorter side, so that a phone held sideways counts, too. */
export const hasPhoneScreen = () => Math.min(window.innerWidth, window.innerHeight) < MOBILE_BREAKPOINT

/** False until the page has hydrated. */
export function useIsMobile() {
  const [isMobile, setIsMobile] = useState(false)

  useEffect(() => {
    const update = () => setIsMobile(hasPhoneScreen())
    const narrow = window.matchMedia(`(max-width: ${MOBILE_BREAKPOINT - 1}px)`)
    update()
    narrow.addEventListener('change', update)
    window.addEventListener('resize', update)
    window.addEventListener('orientationchange', update)
    return () => {
      narrow.removeEventListener('change', update)
      window.removeEventListener('resize', update)
      window.removeEventListener('orientationchange', update)
    }
  }, [])

  return isMobile
}
