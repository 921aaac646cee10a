import type { AnyRouter } from '@tanstack/react-router'
import { toast } from '@/lib/base/toast'
import { safeLog } from './safe-log'

const SIGN_IN_CALLBACK = 'holvane://auth/callback'

/** Completes a sign-in from the browser window above the app. The URL's query is secret, and never logged. */
export async function handleUrlOpen(router: AnyRouter, url: string | undefined) {
  safeLog('appUrlOpen', url?.split(/[?#]/, 1)[0])
  if (!url?.startsWith(SIGN_IN_CALLBACK)) return
  try {
    const { completeNativeOAuthFromUrl } = await import('@/lib/accounts/auth/native-google-auth')
    const { error } = await completeNativeOAuthFromUrl(url)
    if (error) toast.error(error.message || 'Google sign-in failed.')
    else await router.navigate({ to: '/' })
  } catch (error) {
    safeLog('appUrlOpen handler failed', error)
  }
}
