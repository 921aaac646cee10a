-- Demo listings of every game, category and state, with saves, sales and reviews, so that the marketplace looks alive.
-- Prices are made up. The script is idempotent.

insert into auth.users (email, email_confirmed_at, raw_user_meta_data, created_at)
select email, now(), jsonb_build_object('display_name', name), now() - age * interval '1 day'
from (values
  ('ana.reyes@holvane.test', 'Ana Reyes', 410),
  ('davaodecks@holvane.test', 'Davao Decks', 260),
  ('jp.santos@holvane.test', 'JP Santos', 45)
) as sellers (email, name, age)
where not exists (select 1 from auth.users u where lower(u.email) = sellers.email);

update public.profiles p
set location = s.location, bio = s.bio, verified = s.verified, seller_tier = s.tier
from (values
  ('ana.reyes@holvane.test', 'Makati', 'Slabs and sealed boxes. Meet-ups after office hours.', true, 'trusted'),
  ('davaodecks@holvane.test', 'Davao City', 'Playsets and staples for every deck you build.', true, 'verified'),
  ('jp.santos@holvane.test', 'Iloilo City', 'Selling doubles to finish my own sets.', false, 'new')
) as s (email, location, bio, verified, tier)
join auth.users u on lower(u.email) = s.email
where p.id = u.id and p.bio is null;

-- The last column contains values that only some listings have; "bumped" is how many days ago that was.
with items (n, seller, game, category, condition, language, title, set_name, card_number, rarity, price, place, status,
  age, views, more) as (values
  (1, 'seller', 'pokemon', 'singles', 'near_mint', 'english', 'Umbreon VMAX (Alternate Art)', 'Evolving Skies', '215/203', 'Secret Rare', 48500, 'Manila', 'approved', 2, 412, '{"picked_card": "swsh7-215", "market_reference_variant_key": "holofoil", "foil_type": "alternate_art", "previous_price": 52000, "is_featured": true, "bumped": 0.3, "description": "Pulled it myself, sleeved right away. Corners and surface are clean under a loupe; centering is about 55/45."}'),
  (2, 'seller', 'pokemon', 'slabs', 'near_mint', 'japanese', 'Pikachu (Art Rare), graded', null, null, null, 21500, 'Manila', 'approved', 5, 188, '{"picked_card": "jp-SV2a-173", "market_reference_variant_key": "holofoil", "grading_company": "PSA", "grade": "10", "cert_number": "70214583", "label_type": "Standard", "slab_condition": "mint_case", "is_trending": true}'),
  (3, 'seller', 'one_piece', 'singles', 'near_mint', 'japanese', 'Monkey.D.Luffy Leader (Parallel)', 'Romance Dawn', 'OP01-003', 'Leader', 2950, 'Manila', 'approved', 1, 96, '{"picked_card": "OP01-003_L", "market_reference_variant_key": "P-L|1", "foil_type": "parallel", "bumped": 0.1}'),
  (4, 'seller', 'one_piece', 'sealed', 'sealed', 'english', 'Awakening of the New Era Booster Box', 'Awakening of the New Era', null, null, 14800, 'Manila', 'approved', 3, 240, '{"sealed_product_type": "booster_box", "seal_condition": "factory_sealed", "quantity": 4, "previous_price": 15900}'),
  (5, 'seller', 'pokemon', 'singles', 'lightly_played', 'english', 'Charizard ex (Special Illustration)', 'Obsidian Flames', '223/197', 'Special Illustration Rare', 3200, 'Manila', 'approved', 8, 77, '{"picked_card": "sv3-223", "foil_type": "textured", "description": "Light whitening on the back, see the second photo."}'),
  (6, 'seller', 'pokemon', 'singles', 'near_mint', 'english', 'Gengar VMAX (Alternate Art)', 'Fusion Strike', '271/264', 'Secret Rare', 16900, 'Manila', 'reserved', 11, 151, '{"picked_card": "swsh8-271", "foil_type": "alternate_art", "reserved_for_username": "migueltan", "reserved_note": "Awaiting GCash payment"}'),
  (7, 'seller', 'one_piece', 'singles', 'near_mint', 'english', 'Shanks (Manga Art)', 'Romance Dawn', 'OP01-120', 'Manga Rare', 92000, 'Manila', 'approved', 13, 655, '{"picked_card": "OP01-120__mangaAltArt", "foil_type": "alternate_art", "is_trending": true}'),
  (8, 'seller', 'pokemon', 'singles', 'near_mint', 'japanese', 'Mew ex (Gold)', 'Pokémon Card 151', '208/165', 'Ultra Rare', 2100, 'Manila', 'pending', 0.1, 0, '{"picked_card": "jp-SV2a-208", "foil_type": "gold"}'),
  (9, 'seller', 'others', 'accessories', 'brand_new', null, 'Magnetic Card Holders, pack of 5', null, null, null, 650, 'Manila', 'approved', 20, 34, '{"quantity": 12}'),
  (10, 'seller', 'pokemon', 'singles', 'near_mint', 'english', 'Rayquaza VMAX (Alternate Art)', 'Evolving Skies', '218/203', 'Secret Rare', 31500, 'Manila', 'needs_review', 30, 203, '{"picked_card": "swsh7-218", "market_reference_variant_key": "holofoil", "foil_type": "alternate_art"}'),
  (11, 'seller', 'riftbound', 'singles', 'near_mint', 'english', 'Jinx, Loose Cannon (Overnumbered)', 'Origins', '301/298', 'Legendary', 5400, 'Manila', 'approved', 4, 119, '{"picked_card": "OGN-301", "foil_type": "full_art"}'),
  (12, 'seller', 'pokemon', 'sealed', 'sealed', 'english', 'Evolving Skies Elite Trainer Box', 'Evolving Skies', null, null, 12500, 'Manila', 'rejected', 6, 0, '{"sealed_product_type": "etb", "seal_condition": "shrink_intact", "rejection_reason": "The photos do not show the seal. Please add one of each side."}'),
  (13, 'ana.reyes', 'pokemon', 'slabs', 'near_mint', 'english', 'Charizard, first partner of many', null, null, null, 68000, 'Manila', 'approved', 2, 330, '{"picked_card": "base1-4", "market_reference_variant_key": "unlimitedHolofoil", "grading_company": "BGS", "grade": "9.5", "cert_number": "0014882716", "label_type": "Standard", "slab_condition": "mint_case", "is_featured": true}'),
  (14, 'ana.reyes', 'pokemon', 'sealed', 'sealed', 'japanese', 'Pokémon Card 151 Booster Box', 'Pokémon Card 151', null, null, 9800, 'Manila', 'approved', 1, 287, '{"sealed_product_type": "booster_box", "seal_condition": "shrink_intact", "quantity": 3, "bumped": 0.5}'),
  (15, 'ana.reyes', 'one_piece', 'slabs', 'near_mint', 'japanese', 'Roronoa Zoro Leader (Parallel), graded', null, null, null, 8900, 'Manila', 'approved', 7, 92, '{"picked_card": "OP01-001_L", "market_reference_variant_key": "P-L|1", "grading_company": "PSA", "grade": "9", "cert_number": "81120947", "label_type": "Standard", "slab_condition": "minor_scratches"}'),
  (16, 'ana.reyes', 'gundam', 'sealed', 'sealed', 'english', 'Newtype Rising Booster Box', 'Newtype Rising', null, null, 6200, 'Manila', 'approved', 3, 74, '{"sealed_product_type": "booster_box", "seal_condition": "factory_sealed", "quantity": 2}'),
  (17, 'ana.reyes', 'lorcana', 'sealed', 'sealed', 'english', 'The First Chapter Booster Box', 'The First Chapter', null, null, 11900, 'Manila', 'approved', 15, 41, '{"sealed_product_type": "booster_box", "seal_condition": "shrink_intact"}'),
  (18, 'ana.reyes', 'lorcana', 'singles', 'near_mint', 'english', 'Elsa, Spirit of Winter (Enchanted)', 'The First Chapter', '207/204', 'Other', 24500, 'Manila', 'approved', 9, 133, '{"picked_card": "TFC-207", "foil_type": "full_art"}'),
  (19, 'ana.reyes', 'mtg', 'singles', 'moderately_played', 'english', 'Rhystic Study', 'Prophecy', '45', 'Common', 2300, 'Manila', 'approved', 6, 58, '{"foil_type": "non_foil"}'),
  (20, 'ana.reyes', 'pokemon', 'slabs', 'near_mint', 'japanese', 'Eevee Heroes Umbreon, graded', null, null, null, 57500, 'Manila', 'pending', 0.2, 0, '{"picked_card": "jp-S6a-095", "grading_company": "CGC", "grade": "10", "cert_number": "4190337021", "label_type": "Standard", "slab_condition": "mint_case"}'),
  (21, 'ana.reyes', 'weiss_schwarz', 'singles', 'near_mint', 'japanese', 'Signed Frieren (SP)', 'Frieren: Beyond Journey''s End', 'SFN/S108-067SP', 'Other', 18200, 'Manila', 'approved', 12, 87, '{"foil_type": "promo_finish"}'),
  (22, 'davaodecks', 'one_piece', 'singles', 'near_mint', 'english', 'Nami', 'Romance Dawn', 'OP01-016', 'Rare', 480, 'Davao', 'approved', 1, 45, '{"picked_card": "OP01-016", "market_reference_variant_key": "R|1", "quantity": 6}'),
  (23, 'davaodecks', 'one_piece', 'singles', 'near_mint', 'english', 'Boa Hancock (Super Rare)', 'Romance Dawn', 'OP01-078', 'Super Rare', 350, 'Davao', 'approved', 2, 22, '{"picked_card": "OP01-078", "market_reference_variant_key": "SR|1", "quantity": 3}'),
  (24, 'davaodecks', 'one_piece', 'sealed', 'sealed', 'english', 'Straw Hat Crew Starter Deck', 'Straw Hat Crew', null, null, 890, 'Davao', 'approved', 4, 63, '{"sealed_product_type": "deck", "seal_condition": "factory_sealed", "quantity": 10}'),
  (25, 'davaodecks', 'riftbound', 'singles', 'near_mint', 'english', 'Ahri, Alluring', 'Origins', '066/298', 'Epic', 720, 'Davao', 'approved', 3, 36, '{"picked_card": "OGN-066", "foil_type": "foil", "quantity": 2}'),
  (26, 'davaodecks', 'riftbound', 'sealed', 'sealed', 'english', 'Origins Booster Box', 'Origins', null, null, 10400, 'Davao', 'approved', 5, 171, '{"sealed_product_type": "booster_box", "seal_condition": "factory_sealed", "previous_price": 11500}'),
  (27, 'davaodecks', 'gundam', 'singles', 'near_mint', 'english', 'Gundam Aerial (Parallel)', 'Newtype Rising', 'GD01-070', 'Other', 1650, 'Davao', 'approved', 2, 51, '{"picked_card": "GD01-070", "market_reference_variant_key": "U|1", "foil_type": "parallel"}'),
  (28, 'davaodecks', 'gundam', 'singles', 'near_mint', 'japanese', 'Char''s Zaku II', 'Newtype Rising', 'GD01-023', 'Rare', 260, 'Davao', 'approved', 10, 14, '{"picked_card": "GD01-023", "market_reference_variant_key": "LR|1", "quantity": 4}'),
  (29, 'davaodecks', 'mtg', 'singles', 'lightly_played', 'english', 'Sol Ring', 'Commander Legends', '472', 'Uncommon', 120, 'Davao', 'approved', 18, 29, '{"foil_type": "non_foil", "quantity": 8}'),
  (30, 'davaodecks', 'union_arena', 'singles', 'near_mint', 'english', 'Killua Zoldyck (3 Star)', 'Hunter x Hunter', 'HTR-1-040', 'Other', 4100, 'Davao', 'approved', 8, 39, '{"foil_type": "parallel"}'),
  (31, 'davaodecks', 'others', 'accessories', 'brand_new', null, 'Leather Deck Box for 100 cards', null, null, null, 1250, 'Davao', 'approved', 14, 27, '{"quantity": 5}'),
  (32, 'davaodecks', 'pokemon', 'singles', 'heavily_played', 'english', 'Base Set Ninetales (Holo)', 'Base Set', '12/102', 'Holo Rare', 900, 'Davao', 'approved', 22, 68, '{"picked_card": "base1-12", "market_reference_variant_key": "unlimitedHolofoil", "foil_type": "holo", "description": "Played with in 1999 and it shows. An honest binder copy."}'),
  (33, 'jp.santos', 'pokemon', 'singles', 'near_mint', 'english', 'Iono (Full Art)', 'Paldea Evolved', '254/193', 'Ultra Rare', 1500, 'Iloilo', 'approved', 1, 31, '{"picked_card": "sv2-254", "foil_type": "full_art"}'),
  (34, 'jp.santos', 'pokemon', 'singles', 'near_mint', 'korean', 'Mewtwo VSTAR', 'Pokémon GO', '031/078', 'Ultra Rare', 180, 'Iloilo', 'approved', 3, 12, '{"picked_card": "pgo-31", "foil_type": "textured"}'),
  (35, 'jp.santos', 'pokemon', 'singles', 'damaged', 'english', 'Base Set Charizard (Holo), creased', 'Base Set', '4/102', 'Holo Rare', 7800, 'Iloilo', 'pending', 0.3, 0, '{"picked_card": "base1-4", "market_reference_variant_key": "unlimitedHolofoil", "foil_type": "holo", "description": "Crease through the art, price says so."}'),
  (36, 'jp.santos', 'one_piece', 'singles', 'near_mint', 'japanese', 'Trafalgar Law Leader', 'Romance Dawn', 'OP01-002', 'Leader', 90, 'Iloilo', 'approved', 2, 18, '{"picked_card": "OP01-002", "market_reference_variant_key": "L|1", "quantity": 2}'),
  (37, 'jp.santos', 'others', 'singles', 'lightly_played', 'english', 'Blue-Eyes White Dragon', 'Legend of Blue Eyes', 'LOB-001', 'Ultra Rare', 5200, 'Iloilo', 'approved', 16, 84, '{"foil_type": "foil"}'),
  (38, 'jp.santos', 'pokemon', 'sealed', 'sealed', 'english', 'Paldean Fates Tin', 'Paldean Fates', null, null, 1450, 'Iloilo', 'approved', 5, 25, '{"sealed_product_type": "tin", "seal_condition": "shrink_intact"}'),
  (44, 'jp.santos', 'one_piece', 'singles', 'near_mint', 'japanese', 'Marshall.D.Teach (Manga Art)', 'Emperors in the New World', 'OP09-093', 'Manga Rare', 38500, 'Iloilo', 'approved', 4, 208, '{"picked_card": "OP09-093_SR_3", "market_reference_variant_key": "P-SR|3", "foil_type": "alternate_art"}'),
  (39, 'seller', 'pokemon', 'singles', 'near_mint', 'english', 'Umbreon VMAX (Alternate Art)', 'Evolving Skies', '215/203', 'Secret Rare', 47000, 'Manila', 'sold', 40, 502, '{"picked_card": "swsh7-215", "market_reference_variant_key": "holofoil", "foil_type": "alternate_art", "sold": 9}'),
  (40, 'seller', 'one_piece', 'sealed', 'sealed', 'english', 'Romance Dawn Booster Box', 'Romance Dawn', null, null, 28500, 'Manila', 'sold', 25, 266, '{"sealed_product_type": "booster_box", "seal_condition": "factory_sealed", "sold": 3}'),
  (41, 'ana.reyes', 'pokemon', 'singles', 'near_mint', 'english', 'Giratina V (Alternate Art)', 'Lost Origin', '186/196', 'Ultra Rare', 27800, 'Manila', 'sold', 21, 318, '{"picked_card": "swsh11-186", "foil_type": "alternate_art", "sold": 1}'),
  (42, 'davaodecks', 'riftbound', 'singles', 'near_mint', 'english', 'Yasuo, Unforgiven', 'Origins', '259/298', 'Epic', 1100, 'Davao', 'sold', 12, 73, '{"picked_card": "OGN-259", "foil_type": "foil", "sold": 4}'),
  (43, 'jp.santos', 'one_piece', 'singles', 'near_mint', 'japanese', 'Shanks (Super Rare)', 'Romance Dawn', 'OP01-120', 'Secret Rare', 650, 'Iloilo', 'sold', 9, 20, '{"picked_card": "OP01-120", "market_reference_variant_key": "SEC|1", "sold": 0.4, "show_sold_price": false}')
)
insert into public.listings (
  id, seller_id, game, category, condition, language, title, description, set_name, card_number, rarity, foil_type,
  picked_card, market_reference_variant_key, grading_company, grade, cert_number, label_type, slab_condition, sealed_product_type, seal_condition,
  price, previous_price, price_dropped_at, show_sold_price, quantity_total, quantity_available, location,
  gcash_accepted, maya_accepted, ships_lbc, ships_jnt, meetup_available, meetup_locations, status, approved_at,
  rejection_reason, reserved_until, reserved_for_username, reserved_note, created_at, bumped_at, view_count,
  is_featured, is_trending
)
select
  md5('demo listing ' || n)::uuid, u.id, i.game, i.category, i.condition, i.language, i.title,
  coalesce(e.description, 'Kept sleeved and away from the sun. Ask for more photos, I answer the same day.'),
  i.set_name, i.card_number, i.rarity, e.foil_type, e.picked_card,
  e.market_reference_variant_key, e.grading_company, e.grade, e.cert_number, e.label_type,
  e.slab_condition, e.sealed_product_type, e.seal_condition, i.price, e.previous_price,
  case when e.previous_price is not null then now() - interval '20 hours' end, coalesce(e.show_sold_price, true),
  coalesce((more::jsonb ->> 'quantity')::integer, 1), coalesce((more::jsonb ->> 'quantity')::integer, 1), place,
  true, n % 2 = 0, true, n % 3 <> 0, n % 4 <> 0, case when n % 4 <> 0 then array[place] else '{}' end,
  -- The sales below set the status to "sold".
  case i.status when 'sold' then 'approved' else i.status end,
  case when i.status not in ('pending', 'rejected') then now() - age * interval '1 day' end, e.rejection_reason,
  case when i.status = 'reserved' then now() + interval '2 days' end, e.reserved_for_username, e.reserved_note,
  now() - age * interval '1 day', now() - (more::jsonb ->> 'bumped')::numeric * interval '1 day', views,
  coalesce(e.is_featured, false), coalesce(e.is_trending, false)
from items i
join auth.users u on lower(u.email) = i.seller || '@holvane.test'
cross join jsonb_populate_record(null::public.listings, more::jsonb) e
on conflict (id) do nothing;

-- The more views a listing has, the more members have saved it.
insert into public.wishlists (user_id, listing_id, created_at)
select p.id, l.id, l.created_at + interval '3 hours'
from public.listings l
join public.profiles p on p.id <> l.seller_id and abs(hashtext(p.username || l.title)) % 700 < l.view_count
where l.status in ('approved', 'reserved')
on conflict do nothing;

-- Sales and reviews -------------------------------------------------------------------------------------------------

-- The buyer has confirmed all of these sales except the newest, which waits for an answer.
with sold (n, price, days, type) as (values
  (39, 46500, 9, 'meetup'), (40, 28000, 3, 'shipped'), (41, 27500, 1, 'meetup'), (42, 1100, 4, 'shipped'),
  (43, 600, 0.4, 'shipped')
)
insert into public.verified_sales (
  id, listing_id, seller_id, buyer_id, title, game, category, set_name, card_number, language, condition, final_price,
  show_sold_price, transaction_type, buyer_confirmed, verified_at, created_at
)
select
  md5('demo sale ' || n)::uuid, l.id, l.seller_id, u.id, l.title, l.game, l.category, l.set_name, l.card_number,
  l.language, l.condition, sold.price, l.show_sold_price, type, n <> 43, case when n <> 43 then now() - days * interval '1 day' end,
  now() - (days + 0.2) * interval '1 day'
from sold
join public.listings l on l.id = md5('demo listing ' || n)::uuid
join auth.users u on u.email = 'buyer@holvane.test'
on conflict (id) do nothing;

-- Older sales of two well-known items, for the price charts. Their listings are long gone.
insert into public.verified_sales (
  id, seller_id, buyer_id, title, game, category, set_name, card_number, card_id, print, language, condition, final_price,
  transaction_type, buyer_confirmed, verified_at, created_at
)
select
  md5('demo old sale ' || l.title || week)::uuid, l.seller_id, u.id, l.title, l.game, l.category, l.set_name,
  l.card_number, l.card_id, l.print, l.language, l.condition, round((l.price * (1 - week * 0.018 + 0.05 * sin(week * 1.7)))::numeric, -1),
  case when week % 2 = 0 then 'meetup' else 'shipped' end, true, now() - (week * 7 + 2) * interval '1 day',
  now() - (week * 7 + 3) * interval '1 day'
from public.listings l
cross join generate_series(1, 10) week
join auth.users u on u.email = case when week % 2 = 0 then 'ana.reyes@holvane.test' else 'davaodecks@holvane.test' end
where l.id in (md5('demo listing 1')::uuid, md5('demo listing 4')::uuid)
on conflict (id) do nothing;

insert into public.transaction_reviews (
  sale_id, reviewer_id, reviewee_id, reviewer_role, stars, comment, tags, created_at
)
select s.id, s.buyer_id, s.seller_id, 'buyer', stars, comment, tags, s.verified_at + interval '5 hours'
from (values
  (39, 5, 'Card was exactly as described, and he let me check it under a light first.', array['Item as described', 'Smooth transaction']),
  (40, 5, 'Box came double-boxed, seal perfect.', array['Secure packaging', 'Fast response']),
  (42, 4, 'Good card, the courier took a week.', array['Item as described'])
) as r (n, stars, comment, tags)
join public.verified_sales s on s.id = md5('demo sale ' || n)::uuid
on conflict do nothing;

-- Marks the notifications of these rows as read, except those for staff and the open request to confirm a sale.
update public.notifications set read_at = now() where read_at is null and type not like 'admin%' and type <> 'sale_confirm_request';
