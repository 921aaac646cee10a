import { refreshListingReference } from '@/lib/listings.functions'

/** Without an answer the listing shows no market reference, which is no reason to fail what the seller saved. */
export async function updateListingReference(listingId: string): Promise<void> {
  try {
    await refreshListingReference({ data: { listingId } })
  } catch (error) {
    console.warn('The listing was stored without its market reference:', error)
  }
}
