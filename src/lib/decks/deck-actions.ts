import { copyText } from '@/lib/base/copy-text'
import { toast } from '@/lib/base/toast'
import { buildExportList } from './deck-list-text'
import { deleteDeck, saveDeck } from './store/holvane-decks'
import type { LocalDeck } from './store/local-deck'
import { toStoredDeck, type WorkingDeck } from './working-deck'

/**
 * Saves a deck in this browser. If that fails, shows a toast and returns `null`; the store logs the error.
 */
export function trySaveDeck(deck: LocalDeck): LocalDeck | null {
  try {
    return saveDeck(deck)
  } catch {
    toast.error('Could not save deck (storage full?).')
    return null
  }
}

export const saveDeckTo = (deck: WorkingDeck) => trySaveDeck(toStoredDeck(deck))

/** Returns whether the deck was deleted. */
export function tryDeleteDeck(id: string): boolean {
  try {
    deleteDeck(id)
    return true
  } catch {
    toast.error('Could not delete the deck.')
    return false
  }
}

export async function exportList(deck: WorkingDeck): Promise<void> {
  const text = buildExportList(deck)
  if (text) await copyDeckList(text, 'Clipboard unavailable.')
  else toast.warning('Nothing to export yet.')
}

export async function copyDeckList(text: string, refusal: string): Promise<void> {
  await copyText(text, { copied: 'Deck list copied.', refused: refusal })
}
