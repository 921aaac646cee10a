export type ListingStatus = 'pending' | 'approved' | 'reserved' | 'needs_review' | 'rejected' | 'sold'

/** The buyer's answer to a sale that the seller recorded. */
export type SaleConfirmationStatus = 'pending' | 'verified' | 'rejected'

/** The data that a listing tile shows. */
export type ListingCardData = {
  id: string
  title: string
  price: number
  previous_price: number | null
  price_dropped_at: string | null
  sold_at: string | null
  bumped_at: string | null
  game: string
  condition: string
  category: string
  language: string | null
  grading_company: string | null
  grade: string | null
  image_url: string | null
  thumbnail_url: string | null
  status: ListingStatus | null
  sale_confirmation_status: SaleConfirmationStatus | null
  seller_verified: boolean
  seller_tier: string | null
  view_count: number | null
  is_trending: boolean | null
  created_at: string | null
  hide_price: boolean
  /** Replaces the tile's default label "Listed …". */
  timestampLabel: string | null
  quantity_available: number | null
}

type ListingImage = {
  image_url: string
  thumbnail_url?: string | null
  display_order?: number | null
}

/**
 * The selected columns of a `listings` row, with its photos and seller if the query embeds them. The caller
 * may add the fields that aren't columns: `image_url`, `seller_verified`, `seller_tier`, `hide_price` and
 * `timestampLabel`.
 */
export type ListingCardRow = {
  [Field in Exclude<keyof ListingCardData, StatusField>]?: ListingCardData[Field] | null
} & {
  // The generated types allow any string here, but the table's constraints allow only the known statuses.
  [Field in StatusField]?: string | null
} & {
  show_sold_price?: boolean | null
  listing_images?: readonly ListingImage[] | null
  profiles?: { verified?: boolean | null; seller_tier?: string | null } | null
}

type StatusField = 'status' | 'sale_confirmation_status'

/** The statuses of listings on offer, including reserved ones. */
export const LIVE_STATUSES = ['approved', 'reserved'] as const satisfies ListingStatus[]

/** Whether a listing is on offer. With a `sold_at` it counts as sold, whatever its status. */
export function isLive(listing: Pick<ListingCardRow, 'status' | 'sold_at'>): boolean {
  return LIVE_STATUSES.some((status) => status === listing.status) && !listing.sold_at
}

/** The first photo in the seller's order. */
export function findCover<Image extends { display_order?: number | null }>(
  images: readonly Image[] | null | undefined,
): Image | undefined {
  return images?.toSorted((a, b) => (a.display_order ?? 0) - (b.display_order ?? 0))[0]
}

export function mapListingRowToCard(
  row: ListingCardRow,
  overrides: Partial<ListingCardData> = {},
): ListingCardData {
  const cover = findCover(row.listing_images)
  return {
    id: row.id ?? '',
    title: row.title ?? '',
    price: row.price ?? 0,
    previous_price: row.previous_price ?? null,
    price_dropped_at: row.price_dropped_at ?? null,
    sold_at: row.sold_at ?? null,
    bumped_at: row.bumped_at ?? null,
    game: row.game ?? '',
    condition: row.condition ?? '',
    category: row.category ?? '',
    language: row.language ?? null,
    grading_company: row.grading_company ?? null,
    grade: row.grade ?? null,
    image_url: cover?.image_url ?? row.image_url ?? null,
    thumbnail_url: row.thumbnail_url ?? cover?.thumbnail_url ?? null,
    status: (row.status ?? null) as ListingStatus | null,
    sale_confirmation_status: (row.sale_confirmation_status ?? null) as SaleConfirmationStatus | null,
    seller_verified: row.seller_verified ?? row.profiles?.verified ?? false,
    seller_tier: row.seller_tier ?? row.profiles?.seller_tier ?? null,
    view_count: row.view_count ?? null,
    is_trending: row.is_trending ?? null,
    created_at: row.created_at ?? null,
    hide_price: row.hide_price ?? (row.status === 'sold' && row.show_sold_price === false),
    timestampLabel: row.timestampLabel ?? null,
    quantity_available: row.quantity_available ?? null,
    ...overrides,
  }
}
