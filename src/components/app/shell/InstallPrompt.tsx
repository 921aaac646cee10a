import { useEffect } from 'react'

/** Suppresses the browser's own install banner. The browser's menu can still install the app. */
export function InstallPrompt() {
  useEffect(() => {
    const keepAway = (event: Event) => event.preventDefault()
    window.addEventListener('beforeinstallprompt', keepAway)
    return () => window.removeEventListener('beforeinstallprompt', keepAway)
  }, [])
  return null
}
