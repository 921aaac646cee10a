import type { AnyRouter } from '@tanstack/react-router'
import { nativePlugin } from './bridge'
import { hasOpenOverlay } from './open-overlay'

/**
 * Handles the hardware back button: closes an open overlay, else goes back. On the home page, and if there is
 * no page to go back to, it exits the app.
 */
export function handleBackPress(router: AnyRouter, canGoBack: boolean) {
  if (hasOpenOverlay()) {
    document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }))
  } else if (window.location.pathname !== '/' && (canGoBack || window.history.length > 1)) {
    router.history.back()
  } else {
    void nativePlugin('App').exit()
  }
}
