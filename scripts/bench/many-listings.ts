/*
 * Fills the marketplace database with SQL that derives every value from a row number, so two runs
 * give the same sellers, names, prices and statuses. One transaction stores the profiles, then the
 * listings that point to them, then one photo per listing copied from its thumbnail. Ids are MD5
 * digests of texts such as 'listing 110', which lets a benchmark work out the id of a row without
 * asking the database.
 */
import type { Database } from '../../local-backend/database/database.ts'

/**
 * Adds `count` listings of 2,000 sellers with their photos: almost three quarters are for sale or reserved,
 * the rest sold or pending. Names repeat as in a real marketplace: a few are very frequent, most are rare.
 */
export async function storeManyListings(database: Database, count = 100_000) {
  // Replica mode also skips foreign key checks, so the ids must match by construction: sellers are
  // numbered 1 to 2000 in both inserts. Cubing a fraction below 1 favours low places among the 400
  // names: 0.5 becomes 0.125 and gives place 51, so about half of the listings share the first 50
  // names. The products are 32-bit integers, and n * 20011 overflows above n = 107,315, which
  // limits `count`.
  await database.exec(`
    begin;
    -- Skips the triggers, because nobody needs to be notified of these rows.
    set local session_replication_role = replica;
    insert into public.profiles (id, username, display_name, verified, seller_tier)
    select md5('seller ' || n)::uuid, 'seller' || n, 'Seller ' || n, n % 3 = 0, case when n % 3 = 0 then 'verified' else 'new' end
    from generate_series(1, 2000) n;

    create temporary table names on commit drop as
    select row_number() over () as place, first || ' ' || second as name
    from unnest(array['Umbreon', 'Charizard', 'Pikachu', 'Monkey.D.Luffy', 'Shanks', 'Gengar', 'Mewtwo', 'Nami',
      'Rayquaza', 'Giratina', 'Lugia', 'Roronoa Zoro', 'Elsa', 'Jinx', 'Ahri', 'Garchomp', 'Lucario', 'Sylveon',
      'Espeon', 'Blastoise']) as first,
      unnest(array['ex', 'VMAX', 'V', 'GX', 'Leader', 'VSTAR', 'promo', 'holo', 'alternate art', 'full art', 'gold',
      'rainbow', 'manga art', 'parallel', 'first edition', 'staff', 'prerelease', 'trainer', 'delta', 'shadowless']) as second;

    insert into public.listings (id, seller_id, title, description, category, game, condition, language, location,
      set_name, set_code, card_number, card_id, rarity, price, status, approved_at, created_at, bumped_at, sold_at,
      sale_confirmation_status, view_count, meetup_available, thumbnail_url)
    select md5('listing ' || n)::uuid, md5('seller ' || (n * 7919) % 2000 + 1)::uuid, names.name || ' ' || n % 250 || '/250',
      'Kept sleeved and away from the sun. Ask for more photos, I answer the same day.',
      (array['singles', 'singles', 'singles', 'slabs', 'sealed', 'accessories'])[n % 6 + 1],
      (array['pokemon', 'pokemon', 'pokemon', 'one_piece', 'one_piece', 'gundam', 'riftbound', 'mtg', 'lorcana', 'others'])[n % 10 + 1],
      'near_mint', (array['english', 'japanese'])[n % 2 + 1], (array['Manila', 'Cebu', 'Davao'])[n % 3 + 1],
      'Set number ' || n % 120, 'op' || lpad((n % 14)::text, 2, '0'), lpad((n % 250)::text, 3, '0'),
      case when n % 6 < 4 then 'set' || n % 120 || '-' || n % 250 else 'sealed:set' || n % 120 end, 'Rare',
      50 + (n * 7907) % 50000, state.status, now() - n * interval '5 minutes', now() - n * interval '5 minutes',
      case when n % 5 = 0 then now() - n * interval '3 minutes' end,
      case when state.status = 'sold' then now() - n * interval '2 minutes' end,
      case when state.status = 'sold' then 'verified' end, n % 900, n % 2 = 0, 'https://photos.test/' || n || '.webp'
    from generate_series(1, ${count}) n
    join names on names.place = 1 + floor(400 * power((n * 20011) % 100000 / 100000.0, 3))
    cross join lateral (select (array['approved', 'approved', 'approved', 'approved', 'approved', 'approved',
      'approved', 'reserved', 'sold', 'sold', 'pending'])[n % 11 + 1] as status) state;

    insert into public.listing_images (listing_id, image_url, display_order)
    select id, thumbnail_url, 0 from public.listings;
    commit;
  `)
  // VACUUM can't run inside a transaction, so it has its own call after the commit. It also
  // refreshes the statistics by which Postgres plans its queries.
  await database.exec('vacuum analyze')
}
