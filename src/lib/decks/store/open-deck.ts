import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { toWorkingDeck, type WorkingDeck } from '../working-deck'
import { DECKS_KEY, type LocalDeck } from './local-deck'

export const BUILDER_LAST_KEY = 'holvane.deckBuilder.lastDeck.v1'

/** The deck that is open in the builder, with edits that nobody has saved yet. */
export const openDeck = browserStore<WorkingDeck | null>(
  BUILDER_LAST_KEY,
  () => null,
  (stored) => isRecord(stored) && Boolean(stored.id),
)

/** What another tool changes in a stored deck also changes in the builder, whose next save would undo it. */
export function updateOpenDeck(before: LocalDeck, after: LocalDeck): void {
  const open = openDeck.read()
  if (open?.id === after.id) openDeck.tryWrite(withChanges(open, before, after))
}

function withChanges(open: WorkingDeck, before: LocalDeck, after: LocalDeck): WorkingDeck {
  const known = new Map(Object.entries(toWorkingDeck(before)))
  const changes = Object.entries(toWorkingDeck(after)).filter(
    ([field, value]) => JSON.stringify(value) !== JSON.stringify(known.get(field)),
  )
  return { ...open, ...Object.fromEntries(changes) }
}

/** The same for a builder that is open in one tab while another tab changes the stored deck. */
export function takeOtherTabsChanges(
  open: WorkingDeck,
  { key, oldValue, newValue }: StorageEvent,
): WorkingDeck {
  if (key !== DECKS_KEY) return open
  const find = (decks: string | null) =>
    (JSON.parse(decks ?? '[]') as LocalDeck[]).find(({ id }) => id === open.id)
  const [before, after] = [find(oldValue), find(newValue)]
  return before && after ? withChanges(open, before, after) : open
}
