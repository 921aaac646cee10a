import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { storeListingReference } from '@/lib/listings/listing-reference.server'

/** For the seller and admins: looks up what a listing's card is worth, and saves it with the listing. */
export const refreshListingReference = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(z.object({ listingId: z.guid() }))
  .handler(({ data, context }) => storeListingReference(data.listingId, context))
