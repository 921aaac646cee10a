import { useEffect } from 'react'

/** Keeps the browser's own install banner away; the browser's menu still installs the app. */
export function InstallPrompt() {
  useEffect(() => {
    const keepAway = (event: Event) => event.preventDefault()
    window.addEventListener('beforeinstallprompt', keepAway)
    return () => window.removeEventListener('beforeinstallprompt', keepAway)
  }, [])
  return null
}
