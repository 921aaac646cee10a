import { useLayoutEffect, useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { dismiss, isDismissed, isOnboardingEligible } from './onboarding'

/**
 * Returns whether to show a surface's introduction, and a function that closes it for good. It is never
 * rendered on the server, and once shown it stays until it is closed.
 */
export function useOnboarding(surface: string): [isShown: boolean, close: () => void] {
  const { loading, user, profile } = useAuth()
  const [isShown, setIsShown] = useState(false)
  const createdAt = user?.created_at || profile?.created_at

  // A layout effect runs before the browser paints, so on pages opened from inside the app nothing shifts.
  useLayoutEffect(() => {
    if (!loading && !isDismissed(surface) && isOnboardingEligible(createdAt)) setIsShown(true)
  }, [loading, surface, createdAt])

  const close = () => {
    dismiss(surface)
    setIsShown(false)
  }
  return [isShown, close]
}
