/*
 * Lists, edits, deletes, imports and checks saved decks. The list is read straight from the
 * `saved_decks` table, while changes go through the server functions `saveDeck` and
 * `deleteSavedDeck`, after which the deck lists are refreshed. The integrity check works on the
 * text alone: it parses the list, resolves the cards and validates the result.
 */
import { queryOptions, useQueryClient } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { isRecord } from '@/lib/base/own-keys'
import { parseDeckList } from '@/lib/deck-parser'
import { type DeckVisibility, importDeckJson } from '@/lib/decks/library/deck-file'
import { validateDeckIntegrity } from '@/lib/decks/library/deck-integrity'
import { markSavedDecksStale, SAVED_DECK_LISTS } from '@/lib/decks/publishing/publishing-queries'
import { SAVED_DECK_COLUMNS, type SavedDeck } from '@/lib/decks/publishing/saved-deck'
import { resolveDeck } from '@/lib/one-piece-cards'
import { consoleAction } from '@/lib/providers/use-console-action'
import { deleteSavedDeck, saveDeck } from '@/lib/saved-decks.functions'

export const shownDecksQuery = (visibility: 'public' | 'featured') =>
  queryOptions({
    queryKey: ['saved-decks', `${visibility}-admin`],
    // The second ordering, by `id`, settles ties between equal `updated_at` values, so the order
    // of the rows stays the same from one request to the next.
    queryFn: (): Promise<SavedDeck[]> =>
      readAll(() =>
        supabase
          .from('saved_decks')
          .select(SAVED_DECK_COLUMNS)
          .eq('visibility', visibility)
          .order('updated_at', { ascending: false })
          .order('id'),
      ),
  })

export const deleteDeck = consoleAction({
  async run(id: string) {
    const { isRemoved } = await deleteSavedDeck({ data: { id } })
    // A deletion that removes nothing returns `isRemoved` as false, so it must be turned into an
    // error here or it would be reported as `Deleted`.
    if (!isRemoved) throw new Error('The deck was not deleted: it is gone already, or not yours to delete.')
  },
  report: () => [['success', 'Deleted']],
  refreshes: SAVED_DECK_LISTS,
  failure: 'Delete failed',
})

export type DeckForm = { name: string; visibility: DeckVisibility; format: string; text: string }

export const editDeck = consoleAction({
  run({ deck, form, notes }: { deck: SavedDeck; form: DeckForm; notes: string }) {
    // The form has no fields for these, so they are sent back as they were loaded.
    const { id, updated_at, leader_code, leader_name, tags } = deck
    const { name, visibility, format, text } = form
    // Replaces only `list` and keeps the other keys of the stored JSON. If the stored value isn't
    // a record, `false` is spread, which adds nothing.
    const deck_json = { ...(isRecord(deck.deck_json) && deck.deck_json), list: text }
    return saveDeck({
      data: {
        id,
        updated_at,
        leader_code,
        leader_name,
        tags,
        deck_name: name,
        deck_json,
        visibility,
        format,
        notes: notes || null,
      },
    })
  },
  report: () => [['success', 'Saved']],
  refreshes: SAVED_DECK_LISTS,
  failure: 'Save failed',
})

export function useDeckImport(onDone: () => void) {
  const queryClient = useQueryClient()
  return useSaveRow({
    async mutationFn({ form, isJson }: { form: DeckForm; isJson: boolean }, row) {
      const { name, visibility, format, text } = form
      // For plain text `file` stays undefined, and the values below fall back to the form or to a
      // default.
      const file = isJson ? importDeckJson(text) : undefined
      // The precedence differs by field: a name typed into the form wins over the file's, the
      // file's format wins over the form's, and the visibility comes from the form alone.
      const deck = {
        deck_name: name.trim() || file?.deck_name || 'Imported deck',
        leader_code: file?.leader_code,
        leader_name: file?.leader_name,
        deck_json: { list: file?.list ?? text },
        visibility,
        format: file?.format || format,
        notes: file?.notes,
        tags: file?.tags ?? [],
      }
      const saved = await row.store('saved_decks', () => saveDeck({ data: { ...deck, new_id: row.id } }))
      // If `row.store` returns nothing, the deck as sent is used, so the message has a name and a
      // visibility either way.
      return saved ?? deck
    },
    success: (deck) => `Imported "${deck.deck_name}" (${deck.visibility})`,
    onSuccess() {
      // This hook has no `refreshes` list as the console actions do, so it marks the deck lists
      // stale itself.
      markSavedDecksStale(queryClient)
      onDone()
    },
  })
}

export const checkDeckIntegrity = consoleAction({
  async run(text: string) {
    const { lookups } = await resolveDeck(parseDeckList(text).cards, 'deck-library:integrity')
    // The validator takes a list of maps, so the lookups of this one deck are wrapped in an array.
    return validateDeckIntegrity([new Map(Object.entries(lookups))])
  },
  // Gives no success message, because the findings are the value that `run` returns.
  report: () => [],
  failure: 'Check failed',
})
