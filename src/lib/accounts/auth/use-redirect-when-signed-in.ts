import { useRouter } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { useAuth } from './auth-context'

/**
 * Navigates to `target` as soon as a user is signed in, or immediately if they already are. If that was the
 * previous page, this goes back to it; otherwise, it replaces this page in the history. Back must not lead
 * here, since that would immediately lead forward again.
 */
export function useRedirectWhenSignedIn(target: string) {
  const { user } = useAuth()
  const router = useRouter()
  // In the first render, `resolvedLocation` is still the previous page.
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
