import { useNavigate } from '@tanstack/react-router'
import { useEffect, useRef } from 'react'
import { containsInput } from '@/lib/base/entered-input'
import { useAuth } from './auth-context'
import { askToSignIn } from './sign-in-request'

/**
 * How long a click may wait for the stored session before it is dropped (ms). By then, the user has probably
 * moved on.
 */
const TIMEOUT_MS = 10_000

/**
 * For buttons that need an account. The returned function returns the user's id, or sends a visitor to the
 * login page, which leads back to `path`. If the page contains input, a dialog above it asks them to sign in
 * instead, and they click the button again.
 */
export function useSignInGate(path?: string): () => string | null {
  const { user, loading } = useAuth()
  const navigate = useNavigate()
  const earlyPress = useRef<Event>(undefined)
  const isKnown = user !== null || !loading
  useEffect(() => {
    const press = earlyPress.current
    earlyPress.current = undefined
    if (isKnown && press && performance.now() - press.timeStamp < TIMEOUT_MS) repeat(press)
  }, [isKnown])
  return () => {
    if (user) return user.id
    if (loading) {
      // Until the stored session is read, it is unknown whether this is a visitor. The click is repeated
      // after that.
      earlyPress.current = window.event
      return null
    }
    if (containsInput()) askToSignIn()
    else void navigate({ to: '/login', search: { redirect: path } })
    return null
  }
}

function repeat({ type, target }: Event) {
  if (type === 'submit') (target as HTMLFormElement).requestSubmit()
  else target?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
}
