import type { AnyRouter } from '@tanstack/react-router'
import { nativePlugin } from './bridge'
import { hasOpenOverlay } from './open-overlay'

/** What the hardware back button does: it closes what lies above the page, then goes back, then leaves the app. */
export function handleBackPress(router: AnyRouter, canGoBack: boolean) {
  if (hasOpenOverlay()) {
    document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }))
  } else if (window.location.pathname !== '/' && (canGoBack || window.history.length > 1)) {
    router.history.back()
  } else {
    void nativePlugin('App').exit()
  }
}
