-- Edge cases of the card databases that the plain demo cards don't cover. The script is idempotent.

-- A set whose cards fill three pages of its list, and a set of the digital game, which no page may show.
insert into public.pokemon_scrydex_expansions (
  expansion_id, name, series, release_date, card_count, language_code, last_synced_at, sync_lane
)
values
  ('sv2', 'Paldea Evolved', 'Scarlet & Violet', '2023-06-09', 279, 'EN', now(), 'off'),
  ('tcgp-A1', 'Genetic Apex', 'Pokémon TCG Pocket', '2024-10-30', 286, 'EN', now(), 'off')
on conflict do nothing;

with species (place, name) as (
  select place::integer, name
  from unnest(array[
    'Hoppip', 'Sprigatito', 'Meowscarada', 'Fuecoco', 'Skeledirge', 'Magikarp', 'Quaxly', 'Baxcalibur', 'Pawmot',
    'Tinkaton', 'Mimikyu', 'Garganacl', 'Tyranitar'
  ]) with ordinality as each_species (name, place)
),
cards as (
  select 'sv2' as expansion_id, print * 13 + place as number, name, place,
    (array['Common', 'Common', 'Common', 'Common', 'Uncommon', 'Uncommon', 'Uncommon', 'Rare', 'Double Rare',
      'Illustration Rare'])[print + 1] as rarity
  from species cross join generate_series(0, 9) as print
  union all
  select 'tcgp-A1', 94, 'Pikachu', 1, 'Common'
)
insert into public.pokemon_scrydex_cards (
  scrydex_id, name, supertype, hp, number, printed_number, rarity, expansion_id, expansion_name, expansion_series,
  language, language_code, expansion_sort_order, last_synced_at
)
select expansion_id || '-' || number, c.name, 'Pokémon', (50 + place * 10)::text, number::text, number || '/193', rarity,
  expansion_id, e.name, e.series, 'English', 'EN', number, now()
from cards c join public.pokemon_scrydex_expansions e using (expansion_id)
on conflict do nothing;

-- Every eleventh card has no price yet.
insert into public.pokemon_scrydex_prices (
  scrydex_card_id, variant, condition, price_type, low_price, market_price, currency, last_synced_at
)
select scrydex_id, 'normal', 'NM', 'raw', round(usd * 0.8, 2), round(usd, 2), 'USD', now()
from (
  select scrydex_id, 0.05 * power(1.05, expansion_sort_order) as usd
  from public.pokemon_scrydex_cards where expansion_id = 'sv2' and expansion_sort_order % 11 <> 0
) as priced
on conflict do nothing;

-- A PSA 10 that is cheaper than the PSA 9 according to its source.
update public.pokemon_scrydex_prices set market_price = 140, low_price = 120
where scrydex_card_id = 'base1-2' and variant = 'unlimitedHolofoil' and company = 'PSA' and grade = '10';

-- A reprint that the provider lists under the card's first set: the card's page offers it, the set's page does not.
update public.op_en_scrydex_cards
set variants = variants || '[{"name": "specialAltArt", "printings": ["OP05"]}]'
where scrydex_id = 'OP01-016' and not variants @> '[{"name": "specialAltArt"}]';

insert into public.op_en_scrydex_prices (
  scrydex_card_id, expansion_id, variant_name, condition, price_type, low_usd, market_usd, last_synced_at
)
values ('OP01-016', 'OP01', 'specialAltArt', 'NM', 'raw', 310, 385, now())
on conflict do nothing;
