import type { Tables } from '@/lib/backend/database-types'
import type { BackendClient } from '@/lib/backend/supabase'
import { fillFromStored } from '@/lib/providers/fill-from-stored.server'

/** A printing as its source describes it. The columns of our own copy of its image are never included. */
export type ImportedCard = Omit<
  Tables<'dozad_cards'>,
  | 'holvane_image_url'
  | `image_sync${string}`
  | 'keywords'
  | 'approved'
  | 'created_by'
  | 'updated_at'
  | 'search_text'
> & {
  /**
   * All traits in one string, separated only by spaces. Saved as a single trait if neither `traits` nor the
   * stored row has any.
   */
  traitLine?: string | null
}

export type Importer = { supabase: BackendClient; userId: string }

/** Upserts the cards, but keeps stored values that the source lacks. Throws if reading or writing fails. */
export async function writeImportedCards(cards: ImportedCard[], { supabase, userId }: Importer) {
  const known = await fillFromStored(
    cards.map(({ traitLine, ...card }) => card),
    { client: supabase, table: 'dozad_cards', key: 'code' },
  )
  const rows = known.map((card, place) => {
    const line = cards[place]!.traitLine
    const traits = card.traits.length === 0 && line ? [line] : card.traits
    return { ...card, traits, approved: true, created_by: userId }
  })
  await supabase.from('dozad_cards').upsert(rows, { onConflict: 'code' }).throwOnError()
}

export function splitTraits(line: string | null): string[] {
  return (line?.split('/') ?? []).map((trait) => trait.trim()).filter(Boolean)
}
