/*
 * Reports a deck's missing codes, decides from the integrity report whether the deck may be saved,
 * and stores it with matching tags. The order matters: codes are reported before a deck can be
 * refused, and nothing is stored until the visibility has been checked.
 */
import type { SaveAttempt } from '@/lib/backend/add-row'
import { toast } from '@/lib/base/toast'
import { reportMissingCards } from '@/lib/dozad-missing-cards.functions'
import { saveDeck } from '@/lib/saved-decks.functions'
import type { DeckVisibility } from './deck-file'
import type { DeckIntegrityReport } from './deck-integrity'

export type DeckToSave = {
  deck_name: string
  leader_code: string | null
  leader_name: string | null
  list: string
  visibility: DeckVisibility
  format: string
  notes: string | null
}

/** Saves a deck after its integrity check. With unresolved cards it can only be a private draft. */
export async function saveCheckedDeck(
  { list, ...deck }: DeckToSave,
  { ok, missingCodes }: DeckIntegrityReport,
  { hasFailedBefore, row }: { hasFailedBefore: boolean; row: SaveAttempt },
) {
  if (missingCodes.length > 0) {
    // A failed report is only logged, so it can't stop the member from saving.
    await reportMissingCards({ data: { codes: missingCodes } }).catch((error) =>
      console.warn('[save-deck] reportMissingCards failed', error),
    )
  }
  if (!ok && deck.visibility !== 'private') {
    throw new Error(`Cannot publish: ${missingCodes.length} unresolved card(s). Sent to Admin → Card Misses.`)
  }
  if (!ok) toast.message(`Saving with ${missingCodes.length} unresolved card(s) as draft.`)

  // An earlier failure marks the deck as a draft even if this check succeeded.
  const tags = !ok || hasFailedBefore ? ['draft'] : []
  // The tags are written twice, inside `deck_json` and beside it, from the same array.
  const saved = await row.store('saved_decks', () =>
    saveDeck({ data: { ...deck, new_id: row.id, deck_json: { list, tags }, tags } }),
  )
  // If `store` yields no row, the caller gets the submitted fields without `list`.
  return saved ?? deck
}
