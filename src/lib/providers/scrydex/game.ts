import type { TablesInsert } from '@/lib/backend/database-types'
import type { JsonRecord } from '../lenient-readers'

/** The prefix of a game's table names. */
export type GameKey = 'pokemon' | 'lorcana' | 'op_en' | 'riftbound'

export type Query = Record<string, string | number | boolean | null | undefined>
export type PageKind = 'cards' | 'prices'

/** The card that price entries belong to. */
export type PriceOwner = { cardId: string; expansionId?: string | null; holvaneCardId?: string | null }

/** What the imports need to know about a game. The four descriptions are in the `…scrydex.server` modules. */
export type ScrydexGame<Key extends GameKey = GameKey> = {
  key: Key
  /** The start of the game's API paths, such as "/lorcana/v1". */
  apiPrefix: string
  rewritePath?: (path: string) => string
  /** The connection test. It only tries the next query after a 400. */
  ping: { path: string; queries: Query[]; notConfigured: string }
  /** Whether pages are requested by the expansion's own path or by a search of all cards. */
  pageAskedBy: Record<PageKind, 'path' | 'search'>
  cataloguePages: number
  /** Whether the error of a failed page is saved in the expansion's row. */
  hasFailureStamp: boolean
  /** The field of a flattened price entry that contains the variant's name. */
  variantField: 'variant' | 'variant_name'
  /** Whether the card itself has prices, too, and not only its variants. */
  hasCardPrices: boolean
  /** The unique key of the price table. */
  priceKey: string[]
  toExpansionRow: (
    item: JsonRecord,
    now: string,
  ) => Omit<TablesInsert<`${Key}_scrydex_expansions`>, 'expansion_id'>
  toCardRow: (card: JsonRecord) => Omit<TablesInsert<`${Key}_scrydex_cards`>, 'scrydex_id'>
  toPriceRow: (entry: JsonRecord, owner: PriceOwner) => TablesInsert<`${Key}_scrydex_prices`>
}

/** Returns the connection test that three games share: a page with a single expansion. */
export const pingByExpansions = (apiPrefix: string): ScrydexGame['ping'] => ({
  path: `${apiPrefix}/expansions`,
  queries: [{ page_size: 1 }],
  notConfigured: CREDENTIALS_MISSING,
})

export const CREDENTIALS_MISSING = 'Scrydex API key/Team ID not configured'
export const FOREIGN_PAGE = 'Scrydex returned cards that do not belong to the selected expansion. Aborting.'
