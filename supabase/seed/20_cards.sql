-- Demo cards of every game with a card database, and their prices from outside the marketplace, so that each page of
-- the databases has something to show: several prints of one card, graded copies, sold-out tiles, cards without a price
-- and sets without cards. Prices are made up. The script is idempotent.

-- Exchange rates ----------------------------------------------------------------------------------------------------

insert into public.holvane_fx_rates (base_currency, quote_currency, rate, source, synced_at, last_status)
values ('USD', 'PHP', 57.85, 'demo', now(), 'ok')
on conflict do nothing;

update public.op_yuyutei_settings
set auto_jpy_to_php = 0.3842, jpy_to_php = 0.3842, forex_source = 'demo', forex_last_synced_at = now(),
    forex_last_status = 'ok'
where auto_jpy_to_php is null;

-- One Piece ---------------------------------------------------------------------------------------------------------

insert into public.op_yuyutei_sets (
  set_code, set_name, yuyutei_url, last_sync_at, last_sync_status, last_successful_sync_at
)
select set_code, set_name, 'https://yuyu-tei.jp/sell/opc/s/' || lower(set_code), now(), 'success', now()
from (values
  ('OP01', 'Romance Dawn'),
  ('OP05', 'Awakening of the New Era'),
  ('ST01', 'Straw Hat Crew')
) as sets (set_code, set_name)
on conflict do nothing;

-- One row for each card. yen is the price of its plain print, parallel_yen that of its first parallel print.
with cards (
  code, name, name_jp, type, color, cost, power, counter, rarity, traits, yen, parallel_yen
) as (values
  ('OP01-001', 'Roronoa Zoro', 'ロロノア・ゾロ', 'LEADER', 'Red', 5, 5000, null::integer, 'L',
    'Supernovas/Straw Hat Crew', 180, 3980),
  ('OP01-002', 'Trafalgar Law', 'トラファルガー・ロー', 'LEADER', 'Red-Green', 4, 5000, null, 'L',
    'Supernovas/Heart Pirates', 120, 2480),
  ('OP01-003', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'LEADER', 'Red-Green', 4, 5000, null, 'L',
    'Supernovas/Straw Hat Crew', 150, 5980),
  ('OP01-004', 'Usopp', 'ウソップ', 'CHARACTER', 'Red', 2, 3000, 1000, 'UC',
    'Straw Hat Crew', 50, null::integer),
  ('OP01-006', 'Otama', 'お玉', 'CHARACTER', 'Red', 1, 0, 2000, 'UC',
    'Land of Wano', 80, null),
  ('OP01-013', 'Sanji', 'サンジ', 'CHARACTER', 'Red', 2, 3000, 1000, 'R',
    'Straw Hat Crew', 100, null),
  ('OP01-016', 'Nami', 'ナミ', 'CHARACTER', 'Red', 1, 2000, 1000, 'R',
    'Straw Hat Crew', 480, 12800),
  ('OP01-017', 'Nico Robin', 'ニコ・ロビン', 'CHARACTER', 'Red', 3, 5000, null, 'R',
    'Straw Hat Crew', 80, 2980),
  ('OP01-024', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'CHARACTER', 'Red', 2, 3000, 1000, 'SR',
    'Supernovas/Straw Hat Crew', 280, 6980),
  ('OP01-025', 'Roronoa Zoro', 'ロロノア・ゾロ', 'CHARACTER', 'Red', 3, 5000, null, 'SR',
    'Supernovas/Straw Hat Crew', 980, 9800),
  ('OP01-026', 'Gum-Gum Fire-Fist Pistol Red Hawk', 'ゴムゴムの火拳銃', 'EVENT', 'Red', 2, null, null, 'R',
    'Supernovas/Straw Hat Crew', 80, null),
  ('OP01-047', 'Trafalgar Law', 'トラファルガー・ロー', 'CHARACTER', 'Green', 5, 6000, null, 'SR',
    'Supernovas/Heart Pirates', 380, 4980),
  ('OP01-051', 'Eustass"Captain"Kid', 'ユースタス・キッド', 'CHARACTER', 'Green', 8, 8000, null, 'SR',
    'Supernovas/Kid Pirates', 180, 2480),
  ('OP01-070', 'Dracule Mihawk', 'ジュラキュール・ミホーク', 'CHARACTER', 'Blue', 9, 9000, null, 'SR',
    'The Seven Warlords of the Sea', 320, 3980),
  ('OP01-078', 'Boa Hancock', 'ボア・ハンコック', 'CHARACTER', 'Blue', 6, 6000, 1000, 'SR',
    'The Seven Warlords of the Sea/Kuja Pirates', 480, 15800),
  ('OP01-094', 'Kaido', 'カイドウ', 'CHARACTER', 'Purple', 10, 12000, null, 'SR',
    'The Four Emperors/Animal Kingdom Pirates', 280, 3480),
  ('OP01-120', 'Shanks', 'シャンクス', 'CHARACTER', 'Red', 9, 10000, null, 'SEC',
    'The Four Emperors/Red-Haired Pirates', 980, 7980),
  ('OP01-121', 'Yamato', 'ヤマト', 'CHARACTER', 'Green', 5, 6000, 1000, 'SEC',
    'Land of Wano', 1480, 12800),
  ('OP05-060', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'LEADER', 'Purple', 4, 5000, null, 'L',
    'The Four Emperors/Straw Hat Crew', 280, 9800),
  ('OP05-119', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'CHARACTER', 'Purple', 10, 12000, null, 'SEC',
    'The Four Emperors/Straw Hat Crew', 2980, 29800),
  ('ST01-001', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'LEADER', 'Red', 5, 5000, null, 'L',
    'Supernovas/Straw Hat Crew', 100, null),
  ('ST01-012', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'CHARACTER', 'Red', 5, 6000, null, 'SR',
    'Supernovas/Straw Hat Crew', 380, null),
  ('P-001', 'Monkey.D.Luffy', 'モンキー・D・ルフィ', 'CHARACTER', 'Red', 5, 6000, 1000, 'P',
    'Supernovas/Straw Hat Crew', null, null)
),
catalogue as (
  insert into public.dozad_cards (
    code, name, set_code, type, color, cost, power, counter, rarity, traits, source
  )
  select code, name, regexp_replace(split_part(code, '-', 1), '([A-Z]+)(\d+)', '\1-\2'), type, color, cost, power,
    counter, rarity, string_to_array(traits, '/'), 'api_import'
  from cards
  union all
  select code || '_P1', name, regexp_replace(split_part(code, '-', 1), '([A-Z]+)(\d+)', '\1-\2'), type, color, cost,
    power, counter, rarity, string_to_array(traits, '/'), 'api_import'
  from cards where parallel_yen is not null
  on conflict do nothing
),
tiles as (
  select code, name_jp, rarity as section, 1 as index, yen from cards
  union all
  select code, name_jp, 'P-' || rarity, 1, parallel_yen from cards where parallel_yen is not null
  union all
  -- Secret rares also have a second plain print from later boxes, and a second, far more expensive parallel.
  select code, name_jp, section, 2, (yen * factor)::integer
  from cards cross join (values ('SEC', 1.5), ('P-SEC', 18)) as again (section, factor)
  where rarity = 'SEC'
)
insert into public.op_yuyutei_prices (
  card_id, set_code, rarity_section, yuyutei_variant_index, card_name_jp, price_jpy, stock_text, source_url,
  sync_status, last_synced_at
)
select code, split_part(code, '-', 1), section, index, name_jp, yen,
  case when yen > 9000 then 'sold_out' else 'in_stock' end,
  'https://yuyu-tei.jp/sell/opc/s/' || lower(split_part(code, '-', 1)),
  case when yen is null then 'missing_price' else 'matched' end, now()
from tiles
on conflict do nothing;

-- Ninety days of history that end at today's price.
insert into public.op_yuyutei_price_history (
  captured_at, source_url, card_id, card_code, rarity_section, variant_index, price_yen
)
select date_trunc('day', now()) - make_interval(days => day), source_url, card_id, card_id, rarity_section,
  yuyutei_variant_index,
  greatest(10, (round(price_jpy * (1 + 0.2 * sin(day / 11.0) * cos(price_jpy)) / 10) * 10)::integer)
from public.op_yuyutei_prices cross join generate_series(0, 89) as day
where price_jpy > 0 and not exists (select from public.op_yuyutei_price_history)
order by day desc;

-- The same cards in English, as Scrydex lists them, in dollars.
insert into public.op_en_scrydex_expansions (
  expansion_id, name, code, type, release_date, total, printed_total, language, language_code, last_synced_at
)
values
  ('OP01', 'Romance Dawn', 'OP01', 'Booster', '2022-12-02', 154, 121, 'English', 'EN', now()),
  ('OP05', 'Awakening of the New Era', 'OP05', 'Booster', '2023-12-08', 154, 119, 'English', 'EN', now()),
  ('ST01', 'Straw Hat Crew', 'ST01', 'Starter Deck', '2022-12-02', 17, 17, 'English', 'EN', now())
on conflict do nothing;

with cards as (
  select c.*, replace(c.set_code, '-', '') as expansion, p.price_jpy as yen, a.price_jpy as parallel_yen
  from public.dozad_cards c
  join public.op_yuyutei_prices p on p.card_id = c.code and p.rarity_section = c.rarity and p.yuyutei_variant_index = 1
  left join public.op_yuyutei_prices a
    on a.card_id = c.code and a.rarity_section = 'P-' || c.rarity and a.yuyutei_variant_index = 1
  where c.set_code <> 'P'
),
catalogue as (
  insert into public.op_en_scrydex_cards (
    scrydex_id, name, number, printed_number, power, life, type, rarity, colors, subtypes, printings,
    expansion, expansion_id, expansion_name, expansion_code, language, language_code, expansion_sort_order, variants,
    last_synced_at
  )
  select c.code, c.name, c.code, c.code, power::text, case when c.type = 'LEADER' then cost::text end,
    initcap(c.type), rarity, to_jsonb(string_to_array(color, '-')), to_jsonb(traits), jsonb_build_array(expansion),
    jsonb_build_object('id', expansion, 'name', e.name, 'code', expansion), expansion,
    e.name, expansion, 'English', 'EN', right(c.code, 3)::integer,
    case when parallel_yen is null then '[{"name": "normal"}]' else '[{"name": "normal"}, {"name": "altArt"}]' end::jsonb,
    now()
  from cards c join public.op_en_scrydex_expansions e on e.expansion_id = c.expansion
  on conflict do nothing
)
insert into public.op_en_scrydex_prices (
  scrydex_card_id, expansion_id, variant_name, condition, price_type, low_usd, market_usd, last_synced_at
)
select code, expansion, variant, condition, 'raw', round(yen * factor / 170, 2), round(yen * factor / 140, 2), now()
from (
  select code, expansion, 'normal' as variant, yen from cards
  union all
  select code, expansion, 'altArt', parallel_yen from cards where parallel_yen is not null
) as prints
cross join (values ('NM', 1.0), ('LP', 0.85), ('MP', 0.65)) as conditions (condition, factor)
on conflict do nothing;

-- Gundam ------------------------------------------------------------------------------------------------------------

insert into public.gundam_yuyutei_sets (
  set_code, set_name, yuyutei_url, last_sync_at, last_sync_status, last_successful_sync_at
)
select set_code, set_name, 'https://yuyu-tei.jp/sell/gcg/s/' || lower(set_code), now(), 'success', now()
from (values ('GD01', 'Newtype Rising'), ('ST01', 'Heroic Beginnings')) as sets (set_code, set_name)
on conflict do nothing;

with cards (code, name_jp, rarity, yen, parallel_yen) as (values
  ('GD01-001', 'ガンダム', 'LR', 1480, 7980),
  ('GD01-002', 'ガンキャノン', 'R', 120, null::integer),
  ('GD01-003', 'ガンタンク', 'C', 30, null),
  ('GD01-008', 'ジム', 'C', 30, 280),
  ('GD01-023', 'シャア専用ザクII', 'LR', 1280, 6480),
  ('GD01-024', 'ザクII', 'C', 30, 380),
  ('GD01-026', 'グフ', 'U', 50, null),
  ('GD01-030', 'ドム', 'U', 50, null),
  ('GD01-044', 'ウイングガンダム', 'LR', 980, 4980),
  ('GD01-045', 'ガンダムデスサイズ', 'R', 180, 1480),
  ('GD01-046', 'ガンダムヘビーアームズ', 'R', 150, null),
  ('GD01-065', 'フリーダムガンダム', 'LR', 1980, 12800),
  ('GD01-066', 'ストライクガンダム', 'R', 380, 1980),
  ('GD01-067', 'イージスガンダム', 'R', 280, null),
  ('GD01-070', 'ガンダム・エアリアル', 'U', 50, null),
  ('GD01-087', 'アムロ・レイ', 'R', 480, 3980),
  ('GD01-088', 'シャア・アズナブル', 'R', 580, 4980),
  ('GD01-095', 'キラ・ヤマト', 'R', 680, 5980),
  ('GD01-099', 'アスラン・ザラ', 'U', 80, null),
  ('GD01-110', '覚醒', 'C', 30, null),
  ('ST01-001', 'ガンダム', 'LR', 380, null),
  ('ST01-005', 'ガンキャノン', 'C', 30, null),
  ('ST01-010', 'アムロ・レイ', 'C', 50, null),
  ('ST01-015', 'ホワイトベース', 'C', null, null)
),
tiles as (
  select code, name_jp, rarity as section, false as is_parallel, yen from cards
  union all
  select code, name_jp || '(パラレル)', rarity || '+', true, parallel_yen from cards where parallel_yen is not null
  union all
  -- A second rarity for one card. With two plain prints, a market reference is only found for a named variant.
  select 'GD01-024', 'ザクII', 'R', false, 180
)
insert into public.gundam_yuyutei_prices (
  card_code, set_code, rarity_section, rarity_normalized, is_parallel, card_name_jp, price_jpy, stock_text,
  source_url, sync_status, last_synced_at
)
select code, split_part(code, '-', 1), section, section, is_parallel, name_jp, yen,
  case when yen > 5000 then 'sold_out' else 'in_stock' end,
  'https://yuyu-tei.jp/sell/gcg/s/' || lower(split_part(code, '-', 1)),
  case when yen is null then 'missing_price' else 'matched' end, now()
from tiles
on conflict do nothing;

-- Pokémon -----------------------------------------------------------------------------------------------------------

-- The last set has no cards yet.
with sets (set_id, name, series, release_date, total, printed_total, language, source_set_id, scrydex_id, english) as (
  values
    ('base1', 'Base', 'Base', '1999-01-09', 102, 102, 'en', 'base1', 'base1', null),
    ('swsh7', 'Evolving Skies', 'Sword & Shield', '2021-08-27', 237, 203, 'en', 'swsh7', 'swsh7', null),
    ('sv3pt5', '151', 'Scarlet & Violet', '2023-09-22', 207, 165, 'en', 'sv3pt5', 'sv3pt5', null),
    ('jp-SV2a', 'ポケモンカード151', 'スカーレット&バイオレット', '2023-06-16', 210, 165, 'jp', 'SV2a', 'sv2a_ja', 'Pokémon Card 151'),
    ('me1', 'Mega Evolution', 'Mega Evolution', '2025-09-26', 188, 132, 'en', 'me1', 'me1', null)
),
catalogue as (
  insert into public.pokemon_sets (
    set_id, name, series, printed_total, total, release_date, source, source_set_id, language, source_updated_at
  )
  select set_id, name, series, printed_total, total, release_date,
    case language when 'jp' then 'tcgdex' else 'pokemon_tcg_github' end, source_set_id, language, now()
  from sets
  on conflict do nothing
)
insert into public.pokemon_scrydex_expansions (
  expansion_id, name, series, release_date, card_count, language_code, raw_payload, last_synced_at, sync_lane
)
select scrydex_id, name, series, release_date::date, total, case language when 'jp' then 'JA' else 'EN' end,
  case when english is null then '{}' else
    jsonb_build_object('translation', jsonb_build_object('en', jsonb_build_object('name', english)))
  end,
  now(), 'off'
from sets
on conflict do nothing;

-- One line for each card: its prints, and the price of a near-mint copy of each in the same order.
create temporary table demo_pokemon as
select * from (values
  ('base1', '1', 'Alakazam', null, 'Rare Holo', 80, '{unlimitedHolofoil,firstEditionHolofoil}'::text[], '{38,640}'::numeric[]),
  ('base1', '2', 'Blastoise', null, 'Rare Holo', 100, '{unlimitedHolofoil,firstEditionHolofoil}', '{118,2900}'),
  ('base1', '4', 'Charizard', null, 'Rare Holo', 120, '{unlimitedHolofoil,firstEditionHolofoil}', '{389.5,9800}'),
  ('base1', '10', 'Mewtwo', null, 'Rare Holo', 60, '{unlimitedHolofoil,firstEditionHolofoil}', '{52,780}'),
  ('base1', '15', 'Venusaur', null, 'Rare Holo', 100, '{unlimitedHolofoil,firstEditionHolofoil}', '{96,1650}'),
  ('base1', '16', 'Zapdos', null, 'Rare Holo', 90, '{unlimitedHolofoil,firstEditionHolofoil}', '{34,420}'),
  ('base1', '24', 'Charmeleon', null, 'Uncommon', 80, '{unlimited,firstEdition}', '{4.2,38}'),
  ('base1', '46', 'Charmander', null, 'Common', 50, '{unlimited,firstEdition}', '{3.5,42}'),
  ('base1', '58', 'Pikachu', null, 'Common', 40, '{unlimited,firstEdition}', '{6.8,165}'),
  ('base1', '63', 'Squirtle', null, 'Common', 40, '{unlimited,firstEdition}', '{3.1,40}'),
  ('swsh7', '94', 'Umbreon V', null, 'Ultra Rare', 200, '{holofoil}', '{6.4}'),
  ('swsh7', '95', 'Umbreon VMAX', null, 'Rare Holo VMAX', 310, '{holofoil}', '{14.2}'),
  ('swsh7', '110', 'Rayquaza V', null, 'Ultra Rare', 210, '{holofoil}', '{4.1}'),
  ('swsh7', '111', 'Rayquaza VMAX', null, 'Rare Holo VMAX', 320, '{holofoil}', '{12.9}'),
  ('swsh7', '212', 'Sylveon VMAX', null, 'Secret Rare', 310, '{holofoil}', '{148}'),
  ('swsh7', '215', 'Umbreon VMAX', null, 'Secret Rare', 310, '{holofoil}', '{1420}'),
  ('swsh7', '218', 'Rayquaza VMAX', null, 'Secret Rare', 320, '{holofoil}', '{610}'),
  ('sv3pt5', '6', 'Charizard ex', null, 'Double Rare', 330, '{holofoil}', '{7.9}'),
  ('sv3pt5', '25', 'Pikachu', null, 'Common', 60, '{normal,reverseHolofoil}', '{0.42,2.6}'),
  ('sv3pt5', '132', 'Ditto', null, 'Rare', 70, '{holofoil,reverseHolofoil}', '{0.9,1.1}'),
  ('sv3pt5', '143', 'Snorlax', null, 'Uncommon', 150, '{normal,reverseHolofoil}', '{0.18,0.55}'),
  ('sv3pt5', '150', 'Mewtwo', null, 'Rare', 130, '{holofoil,reverseHolofoil}', '{0.8,1.4}'),
  ('sv3pt5', '151', 'Mew ex', null, 'Double Rare', 180, '{holofoil}', '{5.2}'),
  ('sv3pt5', '173', 'Pikachu', null, 'Illustration Rare', 60, '{holofoil}', '{44}'),
  ('sv3pt5', '198', 'Venusaur ex', null, 'Special Illustration Rare', 340, '{holofoil}', '{72}'),
  ('sv3pt5', '199', 'Charizard ex', null, 'Special Illustration Rare', 330, '{holofoil}', '{268}'),
  ('sv3pt5', '200', 'Blastoise ex', null, 'Special Illustration Rare', 330, '{holofoil}', '{88}'),
  ('sv3pt5', '205', 'Mew ex', null, 'Hyper Rare', 180, '{holofoil}', '{31}'),
  ('jp-SV2a', '006', 'リザードンex', 'Charizard ex', 'Double Rare', 330, '{holofoil}', '{6.2}'),
  ('jp-SV2a', '025', 'ピカチュウ', 'Pikachu', 'Common', 60, '{normal,masterBallReverseHolofoil}', '{0.5,96}'),
  ('jp-SV2a', '151', 'ミュウex', 'Mew ex', 'Double Rare', 180, '{holofoil}', '{4.8}'),
  ('jp-SV2a', '173', 'ピカチュウ', 'Pikachu', 'Art Rare', 60, '{holofoil}', '{58}'),
  ('jp-SV2a', '201', 'リザードンex', 'Charizard ex', 'Special Art Rare', 330, '{holofoil}', '{215}'),
  ('jp-SV2a', '205', 'ミュウex', 'Mew ex', 'Special Art Rare', 180, '{holofoil}', '{}')
) as cards (set_id, number, name, english, rarity, hp, variants, usd)
join (
  select set_id, name as set_name, series, printed_total, language, source_set_id,
    case language when 'jp' then lower(source_set_id) || '_ja' else source_set_id end as expansion_id
  from public.pokemon_sets
) as sets using (set_id);

insert into public.pokemon_cards (
  card_id, name, set_id, set_name, set_series, number, printed_total, rarity, supertype, hp, source, source_set_id,
  source_card_id, language, source_updated_at, search_aliases, normalized_search_text
)
select set_id || '-' || number, name, set_id, set_name, series, number, printed_total, rarity, 'Pokémon', hp,
  case language when 'jp' then 'tcgdex' else 'pokemon_tcg_github' end, source_set_id, source_set_id || '-' || number,
  language, now(), array_remove(array[english], null),
  lower(concat_ws(' ', name, english, set_name, source_set_id || '-' || number, number, rarity))
from demo_pokemon
on conflict do nothing;

insert into public.pokemon_scrydex_cards (
  scrydex_id, holvane_card_id, match_confidence, name, supertype, hp, number, printed_number, rarity, expansion,
  expansion_id, expansion_name, expansion_series, language, language_code, expansion_sort_order, variants,
  raw_payload, last_synced_at
)
select expansion_id || '-' || number::integer, set_id || '-' || number, 'set_number', name, 'Pokémon', hp::text,
  number, number || '/' || lpad(printed_total::text, greatest(length(number), length(printed_total::text)), '0'), rarity,
  jsonb_build_object('id', expansion_id, 'name', set_name, 'series', series), expansion_id, set_name, series,
  case language when 'jp' then 'Japanese' else 'English' end, case language when 'jp' then 'JA' else 'EN' end,
  number::integer, (select jsonb_agg(jsonb_build_object('name', variant)) from unnest(variants) as variant),
  case when english is null then '{}' else
    jsonb_build_object('translation', jsonb_build_object('en', jsonb_build_object('name', english)))
  end,
  now()
from demo_pokemon
on conflict do nothing;

-- Japanese cards are priced in yen.
with prints as (
  select expansion_id || '-' || number::integer as scrydex_id, set_id || '-' || number as card_id, variant, currency,
    usd, usd * case currency when 'JPY' then 150 else 1 end as amount
  from (
    select expansion_id, set_id, number, case language when 'jp' then 'JPY' else 'USD' end as currency,
      unnest(variants) as variant, unnest(usd) as usd
    from demo_pokemon
  ) as each_print
  where usd is not null
),
offers as (
  select prints.*, condition, 'raw' as price_type, '' as company, '' as grade, factor
  from prints
  cross join (values ('NM', 1.0), ('LP', 0.84), ('MP', 0.66), ('HP', 0.45), ('DM', 0.3)) as conditions (condition, factor)
  union all
  -- Only expensive cards have graded copies.
  select prints.*, 'NM', 'graded', company, grade, factor
  from prints
  cross join (values ('PSA', '10', 3.9), ('PSA', '9', 1.6), ('BGS', '9.5', 2.4), ('CGC', '10', 2.9))
    as grades (company, grade, factor)
  where usd > 25
)
insert into public.pokemon_scrydex_prices (
  scrydex_card_id, holvane_card_id, variant, condition, price_type, company, grade, low_price, market_price, currency,
  last_synced_at
)
select scrydex_id, card_id, variant, condition, price_type, company, grade, round(amount * factor * 0.82, 2),
  round(amount * factor, 2), currency, now()
from offers
on conflict do nothing;

insert into public.pokemon_scrydex_price_history (
  scrydex_card_id, holvane_card_id, date, variant, condition, price_type, currency, low_price, market_price
)
select scrydex_card_id, holvane_card_id, current_date - day, variant, condition, price_type, currency,
  round(low_price * (1 + 0.08 * sin(day / 5.0)::numeric), 2), round(market_price * (1 + 0.08 * sin(day / 5.0)::numeric), 2)
from public.pokemon_scrydex_prices cross join generate_series(0, 29) as day
where price_type = 'raw' and condition = 'NM' and not exists (select from public.pokemon_scrydex_price_history)
order by day desc;

drop table demo_pokemon;

-- Lorcana -----------------------------------------------------------------------------------------------------------

insert into public.lorcana_scrydex_expansions (
  expansion_id, name, code, type, release_date, total, printed_total, language, language_code, last_synced_at
)
values
  ('TFC', 'The First Chapter', 'TFC', 'Main Set', '2023-08-18', 216, 204, 'English', 'EN', now()),
  ('ROF', 'Rise of the Floodborn', 'ROF', 'Main Set', '2023-11-17', 216, 204, 'English', 'EN', now())
on conflict do nothing;

with cards (expansion_id, number, name, version, supertype, ink, inkwell, cost, strength, willpower, lore, rarity, usd, foil_usd) as (
  values
    ('TFC', 1, 'Ariel', 'On Human Legs', 'Character', 'Amber', true, 4, 3, 4, 2, 'Uncommon', 0.25, 1.1),
    ('TFC', 7, 'Hades', 'King of Olympus', 'Character', 'Amber', false, 8, 6, 7, 1, 'Rare', 0.6, 2.4),
    ('TFC', 13, 'Mickey Mouse', 'True Friend', 'Character', 'Amber', true, 3, 3, 3, 2, 'Uncommon', 0.5, 3.2),
    ('TFC', 20, 'Rapunzel', 'Gifted with Healing', 'Character', 'Amber', true, 4, 1, 5, 2, 'Legendary', 14.5, 32),
    ('TFC', 23, 'Stitch', 'Rock Star', 'Character', 'Amber', true, 6, 3, 5, 3, 'Super Rare', 5.4, 18),
    ('TFC', 37, 'Dr. Facilier', 'Remarkable Gentleman', 'Character', 'Amethyst', true, 2, 2, 2, 1, 'Rare', 0.4, 1.3),
    ('TFC', 42, 'Elsa', 'Spirit of Winter', 'Character', 'Amethyst', false, 8, 4, 6, 3, 'Legendary', 21, 48),
    ('TFC', 51, 'Maleficent', 'Monstrous Dragon', 'Character', 'Ruby', false, 9, 7, 5, 2, 'Legendary', 9.8, 26),
    ('TFC', 77, 'Genie', 'On the Job', 'Character', 'Emerald', true, 6, 3, 4, 2, 'Super Rare', 2.2, 7),
    ('TFC', 89, 'Tinker Bell', 'Tiny Tactician', 'Character', 'Emerald', true, 3, 2, 3, 1, 'Common', 0.1, 0.6),
    ('TFC', 104, 'Aladdin', 'Heroic Outlaw', 'Character', 'Ruby', true, 7, 5, 5, 2, 'Super Rare', 1.8, 6.5),
    ('TFC', 115, 'Mickey Mouse', 'Brave Little Tailor', 'Character', 'Ruby', false, 8, 5, 5, 4, 'Legendary', 17.5, 44),
    ('TFC', 131, 'Be Prepared', null, 'Action', 'Ruby', false, 7, null, null, null, 'Rare', 6.9, 21),
    ('TFC', 139, 'Aurora', 'Dreaming Guardian', 'Character', 'Sapphire', true, 5, 3, 5, 2, 'Super Rare', 3.1, 9),
    ('TFC', 159, 'Scrooge McDuck', 'Richest Duck in the World', 'Character', 'Sapphire', true, 5, 4, 4, 2, 'Super Rare', 1.5, 5.4),
    ('TFC', 185, 'Simba', 'Returned King', 'Character', 'Steel', true, 7, 4, 6, 2, 'Uncommon', 0.2, 0.9),
    ('ROF', 6, 'Cinderella', 'Ballroom Sensation', 'Character', 'Amber', true, 1, 1, 2, 1, 'Rare', 3.4, 12),
    ('ROF', 37, 'Elsa', 'Gloves Off', 'Character', 'Amethyst', true, 3, 3, 3, 1, 'Common', 0.1, 0.5),
    ('ROF', 60, 'Winnie the Pooh', 'Hunny Wizard', 'Character', 'Amethyst', true, 3, 2, 3, 2, 'Uncommon', 0.3, 1.5),
    ('ROF', 101, 'Robin Hood', 'Capable Fighter', 'Character', 'Steel', true, 2, 2, 2, 1, 'Common', 0.1, 0.4),
    ('ROF', 145, 'Belle', 'Hidden Archer', 'Character', 'Ruby', false, 5, 3, 3, 3, 'Legendary', 8.2, 24),
    ('ROF', 159, 'Sisu', 'Divine Water Dragon', 'Character', 'Sapphire', true, 4, 2, 5, 2, 'Super Rare', 2.6, 8.4),
    ('ROF', 173, 'Beast', 'Relentless', 'Character', 'Steel', true, 6, 4, 5, 2, 'Legendary', 11, 29),
    ('ROF', 202, 'Last Stand', null, 'Action', 'Steel', true, 3, null, null, null, 'Uncommon', null, null)
),
catalogue as (
  insert into public.lorcana_scrydex_cards (
    scrydex_id, name, version, supertype, ink_types, inkwell, cost, strength, willpower, lore_value, number, rarity,
    expansion, expansion_id, expansion_name, expansion_code, language, language_code, expansion_sort_order, variants,
    last_synced_at
  )
  select expansion_id || '-' || number, c.name, version, supertype, jsonb_build_array(ink), inkwell, cost::text,
    strength::text, willpower::text, lore::text, number::text, rarity,
    jsonb_build_object('id', expansion_id, 'name', e.name, 'code', e.code), expansion_id, e.name, e.code, e.language,
    e.language_code, number,
    case when rarity = 'Legendary' then '[{"name": "normal"}, {"name": "coldFoil"}, {"name": "enchanted"}]'
      else '[{"name": "normal"}, {"name": "coldFoil"}]' end::jsonb,
    now()
  from cards c join public.lorcana_scrydex_expansions e using (expansion_id)
  on conflict do nothing
),
prints as (
  select expansion_id, number, 'normal' as variant, usd from cards
  union all
  select expansion_id, number, 'coldFoil', foil_usd from cards
  union all
  select expansion_id, number, 'enchanted', foil_usd * 14 from cards where rarity = 'Legendary'
)
insert into public.lorcana_scrydex_prices (
  scrydex_card_id, expansion_id, variant_name, condition, price_type, company, grade, low_usd, market_usd,
  last_synced_at
)
select expansion_id || '-' || number, expansion_id, variant, condition, 'raw', '', '', round(usd * factor * 0.8, 2),
  round(usd * factor, 2), now()
from prints cross join (values ('NM', 1.0), ('LP', 0.85), ('MP', 0.65)) as conditions (condition, factor)
where usd is not null
union all
select expansion_id || '-' || number, expansion_id, variant, 'NM', 'graded', 'PSA', '10', round(usd * 2.6, 2),
  round(usd * 3, 2), now()
from prints where usd > 100
on conflict do nothing;

-- Riftbound ---------------------------------------------------------------------------------------------------------

insert into public.riftbound_scrydex_expansions (
  expansion_id, name, code, type, release_date, total, printed_total, language, language_code, last_synced_at
)
values
  ('OGN', 'Origins', 'OGN', 'Main Set', '2025-10-31', 352, 298, 'English', 'EN', now()),
  ('OGS', 'Proving Grounds', 'OGS', 'Box Set', '2025-10-31', 24, 24, 'English', 'EN', now())
on conflict do nothing;

with cards (expansion_id, number, name, type, domain, rarity, usd, foil_usd) as (
  values
    ('OGN', 1, 'Blazing Scorcher', 'Unit', 'Fury', 'Common', 0.1, 0.3),
    ('OGN', 7, 'Fury Rune', 'Rune', 'Fury', 'Common', 0.2, 1.5),
    ('OGN', 27, 'Darius, Trifarian', 'Champion Unit', 'Fury', 'Rare', 1.8, 4.2),
    ('OGN', 30, 'Jinx, Demolitionist', 'Champion Unit', 'Fury', 'Rare', 2.9, 6.5),
    ('OGN', 39, 'Kai''Sa, Survivor', 'Champion Unit', 'Fury', 'Epic', 24, 31),
    ('OGN', 58, 'Discipline', 'Spell', 'Calm', 'Common', 0.4, 1.2),
    ('OGN', 66, 'Ahri, Alluring', 'Champion Unit', 'Calm', 'Rare', 6.4, 11),
    ('OGN', 76, 'Yasuo, Remorseful', 'Champion Unit', 'Calm', 'Rare', 1.6, 3.8),
    ('OGN', 103, 'Sprite Mother', 'Unit', 'Mind', 'Uncommon', 0.3, 0.8),
    ('OGN', 111, 'Heimerdinger, Inventor', 'Champion Unit', 'Mind', 'Rare', 0.9, 2.4),
    ('OGN', 117, 'Viktor, Innovator', 'Champion Unit', 'Mind', 'Rare', 1.4, 3.3),
    ('OGN', 126, 'Body Rune', 'Rune', 'Body', 'Common', 0.2, 1.3),
    ('OGN', 153, 'Overt Operation', 'Spell', 'Body', 'Rare', 0.7, 1.9),
    ('OGN', 164, 'Volibear, Imposing', 'Champion Unit', 'Body', 'Epic', 8.8, 12),
    ('OGN', 193, 'Teemo, Scout', 'Champion Unit', 'Chaos', 'Rare', 1.2, 3.6),
    ('OGN', 205, 'Yasuo, Windrider', 'Champion Unit', 'Chaos', 'Epic', 13.5, 18),
    ('OGN', 210, 'Hidden Blade', 'Spell', 'Order', 'Common', 0.3, 0.9),
    ('OGN', 243, 'Darius, Executioner', 'Champion Unit', 'Order', 'Epic', 4.6, 6.1),
    ('OGN', 247, 'Daughter of the Void', 'Legend', 'Fury', 'Rare', 11, 19),
    ('OGN', 255, 'Nine-Tailed Fox', 'Legend', 'Calm', 'Rare', 9.4, 16),
    ('OGN', 299, 'Daughter of the Void', 'Legend', 'Fury', 'Showcase', null, 185),
    ('OGN', 305, 'Nine-Tailed Fox', 'Legend', 'Calm', 'Showcase', null, 240),
    ('OGS', 1, 'Annie, Fiery', 'Champion Unit', 'Fury', 'Epic', 3.2, null),
    ('OGS', 17, 'Dark Child', 'Legend', 'Fury', 'Rare', null, null)
),
catalogue as (
  insert into public.riftbound_scrydex_cards (
    scrydex_id, name, number, printed_number, domain, type, rarity, expansion, expansion_id, expansion_name,
    expansion_code, language, language_code, expansion_sort_order, variants, last_synced_at
  )
  select expansion_id || '-' || lpad(number::text, 3, '0'), c.name, lpad(number::text, 3, '0'),
    lpad(number::text, 3, '0') || '/' || lpad(e.printed_total::text, 3, '0'), jsonb_build_array(domain), c.type, rarity,
    jsonb_build_object('id', expansion_id, 'name', e.name, 'code', e.code), expansion_id, e.name, e.code, e.language,
    e.language_code, number,
    case when usd is null and foil_usd > 0 then '[{"name": "Foil"}]' else '[{"name": "Normal"}, {"name": "Foil"}]' end::jsonb, now()
  from cards c join public.riftbound_scrydex_expansions e using (expansion_id)
  on conflict do nothing
)
insert into public.riftbound_scrydex_prices (
  scrydex_card_id, expansion_id, variant_name, condition, price_type, low_usd, market_usd, last_synced_at
)
select expansion_id || '-' || lpad(number::text, 3, '0'), expansion_id, variant, condition, 'raw',
  round(amount * factor * 0.8, 2), round(amount * factor, 2), now()
from (
  select expansion_id, number, 'Normal' as variant, usd as amount from cards
  union all
  select expansion_id, number, 'Foil', foil_usd from cards
) as prints
cross join (values ('NM', 1.0), ('LP', 0.85), ('MP', 0.65)) as conditions (condition, factor)
where amount is not null
on conflict do nothing;
