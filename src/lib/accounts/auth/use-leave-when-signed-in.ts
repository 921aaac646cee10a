import { useRouter } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { useAuth } from './auth-context'

/**
 * Opens `target` as soon as somebody is signed in: on arrival, and after any way of signing in. No entry of this page
 * stays in the history, or Back would lead here and at once forward again.
 */
export function useLeaveWhenSignedIn(target: string) {
  const { user } = useAuth()
  const router = useRouter()
  // In the first render this is still the page before.
  const [origin] = useState(router.state.resolvedLocation)
  const hasLeft = useRef(false)
  const isSignedIn = user !== null
  useEffect(() => {
    if (!isSignedIn || hasLeft.current) return
    hasLeft.current = true
    const { history } = router
    const isNext = origin?.state.__TSR_index === history.location.state.__TSR_index - 1
    if (isNext && origin?.pathname === target.split(/[?#]/)[0]) history.back()
    else history.replace(target)
  }, [isSignedIn, router, origin, target])
}
