import { useRef } from 'react'

/**
 * Gives the focus back to what opened a dialog, also when no trigger belongs to it. A menu item is gone by then,
 * so the menu's button stands in.
 */
export function useReturnFocus() {
  const opener = useRef<HTMLElement | null>(null)
  return {
    onOpenAutoFocus() {
      const focused = document.activeElement
      const menuButton = focused?.closest('[role="menu"]')?.getAttribute('aria-labelledby')
      const target = menuButton ? document.getElementById(menuButton) : focused
      opener.current = target instanceof HTMLElement && target !== document.body ? target : null
    },
    onCloseAutoFocus(event: Event) {
      if (!opener.current?.isConnected) return
      event.preventDefault()
      opener.current.focus({ preventScroll: true })
    },
  }
}
