-- The demo buyer's collection, watches and share link. The script is idempotent.

create temporary view demo_buyer as select id from auth.users where email = 'buyer@holvane.test';

-- Prints with a gain, with a loss and without a cost, and a promo that has no price.
insert into public.op_portfolio_holdings (
  id, user_id, card_code, rarity_section, quantity, condition, cost_basis_php, acquired_at, created_at
)
select md5('demo print ' || code || section)::uuid, id, code, section, quantity, condition, cost,
  current_date - days, now() - days * interval '1 day'
from demo_buyer, (values
  ('OP05-119', 'P-SEC', 1, 'NM', 8500, 12), ('OP01-016', 'P-R', 1, 'NM', 3900, 20),
  ('OP01-078', 'P-SR', 1, 'NM', 7200, 26), ('OP01-025', 'SR', 4, 'NM', 280, 33),
  ('OP01-121', 'SEC', 2, 'LP', 700, 41), ('OP01-120', 'P-SEC', 1, 'NM', null, 48),
  ('OP01-003', 'P-L', 1, 'NM', 1800, 55), ('OP01-047', 'SR', 4, 'MP', 100, 63),
  ('OP01-070', 'P-SR', 1, 'NM', null, 70), ('P-001', 'P', 1, 'NM', 450, 84)
) as held (code, section, quantity, condition, cost, days)
on conflict (id) do nothing;

-- The prices are those that a refresh would find. It is no mistake that Blastoise is cheaper in PSA 10 than in PSA 9:
-- the source lists it so.
insert into public.portfolio_holdings (
  id, user_id, game, card_code, card_name, set_code, card_number, rarity, language, variant_key, quantity,
  cost_basis_php, item_type, grading_company, grade, cert_number,
  graded_reference_price_php, graded_reference_price_source, graded_reference_price_captured_at
)
select md5('demo slab ' || scrydex_id)::uuid, buyer.id, 'pokemon', scrydex_id, card.name, card.expansion_id, card.number,
  card.rarity, card.language, price.variant, 1, cost, 'graded', price.company, price.grade, cert,
  price.market_price * fx.rate, 'external', now()
from demo_buyer buyer
cross join (values ('base1-4', '9', 29000, '48213377'), ('base1-2', '10', 9500, '51902846'))
  as held (scrydex_id, grade, cost, cert)
join public.pokemon_scrydex_cards card using (scrydex_id)
join public.pokemon_scrydex_prices price on price.scrydex_card_id = scrydex_id and price.grade = held.grade
  and price.company = 'PSA' and price.variant = 'unlimitedHolofoil'
join public.holvane_fx_rates fx on fx.base_currency = 'USD' and fx.quote_currency = 'PHP'
on conflict (id) do nothing;

insert into public.portfolio_holdings (
  id, user_id, game, card_code, card_name, set_code, card_number, rarity, language, variant_key, quantity,
  cost_basis_php, reference_price_php, reference_price_source, reference_price_captured_at, created_at
)
select md5('demo raw card ' || game)::uuid, buyer.id, game, code, name, set_code, number, rarity, language, variant,
  quantity, cost, price, source, now() - interval '9 days', now() - interval '9 days'
from demo_buyer buyer, (
  select 'pokemon', scrydex_id, name, expansion_id, number, rarity, language, 'unlimited', 3, 300, 360, 'external'
  from public.pokemon_scrydex_cards where scrydex_id = 'base1-58'
  union all
  (select 'one_piece', scrydex_id, name, expansion_id, number, rarity, 'EN', null, 2, null, 250, 'manual'
  from public.op_en_scrydex_cards order by scrydex_id limit 1)
  union all
  (select 'gundam', card_code, 'Freedom Gundam', set_code, card_code, rarity_section, 'japanese',
    rarity_section || '|' || yuyutei_variant_index, 1, round(price_jpy * 0.3), price_jpy * 0.38, 'external'
  from public.gundam_yuyutei_prices where card_code = 'GD01-065' order by price_jpy desc limit 1)
  union all
  select 'riftbound', scrydex_id, name, expansion_id, number, rarity, language, null, 2, null, 370, 'external'
  from public.riftbound_scrydex_cards where scrydex_id = 'OGN-066'
) as held (game, code, name, set_code, number, rarity, language, variant, quantity, cost, price, source)
on conflict (id) do nothing;

insert into public.card_watches (user_id, card_key, card_number, name, rarity_section, variant_index)
select id, lower(code || '-' || section || '-1'), code, name, section, 1
from demo_buyer, (values ('OP01-121', 'P-SEC', 'Yamato'), ('OP01-025', 'P-SR', 'Roronoa Zoro')) as watched (code, section, name)
on conflict do nothing;

-- The first visit builds the snapshot.
insert into public.portfolio_shares (
  user_id, share_token, title, seller_note, asking_price_php, contact_enabled, contact_note, excluded_item_ids
)
select id, left(replace(gen_random_uuid()::text, '-', ''), 24), 'Binder clearance: One Piece and vintage Pokémon',
  'Everything is sleeved and stored in a dry box. Meet-ups in Makati on weekends.', 72000, true,
  'Find me at the Saturday trade night.', array[md5('demo print OP05-119P-SEC')::uuid::text]
from demo_buyer
on conflict do nothing;

drop view demo_buyer;
