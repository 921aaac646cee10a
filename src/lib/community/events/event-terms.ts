/**
 * Holds the fixed choices for events and the rule for which organizers count as verified. The
 * options for the type are made from the labels, so a type added here appears in both, in the same
 * order.
 */
export const EVENT_TYPE_LABEL: Readonly<Record<string, string>> = {
  tournament: 'Tournament',
  trade_night: 'Trade Night',
  card_show: 'Card Show',
  live_break: 'Live Break',
  community_meetup: 'Community Meetup',
  store_event: 'Store Event',
  prerelease: 'Pre-release',
}

export const EVENT_TYPE_OPTIONS = Object.entries(EVENT_TYPE_LABEL).map(([value, label]) => ({ value, label }))

/** The regions, saved as they are shown. Filters also have "all". */
export const REGIONS: readonly string[] = [
  'NCR',
  'Cebu',
  'Davao',
  'Iloilo',
  'Pampanga',
  'Cavite',
  'Laguna',
  'Baguio',
  'CDO',
  'Online',
  'Other',
]

/**
 * Either is enough: the profile's own mark, or one of these three seller tiers even without the
 * mark.
 */
export const isVerifiedOrganizer = ({ verified, seller_tier }: { verified: boolean; seller_tier: string }) =>
  verified || ['trusted', 'hv_verified', 'partner'].includes(seller_tier)
