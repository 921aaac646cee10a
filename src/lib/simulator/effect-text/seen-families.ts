import { browserStore } from '@/lib/base/browser-store'
import type { GuidedStepKind } from '@/lib/simulator/effect-text/steps'

export const SEEN_FAMILIES_KEY = 'dozad.coverage.seenFamilies.v1'

const seenFamilies = browserStore<GuidedStepKind[]>(SEEN_FAMILIES_KEY, () => [], Array.isArray)

/** Adds step kinds to those that reports in this browser have met, and answers the new ones. */
export function rememberFamilies(families: GuidedStepKind[]): GuidedStepKind[] {
  const seen = loadSeenFamilies()
  const unseen = families.filter((family) => !seen.has(family))
  saveSeenFamilies(new Set([...seen, ...unseen]))
  return unseen
}

export function loadSeenFamilies(): Set<GuidedStepKind> {
  return new Set(seenFamilies.read())
}

/** A full or blocked storage only makes the next report call known kinds new. */
export function saveSeenFamilies(families: ReadonlySet<GuidedStepKind>): void {
  seenFamilies.tryWrite([...families])
}
