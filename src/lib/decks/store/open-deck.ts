import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { toWorkingDeck, type WorkingDeck } from '../working-deck'
import type { LocalDeck } from './local-deck'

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
  if (open?.id !== after.id) return
  const known = new Map(Object.entries(toWorkingDeck(before)))
  const changes = Object.entries(toWorkingDeck(after)).filter(
    ([field, value]) => JSON.stringify(value) !== JSON.stringify(known.get(field)),
  )
  openDeck.tryWrite({ ...open, ...Object.fromEntries(changes) })
}
