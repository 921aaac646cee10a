import { type ReactNode, useEffect, useState } from 'react'
import { cn } from '@/lib/base/cn'

/** The minimum height of an on-screen keyboard, to distinguish it from the browser's toolbar. */
const KEYBOARD_PX = 120

/**
 * Fills the screen between the header and the tab bar, so that only the messages scroll. On a phone held
 * sideways, both are hidden. While a phone's keyboard is open, it fills the visible area above the keyboard.
 */
export function ChatFrame({ children }: { children: ReactNode }) {
  const aboveKeyboard = useAreaAboveKeyboard()
  return (
    <div
      data-fills-screen
      style={aboveKeyboard ?? undefined}
      className={cn(
        'fixed inset-x-0 mx-auto flex max-w-3xl flex-col bg-ground md:border-line/60 md:border-x',
        // The padding is for the tab bar and the Sell button that sticks out of it.
        aboveKeyboard
          ? 'z-45'
          : 'top-[calc(3.5rem+1px+env(safe-area-inset-top))] bottom-0 pb-safe-19 short:top-0 short:pb-safe-0',
      )}
    >
      {children}
    </div>
  )
}

/**
 * Returns the area above a phone's keyboard, which covers the page without resizing it. Returns `null` if no
 * keyboard is open.
 */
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
