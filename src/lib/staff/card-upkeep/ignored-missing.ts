import { browserList } from '@/lib/base/browser-store'
import { getMissingCardReport } from '@/lib/decks/lookup/missing-cards'

const store = browserList<string>('holvane.missingCards.ignored.v1', (code) => typeof code === 'string')

/**
 * Hides a code in this browser's missing-card report. The backend's queue has its own `ignoreMissingCard`.
 */
export function ignoreMissingCard(code: string): void {
  store.tryWrite([...new Set([...store.read(), code.toUpperCase()])])
}

export function getActiveMissing() {
  const ignored = new Set(store.read())
  return getMissingCardReport().filter(
    ({ normalizedCode }) => !normalizedCode || !ignored.has(normalizedCode.toUpperCase()),
  )
}
