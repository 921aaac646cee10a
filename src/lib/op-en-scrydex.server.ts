import type { Json } from '@/lib/backend/database-types'
import { jsonFields, pickNum, textFields } from '@/lib/providers/lenient-readers'
import { pingByExpansions, type ScrydexGame } from '@/lib/providers/scrydex/game'
import { hasAllOpEnCards } from '@/lib/providers/scrydex/op-en/op-en-coverage.server'
import type { PagedGame } from '@/lib/providers/scrydex/page-import.server'
import { GRADED_PRICE_KEY, toGradedDollarPriceRow } from '@/lib/providers/scrydex/prices'
import { cardColumns, expansionColumns, expansionFact } from '@/lib/providers/scrydex/rows'

export const OP_EN: PagedGame & ScrydexGame<'op_en'> = {
  key: 'op_en',
  apiPrefix: '/onepiece/v1',
  ping: pingByExpansions('/onepiece/v1'),
  pageAskedBy: { cards: 'path', prices: 'path' },
  cardsEndBy: 'short page',
  foreignPage: 'aborted',
  hasAllCards: hasAllOpEnCards,
  cataloguePages: 20,
  hasFailureStamp: true,
  variantField: 'variant_name',
  hasCardPrices: false,
  priceKey: GRADED_PRICE_KEY,

  toExpansionRow: (item, now) => ({
    ...expansionColumns(item, now),
    total_unique_variants: pickNum(item.total_unique_variants),
  }),

  toCardRow: (card) => ({
    ...cardColumns(card),
    ...textFields(card, 'printed_number', 'power', 'life', 'type', 'rarity_code'),
    ...jsonFields(card, 'attribute', 'colors', 'subtypes', 'printings', 'tags'),
    rules: toRules(card.rules),
    expansion_code: expansionFact(card, 'code'),
  }),

  toPriceRow: toGradedDollarPriceRow,
}

/** Returns the rules as a list. The provider sends a single rule as bare text. */
function toRules(rules: Json | undefined): Json {
  if (!rules) return null
  return typeof rules === 'object' ? rules : [rules]
}
