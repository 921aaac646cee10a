/*
 * Configures the search, filters and sort orders of a list of One Piece cards. Small helpers read
 * a card's rarity rank, price and variant label, and the filters and sorts share them, so a change
 * to a helper affects both. The definition holds functions and texts only; it loads no cards
 * itself.
 */
import type { OP_EN_SORTS } from '@/data/card-sorts'
import {
  alphabetical,
  LAST_DIGITS,
  nameSorts,
  numberSorts,
  priceSorts,
  raritySorts,
  readCardNumber,
  reversed,
  rising,
} from '@/lib/catalogue/card-database/orders'
import { marketFilter, SET_TEXTS, type SetDefinition } from '@/lib/catalogue/card-database/set-definition'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import type { OpEnVariantCard as Card } from './op-en-cards.server'
import { humanizeVariantName } from './op-en-printings'

/**
 * Short codes and full names share a rank, so SR and "Super Rare" sort as equals. Lookups are
 * case-sensitive.
 */
const RARITY_RANK = new Map(
  Object.entries({
    TR: 110,
    'Treasure Rare': 110,
    SEC: 100,
    'Secret Rare': 100,
    SP: 95,
    SR: 90,
    'Super Rare': 90,
    L: 85,
    Leader: 85,
    R: 70,
    Rare: 70,
    UC: 50,
    Uncommon: 50,
    C: 30,
    Common: 30,
    P: 20,
    Promo: 20,
  }),
)

/**
 * An unknown rarity gets 40, between Common (30) and Uncommon (50), while a card without one gets
 * 0 and ranks below Promo (20).
 */
const rarityRank = (rarity: string | null) => (rarity ? (RARITY_RANK.get(rarity) ?? 40) : 0)
const priceOf = (card: Card) => readPositive(card.market_usd)
/**
 * A name that has no label is shown as it is stored, so that a new variant still appears in the
 * filter.
 */
const variantLabel = (name: string) => humanizeVariantName(name) ?? name

export const OP_EN_SET: SetDefinition<Card, (typeof OP_EN_SORTS)[number]> = {
  keyOf: (card) => card.variant_key,
  search: {
    placeholder: 'Search name or OP01-001',
    // Searches both the label and the stored variant name, so either spelling finds the card.
    matcher: (text) => (card) =>
      containsCardWords(
        [card.scrydex_id, card.name, card.number, card.variant_label, card.variant_name],
        text,
      ),
  },
  filters: [
    marketFilter((card: Card) => priceOf(card) !== null, 'reference'),
    {
      key: 'rarity',
      title: 'Rarity',
      valuesOf: (card) => [card.rarity],
      order: reversed(rising(rarityRank)),
      none: 'No rarity data.',
    },
    { key: 'type', title: 'Card Type', valuesOf: (card) => [card.type], order: rising(String) },
    { key: 'color', title: 'Color', valuesOf: (card) => card.colors, order: rising(String) },
    {
      key: 'variant',
      title: 'Variant / Printing',
      // The option's value is the stored name; the label serves only for display and order.
      valuesOf: (card) => [card.variant_name],
      order: alphabetical(variantLabel),
      labelOf: variantLabel,
    },
  ],
  sorts: {
    ...numberSorts((card: Card) => readCardNumber(card.number || card.scrydex_id, LAST_DIGITS)),
    ...priceSorts(priceOf),
    ...nameSorts(alphabetical((card: Card) => card.name || card.scrydex_id)),
    ...raritySorts(rising((card: Card) => rarityRank(card.rarity))),
  },
  resets: 'filters and sort',
  texts: SET_TEXTS,
}
