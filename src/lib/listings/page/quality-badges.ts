/*
 * Derives the badges of a listing from its seller's profile, photos, description, shipping and
 * meetup columns. Each group is judged on its own and adds at most one badge, in a fixed order, so
 * a listing without any of these gets an empty array.
 */
import type { ListingRecord } from './listing-page-queries'

export type QualityBadge = {
  label: string
  icon: 'shield' | 'layers' | 'camera' | 'sparkles' | 'truck' | 'pin'
  tone: 'trust' | 'info' | 'subtle'
  /** The tooltip. */
  title: string
}

type Courier = 'ships_jnt' | 'ships_lbc' | 'ships_lalamove' | 'same_day_delivery'

/**
 * All columns are optional, so a partly loaded listing can be judged: what is missing earns no
 * badge.
 */
export type JudgedListing = Partial<
  Pick<ListingRecord, Courier | 'description' | 'shipping_available' | 'meetup_available'>
> & {
  listing_images?: { role: string | null }[]
  profiles?: { verified: boolean } | null
}

const DETAILED_LENGTH = 120

/** Returns badges for the care that a seller has taken with a listing. */
export function deriveBadges(listing: JudgedListing): QualityBadge[] {
  const badges: QualityBadge[] = []
  if (listing.profiles?.verified) {
    badges.push({ label: 'Verified', icon: 'shield', tone: 'trust', title: 'Identity verified by Holvane' })
  }
  const photos = judgePhotos(listing.listing_images ?? [])
  if (photos) badges.push(photos)
  // Surrounding whitespace doesn't count, so padding can't lift a short description to the limit.
  // Exactly 120 characters are enough.
  if ((listing.description ?? '').trim().length >= DETAILED_LENGTH) {
    badges.push({
      label: 'High Detail',
      icon: 'sparkles',
      tone: 'subtle',
      title: 'Detailed listing description',
    })
  }
  // Same-day delivery counts as a courier here. The flag `shipping_available` is still required,
  // since a courier alone doesn't earn the badge.
  const hasCourier =
    listing.ships_jnt || listing.ships_lbc || listing.ships_lalamove || listing.same_day_delivery
  if (listing.shipping_available && hasCourier) {
    badges.push({
      label: 'Shipping Ready',
      icon: 'truck',
      tone: 'info',
      title: 'Seller has shipping options configured',
    })
  }
  if (listing.meetup_available) {
    badges.push({
      label: 'Meetup Ready',
      icon: 'pin',
      tone: 'info',
      title: 'Meetup is offered by this seller',
    })
  }
  return badges
}

/**
 * Returns just the best badge for the photos. A front and back pair wins over the number of
 * photos: four photos with both sides give `Front & Back`, four without roles give `Complete
 * Photos`, two or three give `Multi-Angle`, and fewer give `null`.
 */
function judgePhotos(photos: { role: string | null }[]): QualityBadge | null {
  const roles = photos.map(({ role }) => role?.toLowerCase())
  if (roles.includes('front') && roles.includes('back')) {
    return {
      label: 'Front & Back',
      icon: 'layers',
      tone: 'info',
      title: 'Seller uploaded both front and back photos',
    }
  }
  const title = `${photos.length} photos uploaded`
  if (photos.length >= 4) return { label: 'Complete Photos', icon: 'camera', tone: 'info', title }
  return photos.length >= 2 ? { label: 'Multi-Angle', icon: 'camera', tone: 'subtle', title } : null
}
