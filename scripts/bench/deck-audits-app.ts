// All that the bench of the deck audits needs, in one module: so it shares the app's caches and decks.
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
