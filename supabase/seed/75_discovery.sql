-- Activity for the home page and the market pages. Times are relative to the first start. The script is idempotent.

create temporary view demo_members as select split_part(email, '@', 1) as name, id from auth.users
  where email like '%@holvane.test';

-- A card whose price has risen for weeks, and was sold today.
insert into public.verified_sales (
  id, seller_id, buyer_id, title, game, category, set_name, card_number, language, condition, final_price,
  transaction_type, buyer_confirmed, verified_at, created_at
)
select md5('demo rising sale ' || days)::uuid, seller.id, buyer.id, 'Nami', 'one_piece', 'singles',
  'Romance Dawn', 'OP01-016', 'english', 'near_mint', price, type, true, now() - days * interval '1 day',
  now() - (days + 0.2) * interval '1 day'
from (values
  (0.1, 520, 'shipped'), (2, 480, 'meetup'), (5, 450, 'shipped'), (11, 380, 'shipped'), (17, 340, 'meetup'),
  (24, 350, 'shipped'), (38, 300, 'other')
) as sold (days, price, type)
join demo_members seller on seller.name = 'davaodecks'
join demo_members buyer on buyer.name = 'trish.uy'
on conflict (id) do nothing;

insert into public.auctions (id, seller_id, title, game, category, condition, language, location, set_name, card_number,
  starting_bid, no_reserve, created_at, ends_at)
select md5('demo auction that ends soon')::uuid, id, 'Pikachu with Grey Felt Hat', 'pokemon', 'singles', 'near_mint',
  'english', 'Makati', 'Scarlet & Violet Promos', '085', 14000, true, now() - interval '20 hours',
  now() + interval '55 minutes'
from demo_members where name = 'ana.reyes'
on conflict (id) do nothing;

-- Two listings of today.
update public.listings set created_at = now() - interval '13 hours'
where id in (md5('demo listing 3')::uuid, md5('demo listing 14')::uuid) and created_at = approved_at;

-- The most watched card.
insert into public.card_watches (user_id, card_key, set_code, card_number, name)
select id, 'romance dawn-op01-016', 'Romance Dawn', 'OP01-016', 'Nami'
from demo_members where name in ('bidder', 'trish.uy', 'carlo.dizon')
on conflict do nothing;

-- The demo buyer has price alerts, and has viewed enough listings for personal recommendations.
with watch as (
  insert into public.card_watches (user_id, card_key, card_number, name, rarity_section, variant_index)
  select id, 'op01-003-p-l-1', 'OP01-003', 'Monkey.D.Luffy', 'P-L', 1 from demo_members where name = 'buyer'
  on conflict do nothing
  returning *
)
insert into public.card_price_alerts (user_id, watch_id, card_code, rarity_section, alert_type, threshold_amount)
select user_id, id, card_number, rarity_section, type, amount
from watch, (values ('new_ath', null), ('below_target', 2000)) as rules (type, amount);

insert into public.user_interest_signals (id, user_id, signal_type, target_id, game, category, set_name)
select md5('demo signal ' || n)::uuid, m.id, 'view_listing', l.id, l.game, l.category, l.set_name
from unnest(array[3, 7, 22, 44, 1, 5]) as n
join public.listings l on l.id = md5('demo listing ' || n)::uuid
join demo_members m on m.name = 'buyer'
on conflict (id) do nothing;

drop view demo_members;
