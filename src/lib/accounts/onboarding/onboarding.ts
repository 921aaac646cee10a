import { DAY } from '@/lib/base/time-units'

/**
 * Local storage key prefix for introductions that the user has closed. A `surface`, such as "tip.sell",
 * completes the key.
 */
const KEY_PREFIX = 'holvane.onboarding.v1.'
const NEWCOMER_DAYS = 21

declare global {
  interface Window {
    /** An analytics snippet may define this. */
    holvaneTrack?: (event: string, meta: Record<string, unknown>) => void
  }
}

export function isDismissed(surface: string): boolean {
  if (typeof window === 'undefined') return true
  try {
    return Boolean(window.localStorage.getItem(KEY_PREFIX + surface))
  } catch {
    return false
  }
}

export function dismiss(surface: string) {
  if (typeof window === 'undefined') return
  try {
    window.localStorage.setItem(KEY_PREFIX + surface, String(Date.now()))
  } catch {
    // Without storage the introduction comes back on the next visit.
  }
}

/** Whether an account is new enough to see introductions. Visitors, who have none, always count as new. */
export function isOnboardingEligible(createdAt: string | null | undefined): boolean {
  const createdTime = Date.parse(createdAt ?? '')
  return Number.isNaN(createdTime) || Date.now() - createdTime < NEWCOMER_DAYS * DAY
}

export function trackOnboarding(event: string, meta: Record<string, unknown>) {
  try {
    window.holvaneTrack?.(event, meta)
  } catch {
    // Analytics must not break the page.
  }
}
