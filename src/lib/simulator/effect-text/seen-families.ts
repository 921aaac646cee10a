import { browserStore } from '@/lib/base/browser-store'
import type { GuidedStepKind } from '@/lib/simulator/effect-text/steps'

export const SEEN_FAMILIES_KEY = 'dozad.coverage.seenFamilies.v1'

const seenFamilies = browserStore<GuidedStepKind[]>(SEEN_FAMILIES_KEY, () => [], Array.isArray)

/**
 * Remembers the step kinds of a report, and returns those that no earlier report in this browser contained.
 */
export function rememberFamilies(families: GuidedStepKind[]): GuidedStepKind[] {
  const seen = loadSeenFamilies()
  const unseen = families.filter((family) => !seen.has(family))
  saveSeenFamilies(new Set([...seen, ...unseen]))
  return unseen
}

export function loadSeenFamilies(): Set<GuidedStepKind> {
  return new Set(seenFamilies.read())
}

/** If storage is full or blocked, the next report merely lists known kinds as new again. */
export function saveSeenFamilies(families: ReadonlySet<GuidedStepKind>): void {
  seenFamilies.tryWrite([...families])
}
