/**
 * Lists the auction tabs in order; their values double as the sort orders that the queries accept.
 */
export const AUCTION_TABS = [
  { value: 'ending', label: 'Ending Soon' },
  { value: 'new', label: 'Newly Listed' },
  { value: 'highest', label: 'Highest Bid' },
  { value: 'watched', label: 'Most Watched' },
  { value: 'no_reserve', label: 'No Reserve' },
  { value: 'bin', label: 'Buy It Now' },
] as const

export type AuctionSort = (typeof AUCTION_TABS)[number]['value']
