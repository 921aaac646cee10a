import { buildSharedList } from '../deck-list-text'
import type { WorkingDeck } from '../working-deck'
import { MAX_DECK_TAGS } from './saved-deck'

export const DECK_FORMATS = ['OP', 'EB', 'ST', 'Mixed']

/** As typed; `tags` has commas between them. */
export type PublishFields = {
  name: string
  notes: string
  format: string
  tags: string
  isAnonymous: boolean
}

export function toPublishRequest(deck: WorkingDeck, fields: PublishFields) {
  const tags = fields.tags.split(',').flatMap((tag) => tag.trim() || [])
  return {
    source_deck_id: deck.id,
    existing_snapshot_id: deck.publishedSnapshotId ?? null,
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
