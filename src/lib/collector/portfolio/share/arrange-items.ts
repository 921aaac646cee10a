/*
 * Narrows the items of a share by game and search text, then sorts the rest by the chosen order. A
 * blank search keeps every item, since each card name contains the empty string.
 */
import type { ShareItem } from './snapshot'

export const ITEM_ORDERS = {
  value: {
    label: 'Highest value',
    // Items without a total count as -1, which puts them after items worth 0.
    compare: (a: ShareItem, b: ShareItem) => (b.totalReferencePhp ?? -1) - (a.totalReferencePhp ?? -1),
  },
  name: { label: 'Name', compare: (a: ShareItem, b: ShareItem) => a.cardName.localeCompare(b.cardName) },
  game: { label: 'Game', compare: (a: ShareItem, b: ShareItem) => a.game.localeCompare(b.game) },
}

export type ItemFilters = { search: string; game: string; sort: keyof typeof ITEM_ORDERS }

export function arrangeItems(items: ShareItem[], { search, game, sort }: ItemFilters) {
  const wanted = search.trim().toLowerCase()
  return items
    .filter((item) => game === 'all' || item.game === game)
    .filter((item) =>
      [item.cardName, item.cardCode, item.setCode].some((text) => text?.toLowerCase().includes(wanted)),
    )
    .sort(ITEM_ORDERS[sort].compare)
}
