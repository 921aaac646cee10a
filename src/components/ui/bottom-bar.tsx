import type { ReactNode } from 'react'

/** A bar above the app's tabs with the buttons of a long page, the main one last. */
export function BottomBar({ children }: { children: ReactNode }) {
  return (
    <div
      data-bottom-bar
      // If the Sell button rises out of the tabs, this keeps the bar's buttons clear of it.
      className="fixed flat:static inset-x-0 bottom-0 z-30 border-line border-t bg-ground pb-safe-16 [body:has([data-raised-tab])_&]:pb-safe-19.5"
    >
      <div className="mx-auto grid max-w-3xl grid-cols-[minmax(auto,1fr)_2fr] gap-2.5 px-4 py-2.5 *:px-3">
        {children}
      </div>
    </div>
  )
}
