-- Past jobs for the Scrydex consoles. None has a page cursor, so every import starts at page 1.

create temporary table demo_jobs as
select game, job_type, status, expansion_id, cards_found, cards_imported, prices_imported, error_message,
  raw_summary::jsonb, now() - hours_ago * interval '1 hour' as started_at
from (values
  ('pokemon', 'expansions_catalog', 'success', null, 6, 6, 0, null, null, 30),
  ('pokemon', 'expansion_cards', 'success', 'base1', 4, 4, 0, null, '{"returnedCount": 4}', 29),
  ('pokemon', 'expansion_prices', 'error', 'base1', 0, 0, 0, 'Scrydex 429: Too many requests', '{"page": 1}', 5),
  ('lorcana', 'expansions', 'success', null, 2, 2, 0, null, '{"pages": 1, "imported": 2}', 28),
  ('lorcana', 'expansion_cards', 'success', 'TFC', 8, 8, 48, null, '{"returnedCount": 8}', 27),
  ('lorcana', 'expansion_cards', 'error', 'ROF', 0, 0, 0, 'Scrydex 500: Internal error', '{"page": 1}', 4),
  ('op_en', 'expansions', 'success', null, 3, 3, 0, null, '{"pages": 1, "imported": 3}', 26),
  ('op_en', 'expansion_cards', 'success', 'OP01', 10, 10, 54, null, '{"returnedCount": 10}', 25),
  ('op_en', 'expansion_prices', 'error', 'OP05', 0, 0, 0, 'Scrydex 429: Too many requests', '{"page": 1}', 3),
  ('riftbound', 'expansions', 'success', null, 2, 2, 0, null, '{"pages": 1}', 24),
  ('riftbound', 'expansion_cards', 'success', 'OGN', 8, 8, 42, null, null, 23),
  ('riftbound', 'expansion_prices', 'error', 'OGS', 0, 0, 0, 'Scrydex 502: Bad gateway', null, 2)
) as jobs (
  game, job_type, status, expansion_id, cards_found, cards_imported, prices_imported, error_message, raw_summary,
  hours_ago
);

do $$
declare
  game text;
begin
  for game in select distinct j.game from demo_jobs j loop
    execute format(
      'insert into public.%1$I (
         job_type, status, expansion_id, cards_found, cards_imported, prices_imported, error_message, raw_summary,
         created_at, started_at, finished_at
       )
       select job_type, status, expansion_id, cards_found, cards_imported, prices_imported, error_message, raw_summary,
         started_at, started_at, started_at + interval ''2 seconds''
       from demo_jobs where game = $1 and not exists (select from public.%1$I)',
      game || '_scrydex_sync_jobs'
    ) using game;
  end loop;
end
$$;

drop table demo_jobs;

-- A card that is in neither our own catalogue nor a set of the public lists.
insert into public.pokemon_scrydex_cards (
  scrydex_id, match_confidence, name, supertype, number, rarity, expansion_id, expansion_name, language,
  language_code, last_synced_at
)
values ('basep-8', 'low', 'Mew', 'Pokémon', '8', 'Promo', 'basep', 'Wizards Black Star Promos', 'English', 'EN', now())
on conflict do nothing;

insert into public.pokemon_scrydex_webhook_events (scrydex_event_id, event_name, expansion_ids, raw_payload, received_at)
select 'demo-1', 'pokemon.expansions.prices.raw_updated', '{base1}', '{"id": "demo-1"}', now() - interval '6 hours'
where not exists (select from public.pokemon_scrydex_webhook_events);
