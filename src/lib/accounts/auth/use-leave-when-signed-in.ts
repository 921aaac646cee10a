import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { useAuth } from './auth-context'

/** Opens `target` as soon as somebody is signed in: on arrival, and after any way of signing in. */
export function useLeaveWhenSignedIn(target: string) {
  const { user } = useAuth()
  const { history } = useRouter()
  const isSignedIn = user !== null
  useEffect(() => {
    if (isSignedIn) history.push(target)
  }, [isSignedIn, history, target])
}
