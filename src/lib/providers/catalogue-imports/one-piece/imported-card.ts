import type { Tables } from '@/lib/backend/database-types'
import type { BackendClient } from '@/lib/backend/supabase'

/** What a source says of one printing. The columns of our own copy of its image are never part of it. */
export type ImportedCard = Omit<
  Tables<'dozad_cards'>,
  | 'holvane_image_url'
  | `image_sync${string}`
  | 'keywords'
  | 'approved'
  | 'created_by'
  | 'updated_at'
  | 'search_text'
>

export type Importer = { supabase: BackendClient; userId: string }

/** Replaces the rows of these codes, whatever they held. A refusal is the answer's `error`. */
export function writeImportedCards(cards: ImportedCard[], { supabase, userId }: Importer) {
  const rows = cards.map((card) => ({ ...card, keywords: [], approved: true, created_by: userId }))
  return supabase.from('dozad_cards').upsert(rows, { onConflict: 'code' })
}

export function splitTraits(line: string | null): string[] {
  return (line?.split('/') ?? []).map((trait) => trait.trim()).filter(Boolean)
}
