export type NotificationCategory = 'messages' | 'auctions' | 'lf' | 'marketplace' | 'reviews' | 'promotions'

export type KindIcon =
  | 'bell'
  | 'chat'
  | 'check'
  | 'cross'
  | 'tag'
  | 'falling'
  | 'coins'
  | 'reply'
  | 'badge'
  | 'shield-alert'
  | 'shield-check'
  | 'inbox'
  | 'again'
  | 'megaphone'
  | 'broadcast'
export type KindColour = 'plain' | 'blue' | 'success' | 'danger' | 'gold' | 'warning' | 'red'

type Kind = {
  icon?: KindIcon
  colour?: KindColour
  /** Whether notifications of this kind are also pushed to phones, not only to browsers. */
  urgent?: true
  /** Whether this kind is pushed even if its category is switched off. */
  bypass?: true
  /**
   * Whether this kind belongs to the marketplace category. The other categories are derived from the kind's
   * name.
   */
  marketplace?: true
}

/**
 * Every known kind. A kind that is missing here still works: it gets a plain bell and is pushed to browsers
 * only.
 */
const KINDS = {
  message: { icon: 'chat', colour: 'blue', urgent: true },
  new_message: { urgent: true },

  listing_approved: { icon: 'check', colour: 'success', urgent: true, marketplace: true },
  listing_rejected: { icon: 'cross', colour: 'danger', urgent: true, marketplace: true },
  listing_sold: { icon: 'tag', colour: 'gold', urgent: true, marketplace: true },
  listing_interest: { urgent: true },
  price_drop: { icon: 'falling', colour: 'success', urgent: true, marketplace: true },
  saved_search_listing: { marketplace: true },
  saved_search_lf: { marketplace: true },
  price_alert: {},
  lf_match: {},

  offer_received: { icon: 'coins', colour: 'gold', urgent: true, marketplace: true },
  offer_replied: { icon: 'reply', colour: 'gold', urgent: true, marketplace: true },
  new_offer: { urgent: true },
  offer_created: { urgent: true },
  offer_accepted: { urgent: true },
  offer_declined: { urgent: true },
  offer_rejected: { urgent: true },
  counter_offer: { urgent: true },
  sale_confirm_request: { urgent: true, marketplace: true },
  sale_confirmed: { urgent: true, marketplace: true },
  sale_rejected: { urgent: true, marketplace: true },
  transaction_update: { urgent: true },
  review_received: { urgent: true },
  review_available: { urgent: true },

  auction_new_bid: { urgent: true },
  auction_bid: { urgent: true },
  auction_outbid: { urgent: true },
  auction_ended: { urgent: true },
  auction_ended_seller: { urgent: true },
  auction_won: { urgent: true },
  bid_outbid: { urgent: true },
  bid_placed: { urgent: true },

  breaker_application_approved: { icon: 'badge', colour: 'gold' },
  breaker_application_rejected: { icon: 'cross', colour: 'danger' },
  breaker_application_suspended: { icon: 'shield-alert', colour: 'danger' },
  seller_verification_submitted: { icon: 'inbox', colour: 'gold' },
  seller_verification_approved: { icon: 'shield-check', colour: 'gold' },
  seller_verification_rejected: { icon: 'cross', colour: 'danger' },
  seller_verification_suspended: { icon: 'shield-alert', colour: 'danger' },
  seller_verification_reverification_requested: { icon: 'again', colour: 'warning' },
  seller_update_posted: { icon: 'megaphone', colour: 'gold' },
  seller_update_break_live: { icon: 'broadcast', colour: 'red' },

  staff_role_changed: { icon: 'shield-check', colour: 'gold' },
  admin_verified_application: { urgent: true, bypass: true },
  admin_breaker_application: { urgent: true, bypass: true },
  admin_pending_listing: { urgent: true, bypass: true },
  admin_flagged_listing: { urgent: true, bypass: true },
  admin_open_report: { urgent: true, bypass: true },
  admin_buyer_dispute: { urgent: true, bypass: true },
} satisfies Record<string, Kind>

export type NotificationType = keyof typeof KINDS

const kinds = new Map<string, Kind>(Object.entries(KINDS))
const typesWith = (flag: 'urgent' | 'bypass'): ReadonlySet<string> =>
  new Set([...kinds.keys()].filter((type) => kinds.get(type)?.[flag]))

export const URGENT_FCM_TYPES = typesWith('urgent')
export const ADMIN_BYPASS_TYPES = typesWith('bypass')

export function styleFor(type: string): { icon: KindIcon; colour: KindColour } {
  const { icon = 'bell', colour = 'plain' } = kinds.get(type) ?? {}
  return { icon, colour }
}

/**
 * Returns the category whose switch turns off a kind. Kinds without a rule count as promotions, even
 * `new_message` and `bid_placed`.
 */
export function categoryFor(type: string): NotificationCategory {
  if (type === 'message') return 'messages'
  if (isAboutAuction(type)) return 'auctions'
  if (type.startsWith('lf_')) return 'lf'
  if (type.startsWith('review')) return 'reviews'
  return kinds.get(type)?.marketplace ? 'marketplace' : 'promotions'
}

/** Returns a notification's tag. A device shows one notification per tag: a newer one replaces the older. */
export function tagFor(type: string, listingId: string | null, relatedUserId: string | null): string {
  if (type === 'message' && relatedUserId) return `chat:${relatedUserId}`
  if (isAboutAuction(type)) return `auction:${listingId ?? 'x'}`
  return listingId ? `listing:${listingId}` : type
}

const isAboutAuction = (type: string) => type.startsWith('auction') || type === 'bid_outbid'
