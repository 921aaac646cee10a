import { useLayoutEffect, useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { dismiss, isDismissed, isOnboardingEligible } from './onboarding'

/**
 * Whether the introduction of a surface shows, and the action that closes it for good. It is never part of the
 * server's page, and once it shows it stays until it is closed.
 */
export function useOnboarding(surface: string): [isShown: boolean, close: () => void] {
  const { loading, user, profile } = useAuth()
  const [isShown, setIsShown] = useState(false)
  const createdAt = user?.created_at || profile?.created_at

  // Before the browser paints: on pages opened from inside the app nothing has to make room afterwards.
  useLayoutEffect(() => {
    if (!loading && !isDismissed(surface) && isOnboardingEligible(createdAt)) setIsShown(true)
  }, [loading, surface, createdAt])

  const close = () => {
    dismiss(surface)
    setIsShown(false)
  }
  return [isShown, close]
}
