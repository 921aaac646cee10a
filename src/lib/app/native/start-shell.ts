import type { AnyRouter } from '@tanstack/react-router'
import { handleBackPress } from './back-press'
import { nativePlugin, type RemoveListener } from './bridge'
import { getNativePluginDiagnostics } from './bridge-diagnostics'
import { watchPublishedBridge } from './published-bridge'
import { installPullToRefresh } from './pull-to-refresh'
import { safeLog } from './safe-log'
import { handleUrlOpen } from './sign-in-link'

reportCheckpoint('APP START')
const bridgePublished = watchPublishedBridge()

/**
 * Makes the page behave like an app. Each step runs on its own, so that one that fails or hangs doesn't block
 * the others.
 */
export function startNativeShell(router: AnyRouter): () => void {
  const ended = new AbortController()
  const { signal } = ended
  reportCheckpoint('BRIDGE MOUNTED')
  if (document.readyState === 'complete') reportCheckpoint('WINDOW LOAD')
  else window.addEventListener('load', () => reportCheckpoint('WINDOW LOAD'), { once: true, signal })
  installPullToRefresh(signal)

  bridgePublished.then(() => {
    if (signal.aborted) return
    attempt('Plugins', reportPlugins)
    attempt('Status bar style', () => nativePlugin('StatusBar').setStyle('dark'))
    attempt('Status bar colour', () => nativePlugin('StatusBar').setBackgroundColor('#16181f'))
    attempt('Status bar position', () => nativePlugin('StatusBar').setOverlaysPage(false))
    attempt('Splash screen', hideSplashScreen)
    attempt('Back button', () =>
      listen(
        signal,
        nativePlugin('App').onBackPress(({ canGoBack }) => handleBackPress(router, canGoBack)),
      ),
    )
    attempt('Sign-in links', () =>
      listen(
        signal,
        nativePlugin('App').onUrlOpen(({ url }) => handleUrlOpen(router, url)),
      ),
    )
    attempt('native push init', async () => {
      const { followSessionWithPush } = await import('@/lib/notifications/native-push/follow-session')
      await listen(signal, followSessionWithPush(router))
    })
    reportCheckpoint('APP READY')
  })
  return () => ended.abort()
}

async function attempt(step: string, run: () => unknown) {
  try {
    await run()
  } catch (error) {
    safeLog(`${step} failed`, error)
  }
}

/** Removes the listener on abort, or immediately if the signal has already aborted. */
async function listen(signal: AbortSignal, added: RemoveListener | Promise<RemoveListener>) {
  const remove = await added
  if (signal.aborted) remove()
  else signal.addEventListener('abort', remove)
}

function reportCheckpoint(name: string) {
  safeLog(name, { at: Date.now(), path: window.location.pathname })
}

function reportPlugins() {
  const diagnostics = getNativePluginDiagnostics()
  safeLog('plugins', diagnostics)
  const { Browser } = diagnostics.availability
  if (!Browser?.live) console.warn('[Holvane] Browser plugin unavailable on live bridge', Browser)
}

/**
 * Hides the splash screen after two frames, when the page is painted, so that no blank screen shows in
 * between.
 */
async function hideSplashScreen() {
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
  await nativePlugin('SplashScreen').hide({ fadeMs: 250 })
}
