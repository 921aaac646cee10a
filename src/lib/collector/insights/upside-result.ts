/*
 * Defines the shape of a result row and copies a card's details and picture into it. Rows carry no
 * run id, because they are built before they are stored and the run is passed separately when they
 * are published.
 */
import type { Database, Json } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'
import { pickFrontImage, readUrl } from '@/lib/catalogue/cards/provider-images'

type Tables = Database['public']['Tables']

export type GradingUpsideResult = Omit<Tables['insight_grading_upside_results']['Row'], 'run_id'>

export const CARD_COLUMNS =
  'scrydex_id, holvane_card_id, name, number, printed_number, rarity, expansion_name, expansion, language, images'

export type CardDetails = Pick<
  Tables['pokemon_scrydex_cards']['Row'],
  | 'scrydex_id'
  | 'holvane_card_id'
  | 'name'
  | 'number'
  | 'printed_number'
  | 'rarity'
  | 'expansion_name'
  | 'expansion'
  | 'language'
  | 'images'
>

/**
 * Tries the small front image of the whole value, then that of the first entry if it is a list,
 * then that entry's `front` as a URL. Returns null if none of them gives a picture.
 */
export function extractCardImage(images: Json): string | null {
  const first = Array.isArray(images) ? images[0] : images
  const ofFirst = isRecord(first) ? (pickFrontImage(first).small ?? readUrl(first.front)) : null
  return pickFrontImage(images).small ?? ofFirst
}

/** Adds card details to the results. A card that no longer exists keeps its position, without details. */
export function withCardDetails(results: GradingUpsideResult[], cards: CardDetails[]): GradingUpsideResult[] {
  return results.map((result) => {
    const card = cards.find(({ scrydex_id }) => scrydex_id === result.scrydex_card_id)
    if (!card) return result
    // The expansion is JSON: either an object with a `code` or the code itself. Anything that
    // doesn't yield a string becomes null below.
    const code = isRecord(card.expansion) ? card.expansion.code : card.expansion
    return {
      ...result,
      holvane_card_id: card.holvane_card_id,
      card_name: card.name,
      card_number: card.printed_number ?? card.number,
      rarity: card.rarity,
      expansion_name: card.expansion_name,
      expansion_code: typeof code === 'string' ? code : null,
      language: card.language,
      image_url: extractCardImage(card.images),
    }
  })
}
