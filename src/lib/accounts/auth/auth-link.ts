import { isAuthImplicitGrantRedirectError } from '@supabase/auth-js'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'

/**
 * Mail links and the Google sign-in lead back to the site with a session, or an error, in the fragment. The auth
 * client reads it while it is made; right after that it leaves the address, before the router, the history or
 * anybody who copies the address can keep it. Call this before the app mounts.
 */
export function takeUpAuthLink() {
  if (!/[#&](access_token|error)=/.test(window.location.hash)) return
  void supabase.auth
  window.history.replaceState(window.history.state, '', window.location.pathname + window.location.search)
}

/**
 * Why the link that opened this page gave no session, or null. Whoever was signed in before still is: the session
 * that is there then has nothing to do with the link.
 */
export async function readFailedLink(): Promise<string | null> {
  const { error } = await supabase.auth.initialize()
  if (!error) return null
  // Anybody can write a text into an address, so the page never repeats the one it finds there.
  const isMailLink = isAuthImplicitGrantRedirectError(error) && error.details?.code === 'otp_expired'
  return isMailLink ? 'This link is invalid or has expired.' : 'Sign-in failed. Please try again.'
}

/** A link that gave no session would otherwise just open the page, as if all were well. */
export async function reportFailedLink() {
  const failure = await readFailedLink()
  // The page for a new password has a panel for it.
  if (failure && window.location.pathname !== '/reset-password') toast.error(failure, { id: 'auth-link' })
}
