import type { Tables } from '@/lib/backend/database-types'
import { holdsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import type { SlugCard } from '@/lib/catalogue/cards/slug-card'
import type { AuctionTile } from '@/lib/community/auctions/auction-state'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { mapListingRowToCard } from '@/lib/listings/listing-card-data'
import { TILE_COLUMNS } from '@/lib/listings/listing-columns'
import { type CardMatch, type Conditions, orUnnumbered } from './card-match'

// The generated types let every column of a view be null; the tables behind these views know better.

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
>

const NEWEST_FIRST = { ascending: false }

function where<Read extends { or(conditions: string): Read }>(read: Read, conditions: Conditions): Read {
  return conditions.reduce((narrowed, condition) => narrowed.or(condition), read)
}

const selectListings = () =>
  supabase.from('browse_listings').select(`${TILE_COLUMNS}, card_number`).eq('status', 'approved')

type ListingRow = NonNullable<Awaited<ReturnType<typeof selectListings>>['data']>[number]

function toHubListing(row: ListingRow) {
  const { set_name, card_number, rarity } = row
  return { ...mapListingRowToCard(row), set_name, card_number, rarity }
}

type ListingChoice = { limit: number; first: 'cheapest' | 'bumped'; game?: string }

/** Slabs are on offer too, but stay out of the sales: their prices say nothing about the plain card's. */
export async function fetchListings(match: CardMatch, { limit, first, game }: ListingChoice) {
  if (match.rows.length === 0) return []
  const read = where(selectListings(), [...match.narrowing, ...orUnnumbered(match, ['category.eq.slabs'])])
  if (game) read.eq('game', game)
  if (first === 'cheapest') read.order('price')
  else read.order('bumped_at', { ascending: false, nullsFirst: false }).order('created_at', NEWEST_FIRST)
  const { data } = await read.order('id').limit(limit).throwOnError()
  return data.map(toHubListing)
}

export async function fetchAuctions(match: CardMatch): Promise<HubAuction[]> {
  if (match.rows.length === 0) return []
  const read = where(supabase.from('running_auctions').select(), orUnnumbered(match))
  return (await read.order('ends_at').order('id').limit(24).throwOnError()).data as HubAuction[]
}

export async function fetchLfPosts({ titles }: CardMatch): Promise<LfPost[]> {
  if (titles.length === 0) return []
  const read = where(supabase.from('open_lf_posts').select(), titles)
  return (await read.order('created_at', NEWEST_FIRST).order('id').limit(12).throwOnError()).data as LfPost[]
}

export async function fetchSales(conditions: Conditions, limit: number, since?: Date): Promise<HubSale[]> {
  if (conditions.length === 0) return []
  const read = supabase
    .from('verified_sales_public')
    .select(
      'id, final_price, verified_at, transaction_type, title, set_name, card_number, language, category, condition, game',
    )
  if (since) read.gte('verified_at', since.toISOString())
  const { data } = await where(read, conditions)
    .order('verified_at', NEWEST_FIRST)
    .order('id')
    .limit(limit)
    .throwOnError()
  return data as HubSale[]
}

/** Other cards of the same set that are on offer. */
export async function fetchRelatedCards(game: string, setName: string, { cardNumber, code }: SlugCard) {
  const read = selectListings()
    .eq('game', game)
    .eq('set_name', setName)
    .or(holdsText('search_text', setName, { inLowerCase: true }))
    .not('card_number', 'is', null)
  if (cardNumber) read.neq('card_number', cardNumber)
  if (code) read.not('card_number', 'ilike', `${code}%`)
  return (await read.limit(8).throwOnError()).data.map(toHubListing)
}
