import { useEffect, useState } from 'react'
import { Button } from '@/components/ui/button'
import { signInWithBroker } from '@/lib/accounts/auth/google-broker'
import { isNativePlatform } from '@/lib/app/native/bridge'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { useMounted } from '@/lib/base/use-mounted'
import googleMark from './google-mark.svg'

export function GoogleAuthButton({
  label = 'Continue with Google',
  redirect,
  keepsPage = false,
}: {
  label?: string
  /** The page of this site to open after signing in. */
  redirect?: string
  /** Opens Google's page in a popup, so that this page keeps its input. */
  keepsPage?: boolean
}) {
  const [isBusy, setIsBusy] = useState(false)
  const isInShell = useMounted() && isNativePlatform()

  // When the user comes back from Google with the Back button, the browser may restore this page with the
  // button still busy.
  useEffect(() => {
    const onPageShow = (event: PageTransitionEvent) => event.persisted && setIsBusy(false)
    window.addEventListener('pageshow', onPageShow)
    return () => window.removeEventListener('pageshow', onPageShow)
  }, [])

  if (isInShell) {
    return (
      <p className="rounded-md border border-line px-3.5 py-3 text-center text-ink-soft">
        Please sign in with email. Google sign-in is available on web only for now.
      </p>
    )
  }

  async function signIn() {
    setIsBusy(true)
    try {
      await signInWithGoogle(redirect, keepsPage)
      // The button stays busy after a success: it disappears once the page has changed or the user is signed
      // in.
    } catch (error) {
      setIsBusy(false)
      toast.error(describeError(error))
    }
  }

  return (
    <Button
      variant="ghost"
      className="w-full text-ink inset-ring-line"
      busy={isBusy}
      busyLabel="Connecting…"
      onClick={signIn}
    >
      <img src={googleMark} alt="" width={16} height={16} />
      {label}
    </Button>
  )
}

async function signInWithGoogle(redirect = '', keepsPage: boolean) {
  const path = redirect && !redirect.startsWith('/') ? `/${redirect}` : redirect
  const answer = await signInWithBroker('google', { redirect_uri: window.location.origin + path, keepsPage })
  if ('redirected' in answer) return
  if ('error' in answer) throw answer.error
  const { error } = await supabase.auth.setSession(answer.tokens)
  if (error) throw error
}

function describeError(error: unknown): string {
  if (!(error instanceof Error)) return 'Google sign-in failed.'
  return error.message || "Couldn't sign in with Google. Please try again."
}
