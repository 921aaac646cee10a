/*
 * Merges the publish form's fields and turns them into a publish request. Both functions use the
 * same merge, so the request is built from the values that the form shows, then trimmed and cut to
 * the tag limit.
 */
import { buildSharedList } from '../deck-list-text'
import type { WorkingDeck } from '../working-deck'
import { MAX_DECK_TAGS, type SavedDeck } from './saved-deck'

export const DECK_FORMATS = ['OP', 'EB', 'ST', 'Mixed']

/** The form's fields as typed; `tags` is a comma-separated list. */
export type PublishFields = {
  name: string
  notes: string
  format: string
  tags: string
  isAnonymous: boolean
}

/** Returns the form's fields. Typed values take precedence over those of the public copy. */
export function fillFields(
  deck: WorkingDeck,
  copy: SavedDeck | null | undefined,
  typed: Partial<PublishFields>,
): PublishFields {
  // The name comes from the deck even if a public copy exists, so a renamed deck is republished
  // under its new name.
  return {
    name: deck.name,
    notes: copy?.notes ?? '',
    format: copy?.format ?? 'OP',
    tags: copy?.tags.join(', ') ?? '',
    isAnonymous: copy?.is_anonymous ?? false,
    ...typed,
  }
}

export function toPublishRequest(
  deck: WorkingDeck,
  copy: SavedDeck | null | undefined,
  typed: Partial<PublishFields>,
) {
  const fields = fillFields(deck, copy, typed)
  // Blank tags become empty arrays, which flatMap drops: " aggro, ,control ,," gives aggro and
  // control.
  const tags = fields.tags.split(',').flatMap((tag) => tag.trim() || [])
  return {
    source_deck_id: deck.id,
    existing_snapshot_id: copy?.id ?? null,
    deck_name: fields.name.trim() || deck.name,
    leader_code: deck.leader?.cardCode ?? null,
    leader_name: deck.leader?.name ?? null,
    deck_json: { list: buildSharedList(deck) },
    format: fields.format,
    notes: fields.notes.trim() || null,
    tags: tags.slice(0, MAX_DECK_TAGS),
    is_anonymous: fields.isAnonymous,
  }
}
