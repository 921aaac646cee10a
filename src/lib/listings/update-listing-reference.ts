import { refreshListingReference } from '@/lib/listings.functions'

/**
 * Updates a listing's market reference. Errors are only logged: the seller's changes are saved, and the
 * listing just shows no reference.
 */
export async function updateListingReference(listingId: string): Promise<void> {
  try {
    await refreshListingReference({ data: { listingId } })
  } catch (error) {
    console.warn('The listing was stored without its market reference:', error)
  }
}
