import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { toWorkingDeck, type WorkingDeck } from '../working-deck'
import { DECKS_KEY, type LocalDeck, storedDecks } from './local-deck'

export const BUILDER_LAST_KEY = 'holvane.deckBuilder.lastDeck.v1'

/** The deck that was last edited in any tab, including its unsaved edits. */
const lastDeck = browserStore<WorkingDeck | null>(
  BUILDER_LAST_KEY,
  () => null,
  (stored) => isRecord(stored) && Boolean(stored.id),
)

/** The deck in this tab's builder, and its last known saved version, to detect later changes. */
const tabDeck = browserStore<{ deck: WorkingDeck; saved: LocalDeck | null } | null>(
  BUILDER_LAST_KEY,
  () => null,
  (stored) => isRecord(stored) && isRecord(stored.deck),
  'sessionStorage',
)

const findSaved = (id: string) => storedDecks.read().find((deck) => deck.id === id) ?? null

/**
 * Returns the deck to reopen. Prefers this tab's own deck, because another tab may have opened a different
 * one.
 */
export function restoreOpenDeck(): WorkingDeck | null {
  const tab = tabDeck.read()
  const last = tab?.deck ?? lastDeck.read()
  if (!last) return null
  const saved = findSaved(last.id)
  const deck = tab?.saved && saved ? withChanges(last, tab.saved, saved) : last
  tabDeck.tryWrite({ deck, saved })
  return deck
}

export function saveOpenDeck(deck: WorkingDeck): void {
  lastDeck.tryWrite(deck)
  const tab = tabDeck.read()
  tabDeck.tryWrite({ deck, saved: tab?.deck.id === deck.id ? tab.saved : findSaved(deck.id) })
}

export const isOpenInBuilder = (id: string) => lastDeck.read()?.id === id || tabDeck.read()?.deck.id === id

/**
 * Copies another tool's changes to a saved deck into the builder's copy, whose next save would otherwise undo
 * them.
 */
export function updateOpenDeck(before: LocalDeck | undefined, after: LocalDeck): void {
  const follow = (deck: WorkingDeck) => (before ? withChanges(deck, before, after) : deck)
  const last = lastDeck.read()
  if (last?.id === after.id) lastDeck.tryWrite(follow(last))
  const tab = tabDeck.read()
  if (tab?.deck.id === after.id) tabDeck.tryWrite({ deck: follow(tab.deck), saved: after })
}

function withChanges(open: WorkingDeck, before: LocalDeck, after: LocalDeck): WorkingDeck {
  const known = new Map(Object.entries(toWorkingDeck(before)))
  const changes = Object.entries(toWorkingDeck(after)).filter(
    ([field, value]) => JSON.stringify(value) !== JSON.stringify(known.get(field)),
  )
  return { ...open, ...Object.fromEntries(changes) }
}

/** Copies another tab's changes to a saved deck into this tab's builder. */
export function takeOtherTabsChanges(
  open: WorkingDeck,
  { key, oldValue, newValue }: StorageEvent,
): WorkingDeck {
  if (key !== DECKS_KEY) return open
  const find = (decks: string | null) =>
    (JSON.parse(decks ?? '[]') as LocalDeck[]).find(({ id }) => id === open.id)
  const [before, after] = [find(oldValue), find(newValue)]
  if (!before || !after) return open
  const deck = withChanges(open, before, after)
  tabDeck.tryWrite({ deck, saved: after })
  return deck
}
