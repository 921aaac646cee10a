// The file format of an exported deck. It contains no row id and no owner, so an import always creates a new
// deck.
import { download } from '@/lib/base/download'
import { isRecord } from '@/lib/base/own-keys'
import { listOf, type SavedDeck } from '../publishing/saved-deck'
import type { LoadableDeck } from './library-deck'

const SCHEMA = 'holvane.saved_deck.v1'
const VISIBILITIES = ['private', 'public', 'featured'] as const

export type DeckVisibility = (typeof VISIBILITIES)[number]

export type DeckExport = {
  schema: typeof SCHEMA
  deck_name: string
  leader_code: string | null
  leader_name: string | null
  list: string
  visibility: DeckVisibility
  format: string
  tags: string[]
  notes: string | null
}

const toVisibility = (value: unknown) => VISIBILITIES.find((known) => known === value) ?? 'private'
const isText = (value: unknown) => typeof value === 'string' && value !== ''

export function exportDeckJson(row: SavedDeck): DeckExport {
  return {
    schema: SCHEMA,
    deck_name: row.deck_name,
    leader_code: row.leader_code ?? null,
    leader_name: row.leader_name ?? null,
    list: listOf(row),
    visibility: toVisibility(row.visibility),
    format: row.format,
    tags: row.tags ?? [],
    notes: row.notes ?? null,
  }
}

/**
 * Parses an exported deck. Throws errors that can be shown in a toast. Checks only the marker, the name and
 * the list: the rest is checked when the deck is saved.
 */
export function importDeckJson(text: string): DeckExport {
  const file: unknown = JSON.parse(text)
  if (!isRecord(file) || file.schema !== SCHEMA)
    throw new Error('Not a Holvane deck export (missing schema marker).')
  if (!isText(file.deck_name) || !isText(file.list)) throw new Error('Deck export missing deck_name or list.')
  return { ...file, visibility: toVisibility(file.visibility) } as DeckExport
}

export const deckFileName = (deckName: string) => `${deckName.replace(/[^a-z0-9-]+/gi, '-')}.deck.json`

export function downloadDeckJson(deck: DeckExport): void {
  if (typeof window === 'undefined') return
  download(deckFileName(deck.deck_name), JSON.stringify(deck, null, 2), 'application/json')
}

/** Reads pasted text as a deck file, or else as a plain deck list, which the loader checks. */
export function readPastedDeck(text: string, name: string, now: number): LoadableDeck {
  const pasted = { id: `import-${now}`, format: 'OP', tags: [], source: 'import' as const }
  try {
    const { list, deck_name, leader_code = null, leader_name = null } = importDeckJson(text)
    return { ...pasted, list, deck_name, leader_code, leader_name }
  } catch {
    return {
      ...pasted,
      list: text,
      deck_name: name.trim() || 'Imported deck',
      leader_code: null,
      leader_name: null,
    }
  }
}
