import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import type { AuctionTile } from '@/lib/community/auctions/auction-state'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { mapListingRowToCard } from '@/lib/listings/listing-card-data'
import { TILE_COLUMNS } from '@/lib/listings/listing-columns'
import type { CardMatch, Conditions } from './card-match'

// The generated types make every column of a view nullable. These types follow the tables behind the views.

export type HubAuction = AuctionTile &
  Pick<Tables<'auctions'>, 'game' | 'category' | 'language' | 'set_name' | 'card_number'>
export type HubSale = Pick<
  Tables<'verified_sales'>,
  | 'id'
  | 'final_price'
  | 'verified_at'
  | 'transaction_type'
  | 'title'
  | 'set_name'
  | 'card_number'
  | 'language'
  | 'category'
  | 'condition'
  | 'game'
  | 'card_id'
  | 'print'
>

const NEWEST_FIRST = { ascending: false }

function where<Read extends { or(conditions: string): Read }>(read: Read, conditions: Conditions): Read {
  return conditions.reduce((narrowed, condition) => narrowed.or(condition), read)
}

const selectListings = () =>
  supabase.from('browse_listings').select(`${TILE_COLUMNS}, card_number, card_id`).eq('status', 'approved')

type ListingRow = NonNullable<Awaited<ReturnType<typeof selectListings>>['data']>[number]

function toHubListing(row: ListingRow) {
  const { set_name, card_number, card_id, rarity } = row
  return { ...mapListingRowToCard(row), set_name, card_number, card_id, rarity }
}

type ListingChoice = { limit: number; first: 'cheapest' | 'newest' }

export async function fetchListings(match: CardMatch, { limit, first }: ListingChoice) {
  if (match.rows.length === 0) return []
  const read = where(selectListings(), [...(match.narrowing ?? []), ...match.rows])
  if (first === 'cheapest') read.order('price')
  else read.order('listed_at', NEWEST_FIRST)
  const { data } = await read.order('id').limit(limit).throwOnError()
  return data.map(toHubListing)
}

export async function fetchAuctions(match: CardMatch): Promise<HubAuction[]> {
  if (match.rows.length === 0) return []
  const read = where(supabase.from('running_auctions').select(), match.rows)
  return (await read.order('ends_at').order('id').limit(24).throwOnError()).data as HubAuction[]
}

export async function fetchLfPosts({ titles }: CardMatch): Promise<LfPost[]> {
  if (titles.length === 0) return []
  const read = where(supabase.from('open_lf_posts').select(), titles)
  return (await read.order('created_at', NEWEST_FIRST).order('id').limit(12).throwOnError()).data as LfPost[]
}

/** Leaves out slabs, whose prices say nothing about the ungraded card's value. */
export async function fetchSales({ rows }: CardMatch, limit: number): Promise<HubSale[]> {
  if (rows.length === 0) return []
  const read = supabase
    .from('verified_sales_public')
    .select(
      `id, final_price, verified_at, transaction_type, title, set_name, card_number, language, category, condition, game,
      card_id, print`,
    )
    .neq('category', 'slabs')
  const { data } = await where(read, rows)
    .order('verified_at', NEWEST_FIRST)
    .order('id')
    .limit(limit)
    .throwOnError()
  return data as HubSale[]
}

/** Returns listings of other cards of the same set. */
export async function fetchRelatedCards(game: string, setName: string, { rows }: CardMatch) {
  const read = selectListings().eq('game', game).eq('set_name', setName).not('card_number', 'is', null)
  if (rows.length > 0) read.or(`not.and(${rows.map((ways) => `or(${ways})`).join(',')})`)
  return (await read.limit(8).throwOnError()).data.map(toHubListing)
}
