import { jsonFields, pickText, textFields } from '@/lib/providers/lenient-readers'
import { pingByExpansions, type ScrydexGame } from '@/lib/providers/scrydex/game'
import { toDollarPriceRow, UNGRADED_PRICE_KEY } from '@/lib/providers/scrydex/prices'
import { cardColumns, expansionColumns, expansionFact } from '@/lib/providers/scrydex/rows'

export const RIFTBOUND: ScrydexGame<'riftbound'> = {
  key: 'riftbound',
  apiPrefix: '/riftbound/v1',
  ping: pingByExpansions('/riftbound/v1'),
  pageAskedBy: { cards: 'path', prices: 'path' },
  cataloguePages: 10,
  hasFailureStamp: true,
  variantField: 'variant_name',
  hasCardPrices: false,
  priceKey: UNGRADED_PRICE_KEY,

  toExpansionRow: (item, now) => ({
    ...expansionColumns(item, now),
    release_date: pickText(item.release_date),
  }),

  toCardRow: (card) => ({
    ...cardColumns(card),
    ...textFields(card, 'printed_number', 'type', 'artist'),
    ...jsonFields(card, 'domain'),
    expansion_code: expansionFact(card, 'code'),
  }),

  toPriceRow: toDollarPriceRow,
}
