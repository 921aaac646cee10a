import { toast } from '@/lib/base/toast'
import { reportMissingCards } from '@/lib/dozad-missing-cards.functions'
import { saveDeck } from '@/lib/saved-decks.functions'
import type { DeckVisibility } from './deck-file'
import type { DeckIntegrityReport } from './deck-integrity'

export type DeckToSave = {
  new_id?: string
  deck_name: string
  leader_code: string | null
  leader_name: string | null
  list: string
  visibility: DeckVisibility
  format: string
  notes: string | null
}

/**
 * The gate after the integrity check: a deck with unresolved cards is kept as a private draft and never published.
 * Answers whether it was stored.
 */
export async function saveCheckedDeck(
  { list, ...deck }: DeckToSave,
  { ok, missingCodes }: DeckIntegrityReport,
  { hasFailedBefore }: { hasFailedBefore: boolean },
): Promise<boolean> {
  if (missingCodes.length > 0) {
    await reportMissingCards({ data: { codes: missingCodes } }).catch((error) =>
      console.warn('[save-deck] reportMissingCards failed', error),
    )
  }
  if (!ok && deck.visibility !== 'private') {
    toast.error(`Cannot publish: ${missingCodes.length} unresolved card(s). Sent to Admin → Card Misses.`)
    return false
  }
  if (!ok) toast.message(`Saving with ${missingCodes.length} unresolved card(s) as draft.`)

  const tags = !ok || hasFailedBefore ? ['draft'] : []
  const saved = await saveDeck({ data: { ...deck, deck_json: { list, tags }, tags } })
  toast.success(`Saved "${saved.deck_name}" (${saved.visibility})`)
  return true
}
