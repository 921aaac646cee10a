import { buildSharedList } from '../deck-list-text'
import type { PublishDetails } from '../store/local-deck'
import type { WorkingDeck } from '../working-deck'
import { MAX_DECK_TAGS } from './saved-deck'

export const DECK_FORMATS = ['OP', 'EB', 'ST', 'Mixed']

export type PublishFields = PublishDetails & { name: string }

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
