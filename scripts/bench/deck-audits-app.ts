// Everything that the bench of the deck audits needs from the app. It is loaded as one module, so that all
// parts share the same caches and decks.
import { clearCardDbCache } from '@/lib/dozad-cards'
import { catalogue } from './card-functions.ts'

export { DECK_AUDITS } from '@/components/audits/deck-audits/deck-audits'
export { STARTER_DECKS } from '@/data/starter-decks'
export { reportStore } from '@/lib/audits/frame/report-store'
export { catalogue }

export function forgetCards() {
  const stored = new Map<string, string>()
  const localStorage = { getItem: (key: string) => stored.get(key) ?? null, setItem: stored.set.bind(stored) }
  Object.assign(globalThis, { window: Object.assign(new EventTarget(), { localStorage }) })
  clearCardDbCache()
  catalogue.requests = 0
}
