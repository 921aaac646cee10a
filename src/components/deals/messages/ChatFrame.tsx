import { type ReactNode, useEffect, useState } from 'react'
import { cn } from '@/lib/base/cn'

/** Less than this is a browser's own bar coming or going. */
const KEYBOARD_PX = 120

/**
 * Fills the screen between the header and the tabs, so that only the messages scroll. Above a phone's keyboard it
 * takes all that is left in sight.
 */
export function ChatFrame({ children }: { children: ReactNode }) {
  const aboveKeyboard = useAreaAboveKeyboard()
  return (
    <div
      data-fills-screen
      style={aboveKeyboard ?? undefined}
      className={cn(
        'fixed inset-x-0 mx-auto flex max-w-3xl flex-col bg-ground md:border-line/60 md:border-x',
        // Below, the Sell button rises out of the tab bar.
        aboveKeyboard ? 'z-45' : 'top-[calc(3.5rem+1px+env(safe-area-inset-top))] bottom-0 pb-safe-19',
      )}
    >
      {children}
    </div>
  )
}

/** Phones lay their keyboard over the page without making it shorter. `null` while there is none. */
function useAreaAboveKeyboard() {
  const [area, setArea] = useState<{ top: number; height: number } | null>(null)
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const measure = () => {
      const isCovered =
        viewport.scale < 1.01 && document.documentElement.clientHeight - viewport.height > KEYBOARD_PX
      setArea(isCovered ? { top: viewport.offsetTop, height: viewport.height } : null)
    }
    const listening = new AbortController()
    viewport.addEventListener('resize', measure, { signal: listening.signal })
    viewport.addEventListener('scroll', measure, { signal: listening.signal })
    return () => listening.abort()
  }, [])
  return area
}
