import type { ReactNode } from 'react'

/**
 * List items side by side, across the full width of the screen. Only mouse users get a scroll bar, since many
 * mice can't scroll sideways. `relative` keeps the tiles' visually hidden text inside the list.
 */
export function HScroll({ children }: { children: ReactNode }) {
  return (
    <ul className="relative -mx-4 no-scrollbar pointer-fine:scrollbar-thin flex snap-x scroll-px-4 gap-3 overflow-x-auto px-4 pointer-fine:pb-2">
      {children}
    </ul>
  )
}
