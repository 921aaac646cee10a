import type { Database } from '../database/database.ts'

/** Adds the demo seller's showcase, and the photo of one seller update. Both use the pictures of listings. */
export async function addDemoShowcase(database: Database) {
  await database.exec(`
    insert into public.showcase_items (user_id, title, caption, label, is_featured, listing_id, game, set_name,
      card_number, image_url, back_image_url, created_at)
    select l.seller_id, coalesce(s.title, l.title), s.caption, s.label, s.label = 'grail',
      case when s.title is null then l.id end, l.game, l.set_name, l.card_number,
      (select image_url from public.listing_images where listing_id = l.id and role = 'front'),
      (select image_url from public.listing_images where listing_id = l.id and role = 'back' and s.title is not null),
      now() - n * interval '1 day'
    from (values
      (39, 'Moonbreon, my first big pull', 'From a single loose pack in 2021. This one stays.', 'grail'),
      (2, null, null, 'slabbed'),
      (7, null, null, 'favorite'),
      (10, 'Rayquaza VMAX, signed', 'Signed by the artist at a fair in Manila.', 'signed'),
      (40, 'Romance Dawn, first print', 'The box that started the shop.', 'nfs')
    ) as s (n, title, caption, label)
    join public.listings l on l.id = md5('demo listing ' || n)::uuid;

    update public.seller_updates
    set image_url = (select image_url from public.listing_images where listing_id = md5('demo listing 4')::uuid limit 1)
    where id = md5('demo update 1')::uuid;
  `)
}
