import type { GuidedStepKind } from '@/lib/simulator/effect-text/steps'

export const SEEN_FAMILIES_KEY = 'dozad.coverage.seenFamilies.v1'

/** Adds step kinds to those that reports in this browser have met, and answers the new ones. */
export function rememberFamilies(families: GuidedStepKind[]): GuidedStepKind[] {
  const seen = loadSeenFamilies()
  const unseen = families.filter((family) => !seen.has(family))
  saveSeenFamilies(new Set([...seen, ...unseen]))
  return unseen
}

export function loadSeenFamilies(): Set<GuidedStepKind> {
  if (typeof window === 'undefined') return new Set()
  try {
    const stored: unknown = JSON.parse(window.localStorage.getItem(SEEN_FAMILIES_KEY) ?? '[]')
    return new Set(Array.isArray(stored) ? stored : [])
  } catch {
    // Damaged or unreadable: every kind counts as new again
    return new Set()
  }
}

export function saveSeenFamilies(families: ReadonlySet<GuidedStepKind>): void {
  if (typeof window === 'undefined') return
  try {
    window.localStorage.setItem(SEEN_FAMILIES_KEY, JSON.stringify([...families]))
  } catch {
    // A full or blocked storage only makes the next report call known kinds new
  }
}
