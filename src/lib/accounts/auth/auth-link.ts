import { isAuthImplicitGrantRedirectError, isAuthRetryableFetchError } from '@supabase/auth-js'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { isSessionForVisitor, type OfferedSession } from './offered-session'

/** Whether the link that opened this page confirmed a new account. */
let isConfirmation = false

const INVALID_LINK = 'This link is invalid or has expired.'

/**
 * Mail links and the Google sign-in redirect back to the site with a session, or an error, in the URL
 * fragment. This creates the auth client, which reads the fragment, and then removes the fragment from the
 * URL, so that it gets into neither the router, the history nor a copied link. Call this before the app
 * mounts.
 */
export function consumeAuthLink() {
  if (!/[#&](access_token|error)=/.test(window.location.hash)) return
  isConfirmation = /[#&]type=signup/.test(window.location.hash)
  void supabase.auth
  window.history.replaceState(window.history.state, '', window.location.pathname + window.location.search)
}

/**
 * Returns why the link that opened this page gave no session, or `null` if it didn't fail. The result is
 * about the link only: a member who was already signed in stays signed in.
 */
export async function readFailedLink(): Promise<string | null> {
  const { error } = await supabase.auth.initialize()
  if (!error) return null
  // Anybody can put text into a URL, so the page never shows the error message from there.
  const isMailLink = isAuthImplicitGrantRedirectError(error) && error.details?.code === 'otp_expired'
  return isMailLink ? INVALID_LINK : 'Sign-in failed. Please try again.'
}

/** Returns the email address of the account that a link offers, once the backend has confirmed it. */
export async function readOfferedAccount(offered: OfferedSession): Promise<string | undefined> {
  const { data, error } = await supabase.auth.getUser(offered.access_token)
  if (error) toast.error(isAuthRetryableFetchError(error) ? error.message : INVALID_LINK)
  return data.user?.email
}

export async function acceptSession(offered: OfferedSession) {
  const { data, error } = await supabase.auth.setSession(offered)
  if (error) toast.error(error.message)
  else nameAccount(data.user?.email)
}

/**
 * Tells the user what the link that opened this page has done. If it failed, this shows the error. If it
 * signed them in, this names the account: a stranger's link may contain the stranger's own session, to
 * collect whatever is entered from then on.
 *
 * An account that was created twice, with different passwords, has none yet. Its confirmation link opens the
 * page where the member chooses one.
 */
export async function showAuthLinkResult() {
  const failure = await readFailedLink()
  if (failure) {
    // The page for a new password shows the error itself.
    if (!isOnResetPage()) toast.error(failure, { id: 'auth-link' })
  } else if (isSessionForVisitor()) {
    const { data } = await supabase.auth.getSession()
    nameAccount(data.session?.user.email)
  }
}

function nameAccount(email: string | undefined) {
  if (!email) return
  // The page for a new password names the account itself.
  if (!isOnResetPage()) {
    toast.info(`You are signed in as ${email}.`, { id: 'auth-link', duration: 8000 })
  } else if (isConfirmation) {
    toast.message('Your email is confirmed. Now choose your password.', {
      id: 'auth-link',
      description: 'The account was created with more than one password, so none was saved.',
    })
  }
}

const isOnResetPage = () => window.location.pathname === '/reset-password'
