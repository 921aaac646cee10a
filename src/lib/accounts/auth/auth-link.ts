import { isAuthImplicitGrantRedirectError, isAuthRetryableFetchError } from '@supabase/auth-js'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { isSessionForVisitor, type OfferedSession } from './offered-session'

/** Whether the link confirmed a new account. */
let isConfirmation = false

const INVALID_LINK = 'This link is invalid or has expired.'

/**
 * Mail links and the Google sign-in lead back to the site with a session, or an error, in the fragment. The auth
 * client reads it while it is made; right after that it leaves the address, before the router, the history or
 * anybody who copies the address can keep it. Call this before the app mounts.
 */
export function takeUpAuthLink() {
  if (!/[#&](access_token|error)=/.test(window.location.hash)) return
  isConfirmation = /[#&]type=signup/.test(window.location.hash)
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
  return isMailLink ? INVALID_LINK : 'Sign-in failed. Please try again.'
}

/** The address of the account that a link offers, once the backend has confirmed it. */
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
 * Says what a link has done. One that gave no session would otherwise just open the page, as if all were well; and a
 * stranger's link may hold the stranger's own session, to get hold of what is entered from then on. One that confirms an
 * account leads to the page for a new password when the account has none: somebody signed up twice, with different ones.
 */
export async function reportLink() {
  const failure = await readFailedLink()
  if (failure) {
    // The page for a new password has a panel for it.
    if (!isOnResetPage()) toast.error(failure, { id: 'auth-link' })
  } else if (isSessionForVisitor()) {
    const { data } = await supabase.auth.getSession()
    nameAccount(data.session?.user.email)
  }
}

function nameAccount(email: string | undefined) {
  if (!email) return
  // The page for a new password names it, too.
  if (!isOnResetPage()) {
    toast.info(`You are signed in as ${email}.`, { id: 'auth-link', duration: 8000 })
  } else if (isConfirmation) {
    toast.message('Your email is confirmed. Now choose your password.', {
      id: 'auth-link',
      description: 'More than one was entered when the account was created, so none was kept.',
    })
  }
}

const isOnResetPage = () => window.location.pathname === '/reset-password'
