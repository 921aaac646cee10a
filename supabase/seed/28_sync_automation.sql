-- Demo data for the scheduled price passes: a set in each lane, two pinned expansions and one past pass. Also adds some
-- data of the price tracker. Every interval stays "off".

update public.pokemon_scrydex_expansions
set sync_lane = case expansion_id when 'sv3pt5' then 'priority' else 'older' end, priority_pin = expansion_id = 'sv3pt5'
where expansion_id in ('sv3pt5', 'swsh7');

update public.riftbound_scrydex_expansions set priority_pin = true where expansion_id = 'OGN';

with page as (
  select now() - interval '20 hours' as ran_at, '{
    "expansion_id": "sv3pt5", "name": "151", "expansion_name": "151", "language_code": "EN", "reason": "priority",
    "lane": "priority", "trigger": "manual_run", "page_fetched": 1, "next_page": 1, "total_pages": 1,
    "page_size_effective": 4, "total_count": 4, "cards_processed": 4, "prices_updated": 24, "requests": 1, "status": "ok"
  }'::jsonb as facts
),
pass as (
  update public.pokemon_scrydex_settings
  set last_auto_sync_at = ran_at, last_result = jsonb_build_object(
    'ran_at', ran_at, 'lane', 'priority', 'trigger', 'manual_run', 'sets_processed', 1, 'prices_imported', 24,
    'requests_made', 1, 'sets', jsonb_build_array(facts)
  )
  from page where last_result is null
  returning page.*
),
synced as (
  update public.pokemon_scrydex_expansions set last_auto_price_sync_at = ran_at from pass where expansion_id = 'sv3pt5'
)
insert into public.pokemon_scrydex_sync_jobs (
  job_type, status, expansion_id, cards_found, cards_imported, prices_imported, credits_estimated, raw_summary,
  created_at, started_at, finished_at
)
select 'auto_priority_prices', 'success', 'sv3pt5', 4, 4, 24, 1, facts, ran_at, ran_at, ran_at from pass;

insert into public.pokemon_ppt_sets (provider_set_id, tcg_player_numeric_id, set_code, name, language, release_date, card_count)
values ('base1', 604, 'BS', 'Base Set', 'en', '1999-01-09', 102), ('swsh7', null, 'EVS', 'Evolving Skies', 'en', '2021-08-27', 237)
on conflict do nothing;

insert into public.pokemon_ppt_cards (provider_card_id, provider_set_id, set_code, name, number, rarity, raw_price, raw_payload)
select id, 'base1', 'BS', name, number, 'Holo Rare', price, jsonb_build_object('tcgPlayerId', id, 'id', 'base1-' || number)
from (values ('800002', 'Blastoise', '2', 140), ('800004', 'Charizard', '4', 420), ('800015', 'Venusaur', '15', 110))
  as cards (id, name, number, price)
on conflict do nothing;

insert into public.pokemon_ppt_sync_jobs (job_type, status, target, cards_imported, started_at, finished_at)
select 'cards_by_set', 'success', '604', 3, now(), now() where not exists (select from public.pokemon_ppt_sync_jobs);
