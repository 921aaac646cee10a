import type { User } from '@supabase/supabase-js'
import { useEffect, useState } from 'react'
import { supabase } from '@/lib/backend/supabase'
import { readFailedLink } from './auth-link'

export type PasswordReset =
  | { status: 'checking' | 'invalid' | 'updated' }
  /** The user whose password will be changed. */
  | { status: 'ready'; user: User }

const WAIT_FOR_SESSION = 4000
const SESSION_EVENTS = ['INITIAL_SESSION', 'PASSWORD_RECOVERY', 'SIGNED_IN']

/** Tracks which user may set a new password on this page. Call `finish` once it is changed. */
export function usePasswordReset(): [PasswordReset, finish: () => void] {
  const [reset, setReset] = useState<PasswordReset>({ status: 'checking' })

  useEffect(() => {
    let unsubscribe = () => {}
    let isLeft = false
    const giveUp = () => setReset((now) => (now.status === 'checking' ? { status: 'invalid' } : now))
    const timer = setTimeout(giveUp, WAIT_FOR_SESSION)

    readFailedLink().then((failure) => {
      if (isLeft) return
      // Another account may be signed in here. A failed link must not allow changing its password, so all
      // sessions are ignored from now on.
      if (failure) return giveUp()
      const { data } = supabase.auth.onAuthStateChange((event, session) => {
        if (!session || !SESSION_EVENTS.includes(event)) return
        setReset((now) => (now.status === 'updated' ? now : { status: 'ready', user: session.user }))
      })
      unsubscribe = () => data.subscription.unsubscribe()
    })
    return () => {
      isLeft = true
      clearTimeout(timer)
      unsubscribe()
    }
  }, [])

  return [reset, () => setReset({ status: 'updated' })]
}
