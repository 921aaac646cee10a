import type { ReactNode } from 'react'

/** The buttons of a long page, the main one last: above the tabs, in reach of a thumb. */
export function BottomBar({ children }: { children: ReactNode }) {
  return (
    <div
      data-bottom-bar
      // Where the Sell button rises out of the tabs, this bar's buttons keep clear of it.
      className="fixed inset-x-0 bottom-0 z-30 border-line border-t bg-ground pb-safe-16 [body:has([data-raised-tab])_&]:pb-safe-19.5"
    >
      <div className="mx-auto grid max-w-3xl grid-cols-[minmax(auto,1fr)_2fr] gap-2.5 px-4 py-2.5 *:px-3">
        {children}
      </div>
    </div>
  )
}
