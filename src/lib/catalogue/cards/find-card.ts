import { supabase } from '@/lib/backend/supabase'

type CardFacts = Partial<Record<'game' | 'language' | 'set_name' | 'card_number' | 'title', string | null>>

/**
 * The card that these facts name, and its print, as listings, auctions and sales keep them. Two rows are of one card
 * when `game` and `card_id` are equal, and of one print when `print` is equal, too.
 */
export async function findCard({ game, language, set_name, card_number, title }: CardFacts) {
  const [card, print] = await Promise.all([
    supabase
      .rpc('find_card', {
        _game: game || undefined,
        _language: language || undefined,
        _set_name: set_name || undefined,
        _card_number: card_number || undefined,
        _title: title || undefined,
      })
      .throwOnError(),
    supabase
      .rpc('card_print', { _game: game ?? '', _text: [card_number, set_name, title].join(' | ') })
      .throwOnError(),
  ])
  // The generated types know no function that may find nothing.
  return { card_id: card.data as string | null, print: print.data }
}
