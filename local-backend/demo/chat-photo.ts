import type { Database } from '../database/database.ts'

/**
 * Adds a photo to one message of supabase/seed/40_deals.sql. It is a card's back, which is only drawn after
 * the seed files have run.
 */
export async function addDemoChatPhoto(database: Database) {
  await database.exec(`
    update public.messages m set image_url = i.image_url
    from public.listing_images i
    where m.id = md5('demo message photo')::uuid and i.listing_id = m.listing_id and i.role = 'back'`)
}
