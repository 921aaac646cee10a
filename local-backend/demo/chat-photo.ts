import type { Database } from '../database/database.ts'

/** Adds the photo to one message of supabase/seed/40_deals.sql: a card's back, drawn after the seed. */
export async function addDemoChatPhoto(database: Database) {
  await database.exec(`
    update public.messages m set image_url = i.image_url
    from public.listing_images i
    where m.id = md5('demo message photo')::uuid and i.listing_id = m.listing_id and i.role = 'back'`)
}
