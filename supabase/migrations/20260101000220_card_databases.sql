-- The set lists of the public card databases: one row for each set, with counts, so that no page has to read cards to
-- count them. Only the service role may read them.

create view public.pokemon_public_sets with (security_invoker = true) as
select
  c.expansion_id,
  c.name,
  nullif(btrim(e.raw_payload #>> '{translation,en,name}'), '') as name_en,
  c.series,
  c.language_code,
  c.release_date,
  c.expected_card_count,
  c.synced_card_count,
  c.cards_with_prices,
  c.last_card_sync_at,
  e.raw_payload -> 'logo' as logo,
  e.raw_payload -> 'symbol' as symbol,
  -- For filters: filtering by synced_card_count would count the cards of all sets for every page of the list.
  (select true from public.pokemon_scrydex_cards k where k.expansion_id = c.expansion_id limit 1) is not null
    as has_cards,
  c.expansion_id ilike 'tcgp-%' or concat(c.series, ' ', c.name) ilike '%pocket%' as mentions_pocket
from public.pokemon_scrydex_coverage c
join public.pokemon_scrydex_expansions e using (expansion_id);

revoke all on public.pokemon_public_sets from anon, authenticated;

-- A card without a list of variants counts as one variant.
create view public.lorcana_public_sets with (security_invoker = true) as
select e.expansion_id, e.name, e.code, e.type, e.release_date, e.total, e.printed_total, e.language, e.language_code,
  e.logo, c.card_count, c.variant_count
from public.lorcana_scrydex_expansions e
join (
  select expansion_id, count(*) as card_count,
    sum(case jsonb_typeof(variants) when 'array' then greatest(jsonb_array_length(variants), 1) else 1 end)
      as variant_count
  from public.lorcana_scrydex_cards group by expansion_id
) c using (expansion_id);

revoke all on public.lorcana_public_sets from anon, authenticated;

create view public.op_en_public_sets with (security_invoker = true) as
select e.expansion_id, e.name, e.code, e.type, e.release_date, e.total, e.printed_total, e.language, e.language_code,
  e.logo, c.card_count, c.variant_count
from public.op_en_scrydex_expansions e
join (
  select expansion_id, count(*) as card_count,
    sum(case jsonb_typeof(variants) when 'array' then greatest(jsonb_array_length(variants), 1) else 1 end)
      as variant_count
  from public.op_en_scrydex_cards group by expansion_id
) c using (expansion_id);

revoke all on public.op_en_public_sets from anon, authenticated;

create view public.riftbound_public_sets with (security_invoker = true) as
select c.expansion_id, c.expansion_name as name, c.expansion_code as code, c.expansion_type as type, c.language,
  c.language_code, c.expected_card_count as total, c.printed_total, c.synced_card_count, c.cards_with_prices,
  e.release_date, e.raw_payload -> 'logo' as logo
from public.riftbound_scrydex_coverage c
join public.riftbound_scrydex_expansions e using (expansion_id);

revoke all on public.riftbound_public_sets from anon, authenticated;

-- A set stays listed with its last prices when it is no longer synced.
create view public.gundam_public_sets with (security_invoker = true) as
select p.set_code, s.set_name, p.card_count, p.market_count
from (
  select upper(set_code) as set_code, sum(tiles) as card_count, sum(priced) as market_count
  from (
    select set_code, count(*) as tiles, count(price_jpy) as priced
    from public.gundam_yuyutei_prices where set_code <> '' group by set_code
  ) as_stored
  group by 1
) p
left join public.gundam_yuyutei_sets s using (set_code);

revoke all on public.gundam_public_sets from anon, authenticated;

-- The shop writes OP01 where our catalogue writes OP-01, so sets are matched by their code without hyphens. If one
-- source has both spellings, only the first is used.
create view public.dozad_public_sets with (security_invoker = true) as
with shop as (
  select distinct on (1) upper(replace(btrim(set_code), '-', '')) as set_key, upper(btrim(set_code)) as set_code,
    count(*) as row_count, min(nullif(yuyutei_image_url, '')) as image
  from public.op_yuyutei_prices p where btrim(set_code) <> '' group by p.set_code order by 1, 2
), catalogue as (
  select distinct on (1) upper(replace(btrim(set_code), '-', '')) as set_key, upper(btrim(set_code)) as set_code,
    count(*) as row_count, min(coalesce(nullif(holvane_image_url, ''), nullif(image_url, ''))) as image
  from public.dozad_cards c where btrim(set_code) <> '' group by c.set_code order by 1, 2
)
select
  coalesce(shop.set_code, catalogue.set_code) as set_code,
  (
    select s.set_name from public.op_yuyutei_sets s
    where s.is_active and replace(s.set_code, '-', '') = set_key order by s.set_code desc limit 1
  ) as set_name,
  coalesce(shop.row_count, 0) as market_count,
  coalesce(catalogue.row_count, 0) as official_count,
  coalesce(shop.image, catalogue.image) as sample_image
from shop full join catalogue using (set_key);

revoke all on public.dozad_public_sets from anon, authenticated;
