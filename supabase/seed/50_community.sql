-- Demo auctions, LF posts, breaks and events. Times are relative to the first start. The script is idempotent.

insert into auth.users (email, email_confirmed_at, raw_user_meta_data)
select email, now(), jsonb_build_object('display_name', name)
from (values ('ripcity@holvane.test', 'Rip City Cebu'), ('packrush@holvane.test', 'Pack Rush')) as breakers (email, name)
where not exists (select 1 from auth.users u where lower(u.email) = breakers.email);

create temporary view demo_members as select split_part(email, '@', 1) as name, id from auth.users
  where email like '%@holvane.test';

-- Auctions ----------------------------------------------------------------------------------------------------------

-- All auctions start open, so that their bids pass the real checks. Those with negative hours then move to the past.
do $$
declare
  item record;
  auction uuid;
begin
  for item in select * from (values
    (1, 'seller', 'PSA 10 Charizard ex 199/165 Special Illustration Rare', 'pokemon', 'slabs', 'english', 'Pokémon Card 151', '199/165', 30000, 42000, 65000, 5, '{30000,32500,36000,38500,41000,43500}'::numeric[], E'Flawless case, cert checks out.\nShips insured by LBC, or meet at SM North EDSA.'),
    (2, 'ana.reyes', 'Manga Portgas.D.Ace OP02-013 Japanese', 'one_piece', 'singles', 'japanese', 'Paramount War', 'OP02-013', 25000, 48000, null, 27, '{25000,27000,31000}', 'Pack fresh, straight into a sleeve and a magnetic case.'),
    (3, 'davaodecks', 'Romance Dawn Booster Box, first print', 'one_piece', 'sealed', 'english', 'Romance Dawn', null, 1, null, null, 70, '{500,12000,18500,21000,24000}', 'Starts at one peso. Whatever it ends at, it ships.'),
    (4, 'seller', 'Elsa, Spirit of Winter Enchanted', 'lorcana', 'singles', 'english', 'The First Chapter', '207/204', 15000, null, 26000, 120, '{}', null),
    (5, 'ana.reyes', 'Evolving Skies Booster Box', 'pokemon', 'sealed', 'english', 'Evolving Skies', null, 60000, 85000, 110000, 160, '{60000}', 'From a sealed case, no tears in the wrap.'),
    (6, 'davaodecks', 'Wing Gundam Zero LR++ parallel', 'gundam', 'singles', 'japanese', 'Newtype Rising', 'GD01-024', 8000, null, 19500, 167, '{8000,8600}', null),
    (7, 'seller', 'Lugia V Alternate Art', 'pokemon', 'singles', 'english', 'Silver Tempest', '186/195', 7000, null, null, -3, '{7000,8200,9400}', 'Won, and waiting for the seller to send the sale.'),
    (8, 'ana.reyes', 'BGS 9.5 Nami OP01-016 Parallel', 'one_piece', 'slabs', 'japanese', 'Romance Dawn', 'OP01-016', 9000, null, 16000, -8, '{9000,16000}', null),
    (9, 'davaodecks', 'Jinx, Loose Cannon Signature', 'riftbound', 'singles', 'english', 'Origins', '301/298', 10000, 12000, null, -50, '{10000,11500,13250}', null),
    (10, 'davaodecks', 'Straw Hat Crew playmat', 'one_piece', 'accessories', 'english', null, null, 600, null, null, -70, '{600}', null),
    (11, 'seller', 'Giratina V Alternate Art', 'pokemon', 'singles', 'english', 'Lost Origin', '186/196', 12000, 22000, null, -26, '{12000,14500}', null),
    (12, 'seller', 'The One Ring, extended art', 'mtg', 'singles', 'english', null, null, 9000, null, null, -30, '{}', null)
  ) as items (n, seller, title, game, category, language, set_name, card_number, starting_bid, reserve, buy_now, hours,
    bids, description)
  loop
    insert into public.auctions (id, seller_id, title, description, game, category, condition, language, location,
      set_name, card_number, starting_bid, reserve_price, buy_now_price, no_reserve, created_at, ends_at)
    select md5('demo auction ' || item.n)::uuid, m.id, item.title, item.description, item.game, item.category,
      case item.category when 'sealed' then 'sealed' else 'near_mint' end, item.language, p.location, item.set_name,
      item.card_number, item.starting_bid, item.reserve, item.buy_now, item.reserve is null,
      now() - (168 - item.hours) * interval '1 hour', now() + abs(item.hours) * interval '1 hour'
    from demo_members m join public.profiles p using (id) where m.name = item.seller
    on conflict (id) do nothing
    returning id into auction;
    continue when auction is null;

    -- The demo bidder leads every auction that has bids, except the second, where they were outbid.
    insert into public.bids (auction_id, bidder_id, amount, is_buy_now, created_at)
    select auction, m.id, amount, amount is not distinct from item.buy_now,
      now() + least(item.hours, 0) * interval '1 hour' - (cardinality(item.bids) - place + 1) * interval '9 minutes'
    from unnest(item.bids) with ordinality as bids (amount, place)
    join demo_members m on m.name = case
      when ((cardinality(item.bids) - place) % 2 = 0) <> (item.n = 2) then 'bidder'
      when item.seller = 'ana.reyes' then 'davaodecks' else 'ana.reyes' end
    order by place;
    -- Books the bids now, not at the commit as usual: by then the auction has ended.
    set constraints book_bid immediate;
    update public.auctions set ends_at = now() + item.hours * interval '1 hour' where id = auction;
  end loop;
  perform public.settle_ended_auctions();
end $$;

insert into public.auction_watches (auction_id, user_id)
select md5('demo auction ' || n)::uuid, m.id
from (values (1, 'buyer'), (1, 'bidder'), (1, 'jp.santos'), (2, 'bidder'), (3, 'buyer'), (3, 'jp.santos'), (3, 'seller'),
  (3, 'ripcity'), (5, 'packrush'), (7, 'buyer')) as watches (n, name)
join demo_members m using (name)
on conflict do nothing;

insert into public.verified_sales (source, auction_id, seller_id, buyer_id, title, game, category, set_name, card_number,
  language, condition, final_price, transaction_type, buyer_confirmed, buyer_rejected, verified_at, created_at)
select 'auction', a.id, a.seller_id, a.winner_id, a.title, a.game, a.category, a.set_name, a.card_number, a.language,
  a.condition, a.sold_price, 'shipped', answer = 'confirmed', answer = 'rejected',
  case answer when 'confirmed' then a.ends_at + interval '1 day' end, a.ends_at + interval '1 hour'
from (values (8, 'pending'), (9, 'confirmed'), (10, 'rejected')) as sales (n, answer)
join public.auctions a on a.id = md5('demo auction ' || n)::uuid
where not exists (select 1 from public.verified_sales s where s.auction_id = a.id);

-- Looking for -------------------------------------------------------------------------------------------------------

insert into public.lf_posts (id, user_id, title, description, game, category, language, location, budget_min, budget_max,
  preferred_condition, preferred_grading_company, preferred_grade, meetup_available, urgent, cash_ready, bounty_active,
  status, view_count, created_at, updated_at)
select md5('demo lf ' || n)::uuid, m.id, title, description, game, category, language, place, least_price, most_price,
  case category when 'single' then 'near_mint' end, case category when 'slab' then 'PSA' end,
  case category when 'slab' then '10' end, 'meetup' = any (flags), 'urgent' = any (flags), 'cash' = any (flags),
  'bounty' = any (flags), status, views, now() - hours * interval '1 hour', now() - hours * interval '30 minutes'
from (values
  (1, 'buyer', 'Shanks manga art OP01-120', 'one_piece', 'single', 'english', 'Cebu', 80000, 90000, '{urgent,cash,meetup}'::text[], 'open', 48, 3, 'The last one that my Romance Dawn binder lacks. Can meet at Ayala any evening.'),
  (2, 'bidder', 'Umbreon VMAX alternate art, raw', 'pokemon', 'single', 'english', 'Manila', null, 46000, '{cash,meetup}', 'open', 31, 9, 'Clean back, please. Off-centre is fine.'),
  (3, 'jp.santos', 'Pikachu promo in a PSA 10', 'pokemon', 'slab', 'japanese', 'Iloilo', 15000, 20000, '{bounty}', 'open', 12, 30, '₱500 for whoever points me to the one that I buy.'),
  (4, 'ana.reyes', 'Newtype Rising booster case', 'gundam', 'sealed', 'english', 'Manila', 60000, null, '{urgent}', 'open', 7, 52, null),
  (5, 'davaodecks', 'Riftbound Origins release playmat', 'riftbound', 'accessory', 'english', 'Davao', null, null, '{}', 'open', 0, 100, null),
  (6, 'buyer', 'Nami OP01-016 playset', 'one_piece', 'single', 'english', 'Cebu', 1500, 2000, '{cash}', 'found', 22, 60, null),
  (7, 'bidder', 'Pokémon Card 151 booster box', 'pokemon', 'sealed', 'japanese', 'Manila', null, 10000, '{}', 'found', 40, 140, null),
  (8, 'buyer', 'Ahri, Alluring in foil', 'riftbound', 'single', 'english', 'Cebu', null, 600, '{}', 'closed', 5, 300, null)
) as posts (n, name, title, game, category, language, place, least_price, most_price, flags, status, views, hours,
  description)
join demo_members m using (name)
on conflict (id) do nothing;

insert into public.lf_saves (lf_post_id, user_id)
select md5('demo lf ' || n)::uuid, m.id
from (values (1, 'seller'), (1, 'ana.reyes'), (2, 'seller'), (3, 'buyer')) as saves (n, name)
join demo_members m using (name)
on conflict do nothing;

-- Breaks ------------------------------------------------------------------------------------------------------------

insert into public.breaker_applications (user_id, breaker_name, platform, profile_url, games, follower_count, bio, status,
  review_notes, reviewed_by, reviewed_at, created_at)
select m.id, p.display_name, platform, 'https://streams.example/' || p.username, games, followers, a.bio, status, notes,
  case when status <> 'pending' then (select id from demo_members where name = 'admin') end,
  case when status <> 'pending' then now() - (days - 1) * interval '1 day' end, now() - days * interval '1 day'
from (values
  ('seller', 'facebook', '{pokemon,one_piece}'::text[], 8400, 'approved', 90, 'Box breaks every Friday and Saturday night. Every hit is sleeved on camera.', null),
  ('ripcity', 'tiktok', '{one_piece,gundam}', 2100, 'approved', 30, 'Case breaks by colour, live from Cebu. Free shipping within the Visayas.', null),
  ('jp.santos', 'youtube', '{pokemon}', 350, 'pending', 1, 'Weekly pack openings of Japanese sets, with giveaways for kids.', null),
  ('davaodecks', 'twitch', '{mtg,lorcana}', null, 'rejected', 12, 'We would like to stream the box openings of our shop.', 'Please add a link to a stream that you have run.'),
  ('packrush', 'facebook', '{pokemon}', 5200, 'suspended', 60, 'Daily rip and ship, fast and loud, since 2023.', 'Packs left the frame during two streams.')
) as a (name, platform, games, followers, status, days, bio, notes)
join demo_members m using (name) join public.profiles p using (id)
on conflict (user_id) do nothing;
update public.breaker_access set verified = true where user_id = (select id from demo_members where name = 'seller');

insert into public.breaker_follows (breaker_id, user_id)
select breaker.id, follower.id from demo_members breaker, demo_members follower
where breaker.name = 'seller' and follower.name in ('bidder', 'jp.santos', 'ripcity')
on conflict do nothing;

insert into public.breaks (id, breaker_id, title, platform, stream_url, game, status, starts_at, ends_at)
select md5('demo break ' || n)::uuid, m.id, title, platform, 'https://streams.example/live/' || n, game,
  case when minutes > 0 then 'live' else 'ended' end, now() + (minutes - 360) * interval '1 minute',
  now() + minutes * interval '1 minute'
from (values
  (1, 'seller', 'Prismatic Evolutions case break, random teams', 'facebook', 'pokemon', 350),
  (2, 'ripcity', 'OP-09 box break by colour', 'tiktok', 'one_piece', 25),
  (3, 'seller', '151 Japanese booster box, pack by pack', 'facebook', 'pokemon', -1200),
  (4, 'ripcity', 'Newtype Rising launch night', 'youtube', 'gundam', -2900),
  (5, 'seller', 'Manga hunt: Awakening of the New Era', 'facebook', 'one_piece', -9000),
  (6, 'seller', 'Vintage pack night', 'facebook', 'pokemon', -11000),
  (7, 'seller', 'Evolving Skies rip and ship', 'facebook', 'pokemon', -19000),
  (8, 'seller', 'Two Legends case break', 'facebook', 'one_piece', -21000),
  (9, 'seller', 'Crown Zenith tins, all night', 'facebook', 'pokemon', -29000)
) as streams (n, name, title, platform, game, minutes)
join demo_members m using (name)
on conflict (id) do nothing;

-- Events ------------------------------------------------------------------------------------------------------------

insert into public.events (id, organizer_id, title, event_type, region, city, venue, entry_fee, starts_at)
select md5('demo event ' || n)::uuid, m.id, title, kind, region, city, venue, fee,
  ((now() at time zone 'Asia/Manila')::date + days + starts::time) at time zone 'Asia/Manila'
from (values
  (1, 'ripcity', 'Cebu Trade Night', 'trade_night', 'Cebu', 'Cebu City', 'SM Seaside', 0, 2, '18:00'),
  (2, 'seller', 'One Piece Store Championship', 'tournament', 'NCR', 'Quezon City', 'SM North EDSA', 500, 4, '13:00'),
  (3, 'davaodecks', 'Riftbound Learn to Play', 'store_event', 'Davao', 'Davao City', 'Davao Decks', null, 4, '15:00'),
  (4, 'seller', 'Friday Night Case Break', 'live_break', 'Online', null, null, null, 4, '20:00'),
  (5, 'ana.reyes', 'Manila Slab and Sealed Show', 'card_show', 'NCR', 'Makati', 'Glorietta Activity Center', 150, 12, '10:00'),
  (6, 'admin', 'Iloilo Collectors Meetup', 'community_meetup', 'Iloilo', 'Iloilo City', 'Festive Walk', null, 20, '16:00'),
  (7, 'davaodecks', 'Gundam Pre-release Weekend', 'prerelease', 'CDO', 'Cagayan de Oro', 'Centrio', 1400, 34, '11:00'),
  (8, 'ana.reyes', 'Highland Pokémon League Cup', 'tournament', 'Baguio', 'Baguio City', 'Session Road Games', 400, 60, '09:30')
) as events (n, name, title, kind, region, city, venue, fee, days, starts)
join demo_members m using (name)
on conflict (id) do nothing;

drop view demo_members;

-- Marks the notifications about auctions and breaker applications as read, except those about the second auction and
-- those for staff.
update public.notifications set read_at = now()
where read_at is null and (type like 'breaker%' or type like 'auction%' and link <> '/auctions/' || md5('demo auction 2')::uuid);
