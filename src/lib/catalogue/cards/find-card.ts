import { supabase } from '@/lib/backend/supabase'

/** Named as the columns of a listing, and read as the database reads those. */
type CardFacts = Partial<
  Record<'game' | 'language' | 'category' | 'set_name' | 'card_number' | 'title', string | null>
>

/**
 * The card that these facts name, and its print, as listings, auctions and sales keep them. Two rows are of one card
 * when `game` and `card_id` are equal, and of one print when `print` is equal, too. Without a category it is a plain card.
 */
export async function findCard({ game, language, category, set_name, card_number, title }: CardFacts) {
  const { data } = await supabase
    .rpc('identify_card', {
      _facts: {
        game: game || null,
        language: language || null,
        category: category || null,
        set_name: set_name || null,
        card_number: card_number || null,
        title: title || null,
      },
    })
    .single()
    .throwOnError()
  // The generated types know no function that may find nothing.
  return data as { card_id: string | null; print: string }
}
