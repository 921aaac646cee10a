/*
 * Describes Lorcana to the shared Scrydex import code: settings for paging and prices, and
 * functions that turn the provider's records into table rows. The admin server functions pass this
 * one object to the shared modules.
 */
import { jsonFields, textFields } from '@/lib/providers/lenient-readers'
import { pingByExpansions, type ScrydexGame } from '@/lib/providers/scrydex/game'
import type { PagedGame } from '@/lib/providers/scrydex/page-import.server'
import { GRADED_PRICE_KEY, toGradedDollarPriceRow } from '@/lib/providers/scrydex/prices'
import { cardColumns, expansionColumns, expansionFact } from '@/lib/providers/scrydex/rows'

export const LORCANA: PagedGame & ScrydexGame<'lorcana'> = {
  key: 'lorcana',
  apiPrefix: '/lorcana/v1',
  ping: pingByExpansions('/lorcana/v1'),
  pageAskedBy: { cards: 'search', prices: 'search' },
  cardsEndBy: 'total',
  foreignPage: 'passed over',
  cataloguePages: 20,
  hasFailureStamp: true,
  variantField: 'variant_name',
  hasCardPrices: false,
  priceKey: GRADED_PRICE_KEY,

  toExpansionRow: expansionColumns,

  // `inkwell` is kept only if it is a real boolean: false stays false, but the text "true" becomes
  // null. `artists` wins over `artist`, even as an empty list. Without it, an artist "A" becomes
  // ["A"].
  toCardRow: (card) => ({
    ...cardColumns(card),
    ...textFields(
      card,
      'version',
      'supertype',
      'source',
      'flavor_text',
      'cost',
      'strength',
      'willpower',
      'lore_value',
    ),
    ...jsonFields(card, 'subtypes', 'ink_types', 'keywords', 'abilities', 'legalities'),
    inkwell: typeof card.inkwell === 'boolean' ? card.inkwell : null,
    artists: card.artists ?? (card.artist ? [card.artist] : null),
    expansion_code: expansionFact(card, 'code'),
  }),

  toPriceRow: toGradedDollarPriceRow,
}
