-- One One Piece card and one Pokémon card with a whole market around them, for their hubs. Titles, sets and numbers
-- are written as the sell wizard and the auction form write them.

create temporary table demo_hub_cards as
select * from (values
  ('zoro', 'one_piece', 'japanese', 'Roronoa Zoro OP01-025 SR', 'OP-01', 'OP01-025', 'SR', 'OP01-025', 'SR|1', 420, 0.04),
  ('blastoise', 'pokemon', 'english', 'Blastoise base1-2 2/102 Rare Holo', 'Base', '2/102', 'Rare Holo', 'base1-2',
    'unlimitedHolofoil', 6800, -0.025)
) as cards (card, game, language, title, set_name, card_number, rarity, picked_card, variant, price, drift);

insert into public.listings (
  id, seller_id, game, category, condition, language, title, set_name, card_number, rarity, picked_card,
  market_reference_variant_key, price, quantity_total, quantity_available, location, gcash_accepted, ships_lbc, status,
  approved_at, created_at, view_count
)
select md5('demo hub listing ' || card || seller)::uuid, u.id, game, 'singles', condition, language, title, set_name,
  card_number, rarity, picked_card, variant, round(price * share, -1), copies, copies, place, true, true, 'approved',
  now() - days * interval '1 day', now() - days * interval '1 day', views
from demo_hub_cards
cross join (values
  ('ana.reyes', 'near_mint', 1.12, 1, 'Manila', 9, 64),
  ('davaodecks', 'near_mint', 1.05, 3, 'Davao', 12, 41),
  ('jp.santos', 'lightly_played', 0.9, 1, 'Iloilo', 16, 23)
) as offers (seller, condition, share, copies, place, days, views)
join auth.users u on u.email = seller || '@holvane.test'
on conflict (id) do nothing;

insert into public.auctions (
  id, seller_id, title, game, category, condition, language, location, starting_bid, no_reserve, created_at, ends_at
)
select md5('demo hub auction ' || card)::uuid, u.id, title, game, 'singles', 'near_mint', language, 'Makati',
  round(price * 0.6, -1), true, now() - interval '20 hours', now() + interval '148 hours'
from demo_hub_cards
join auth.users u on u.email = 'ana.reyes@holvane.test'
on conflict (id) do nothing;

insert into public.lf_posts (id, user_id, title, game, category, language, location, budget_max, created_at, updated_at)
select md5('demo hub lf ' || card)::uuid, u.id, title, game, 'single', language, 'Iloilo', round(price * 0.9, -1),
  now() - interval '5 days', now() - interval '5 days'
from demo_hub_cards
join auth.users u on u.email = 'jp.santos@holvane.test'
on conflict (id) do nothing;

-- Eight sales of each card in two weeks: the price of one rises, that of the other falls.
insert into public.verified_sales (
  id, seller_id, buyer_id, title, game, category, set_name, card_number, language, condition, final_price,
  transaction_type, buyer_confirmed, verified_at, created_at
)
select md5('demo hub sale ' || card || n)::uuid, seller.id, buyer.id, title, game, 'singles', set_name, card_number,
  language, 'near_mint', round(price * (1 - drift * n), -1), case n % 3 when 0 then 'meetup' else 'shipped' end, true,
  now() - (n * 38 + 14) * interval '1 hour', now() - (n * 38 + 40) * interval '1 hour'
from demo_hub_cards
cross join generate_series(0, 7) n
join auth.users seller on seller.email = 'davaodecks@holvane.test'
join auth.users buyer on buyer.email = case n % 2 when 0 then 'ana.reyes' else 'jp.santos' end || '@holvane.test'
on conflict (id) do nothing;

drop table demo_hub_cards;

update public.pokemon_cards
set types = '["Water"]', artist = 'Demo Studio', evolves_from = 'Wartortle',
  abilities = '[{"type": "Pokémon Power", "name": "Rain Dance", "text": "Attach further Water Energy during your turn."}]',
  attacks = '[{"name": "Hydro Pump", "cost": ["Water", "Water", "Water"], "damage": "40+",
    "text": "Does more damage for spare Water Energy."}]',
  weaknesses = '[{"type": "Lightning", "value": "×2"}]', retreat_cost = '["Colorless", "Colorless", "Colorless"]'
where card_id = 'base1-2' and attacks = '[]';
