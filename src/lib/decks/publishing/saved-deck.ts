import type { Tables } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'

/** All columns except `user_id`. Clients may not read that column, so `select *` fails. */
export const SAVED_DECK_COLUMNS =
  'id, deck_name, leader_code, leader_name, deck_json, visibility, source, source_deck_id, format, notes, tags, is_anonymous, published_at, updated_at'

export type SavedDeck = Omit<Tables<'saved_decks'>, 'user_id'>

export const MAX_DECK_NAME = 120
export const MAX_DECK_NOTES = 2000
export const MAX_DECK_TAGS = 20

/** Returns the deck-list text of a row; empty if it has none. */
export function listOf({ deck_json }: { deck_json: unknown }): string {
  return isRecord(deck_json) && typeof deck_json.list === 'string' ? deck_json.list : ''
}
