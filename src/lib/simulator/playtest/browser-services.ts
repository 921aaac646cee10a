/*
 * Connects the playtest store to the browser: timers, card lookups, image preloading, deck
 * handover and toasts. The store receives them as one object of functions.
 */
import { toast } from '@/lib/base/toast'
import { consumeActiveDeck } from '@/lib/decks/store/holvane-decks'
import { resolveDeck } from '@/lib/one-piece-cards'
import { createChance, freshSeed } from '@/lib/simulator/engine/chance'
import type { PlaytestServices } from './store'

export function browserServices(): PlaytestServices {
  return {
    chance: createChance(freshSeed()),
    // Returns a function that cancels the timer.
    clock(ms, callback) {
      const timer = setTimeout(callback, ms)
      return () => clearTimeout(timer)
    },
    lookUpCards: async (names, source) => (await resolveDeck(names, source)).lookups,
    preloadImages: preloadCardImages,
    takeHandedOverDeck: consumeActiveDeck,
    showNotice({ tone, text, action, ...options }, dispatch) {
      // Without an action there is no button. With one, a click dispatches its command.
      const button = action && { label: action.label, onClick: () => dispatch(action.command) }
      toast[tone](text, { ...options, action: button })
    },
  }
}

/** Preloads images. Never rejects, and never takes longer than `timeoutMs`. */
export function preloadCardImages(urls: readonly string[], timeoutMs = 6000): Promise<void> {
  // The handlers are assigned before `src`, so they are in place when loading starts. Errors
  // settle the promise too.
  const load = (src: string) =>
    new Promise((settle) => Object.assign(new Image(), { onload: settle, onerror: settle, src }))
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, timeoutMs)
    // Duplicate URLs load once. An empty list resolves without waiting for the timeout.
    Promise.allSettled([...new Set(urls)].map(load)).then(() => {
      clearTimeout(timer)
      resolve()
    })
  })
}
