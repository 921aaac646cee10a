import { type FocusEvent, useRef } from 'react'

/**
 * Returns focus to the element that opened a dialog, even if the dialog has no trigger. A menu item is gone
 * by then, so the menu's button gets focus. If the element was deleted with its row, the list or section
 * around it gets focus, since the next Tab would otherwise start from the top of the page.
 */
export function useReturnFocus() {
  const opener = useRef<HTMLElement | null>(null)
  const around = useRef<HTMLElement[]>([])
  function note(focused: Element | null) {
    const menuButton = focused?.closest('[role="menu"]')?.getAttribute('aria-labelledby')
    const target = menuButton ? document.getElementById(menuButton) : focused
    opener.current = target instanceof HTMLElement && target !== document.body ? target : null
    around.current = ancestorsOf(opener.current)
  }
  return {
    onOpenAutoFocus: () => note(document.activeElement),
    // A field with `autoFocus` takes focus before the event above, which is then skipped.
    onFocus({ currentTarget, relatedTarget }: FocusEvent) {
      if (relatedTarget && !opener.current && !currentTarget.contains(relatedTarget)) note(relatedTarget)
    },
    onCloseAutoFocus(event: Event) {
      const target = opener.current
      opener.current = null
      if (target?.isConnected && !target.matches(':disabled')) {
        event.preventDefault()
        target.focus({ preventScroll: true })
      } else if (document.activeElement === document.body) {
        const place = around.current.find(({ isConnected }) => isConnected)
        if (!place) return
        event.preventDefault()
        focusOnce(place)
      }
    },
  }
}

function ancestorsOf(element: HTMLElement | null): HTMLElement[] {
  const parent = element?.parentElement
  return parent && parent !== document.body ? [parent, ...ancestorsOf(parent)] : []
}

function focusOnce(place: HTMLElement) {
  if (!place.hasAttribute('tabindex')) {
    place.tabIndex = -1
    // No focus ring: the element may be the whole page, and can't be clicked.
    place.style.outline = 'none'
    const restore = () => {
      place.removeAttribute('tabindex')
      place.style.outline = ''
    }
    place.addEventListener('blur', restore, { once: true })
  }
  place.focus({ preventScroll: true })
}
