import type { ReactNode } from 'react'

/**
 * List items side by side, across the full width of the screen. Touch needs no scroll bar; a mouse without a
 * sideways wheel does. `relative` keeps the tiles' visually hidden texts inside.
 */
export function HScroll({ children }: { children: ReactNode }) {
  return (
    <ul className="relative -mx-4 no-scrollbar pointer-fine:scrollbar-thin flex snap-x scroll-px-4 gap-3 overflow-x-auto px-4 pointer-fine:pb-2">
      {children}
    </ul>
  )
}
