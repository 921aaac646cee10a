import { AuthClient } from '@supabase/auth-js'
import { nativePlugin } from '@/lib/app/native/bridge'
import { getNativePluginDiagnostics } from '@/lib/app/native/bridge-diagnostics'
import { createOnFirstUse } from '@/lib/backend/lazy-client'
import { supabase } from '@/lib/backend/supabase'

export const NATIVE_OAUTH_REDIRECT = 'holvane://auth/callback'

const NEEDS_BROWSER = 'Google login requires Android Browser plugin. Please use email login for now.'

/** The result of opening the browser or of completing the sign-in. Without an `error`, it succeeded. */
type Outcome = { error?: Error }

/**
 * Auth client for the PKCE flow. Another app can intercept a link with the "holvane:" scheme, so the link
 * contains only a code, which is worthless without the verifier stored here. The verifier is the only thing
 * saved, in case Android ends the app during the sign-in. Links in emails have to work on other devices, so
 * they use the usual client.
 */
const codeClient = createOnFirstUse(
  () =>
    new AuthClient({
      url: `${import.meta.env.VITE_SUPABASE_URL}/auth/v1`,
      headers: { apikey: import.meta.env.VITE_SUPABASE_PUBLISHABLE_KEY },
      flowType: 'pkce',
      storageKey: 'holvane-google',
      autoRefreshToken: false,
      detectSessionInUrl: false,
      storage: {
        getItem: (key) => window.localStorage.getItem(key),
        setItem: (key, value) => {
          if (key.endsWith('-code-verifier')) window.localStorage.setItem(key, value)
        },
        removeItem: (key) => window.localStorage.removeItem(key),
      },
    }),
)

/** Opens Google's sign-in in a browser window above the app. A deep link then leads back to the app. */
export async function startNativeGoogleSignIn(): Promise<Outcome> {
  try {
    const { availability, pluginKeys, pluginHeaders } = getNativePluginDiagnostics()
    if (!availability.Browser?.live) {
      console.warn('[Holvane] Browser plugin unavailable on live bridge', {
        browser: availability.Browser,
        pluginKeys,
        pluginHeaders,
      })
      return { error: new Error(NEEDS_BROWSER) }
    }
    const { data, error } = await codeClient.signInWithOAuth({
      provider: 'google',
      options: { redirectTo: NATIVE_OAUTH_REDIRECT, skipBrowserRedirect: true },
    })
    if (error) return { error }
    if (!data.url) return { error: new Error('No OAuth URL returned') }
    return await openAboveApp(data.url)
  } catch {
    return { error: new Error(NEEDS_BROWSER) }
  }
}

async function openAboveApp(url: string): Promise<Outcome> {
  try {
    await nativePlugin('Browser').open(url)
    return {}
  } catch (error) {
    console.warn('[Holvane] Browser.open failed', String(error))
    return { error: new Error(NEEDS_BROWSER) }
  }
}

/** Exchanges the code in the deep link that ends a Google sign-in for a session in this app. */
export async function completeNativeOAuthFromUrl(url: string): Promise<Outcome> {
  try {
    const { searchParams } = new URL(url)
    await closeBrowser()
    const refusal = searchParams.get('error_description') || searchParams.get('error')
    if (refusal) return { error: new Error(refusal) }
    const code = searchParams.get('code')
    if (!code) return { error: new Error('Missing auth code in callback') }

    const { data, error } = await codeClient.exchangeCodeForSession(code)
    if (error) return { error }
    const handover = await supabase.auth.setSession(data.session)
    return handover.error ? { error: handover.error } : {}
  } catch (error) {
    return { error: error instanceof Error ? error : new Error(String(error)) }
  }
}

async function closeBrowser() {
  let browser: ReturnType<typeof nativePlugin<'Browser'>>
  try {
    browser = nativePlugin('Browser')
  } catch {
    console.warn('[Holvane] Browser.close unavailable during OAuth callback')
    return
  }
  // The browser window may already be closed.
  await browser.close().catch(() => {})
}
