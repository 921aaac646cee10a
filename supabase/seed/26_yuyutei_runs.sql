-- Sync runs that the demo's yen prices could have come from, and the resulting figures of each set.

insert into public.op_yuyutei_sync_runs (
  set_code, source_url, status, cards_found, imported, sections_detected, variant_rows_preserved, distinct_card_codes,
  widget_rows_skipped, valid_reprint_rows, created_at
)
select s.set_code, s.yuyutei_url, 'success', count(*), count(*), array_agg(distinct rarity_section),
  count(*) - count(distinct (card_id, rarity_section)), count(distinct card_id), 12, 0,
  now() - make_interval(days => day)
from public.op_yuyutei_sets s
join public.op_yuyutei_prices p on p.source_url = s.yuyutei_url
cross join (values (0), (2)) as days (day)
where not exists (select from public.op_yuyutei_sync_runs)
group by s.id, day;

insert into public.op_yuyutei_sync_runs (set_code, source_url, status, error_message, created_at)
select set_code, yuyutei_url, 'error', 'Upstream responded 503', now() - interval '1 day'
from public.op_yuyutei_sets
where set_code = 'OP05' and last_tiles_found is null;

update public.op_yuyutei_sets s
set last_attempted_sync_at = s.last_sync_at, last_tiles_found = r.cards_found, last_imported = r.imported,
  last_successful_imported = r.imported, last_unmatched = 0, last_failed = 0, last_duplicates_skipped = 0,
  last_sections_detected = r.sections_detected, last_variant_rows_preserved = r.variant_rows_preserved,
  last_distinct_card_codes = r.distinct_card_codes, last_widget_rows_skipped = r.widget_rows_skipped,
  last_valid_reprint_rows = 0
from public.op_yuyutei_sync_runs r
where r.set_code = s.set_code and r.status = 'success' and s.last_tiles_found is null;

insert into public.gundam_yuyutei_sync_jobs (
  set_code, source_url, status, cards_found, imported, sections_detected, distinct_card_codes
)
select s.set_code, s.yuyutei_url, 'success', count(*), count(*), array_agg(distinct rarity_section),
  count(distinct card_code)
from public.gundam_yuyutei_sets s
join public.gundam_yuyutei_prices p on p.source_url = s.yuyutei_url
where not exists (select from public.gundam_yuyutei_sync_jobs)
group by s.id;

insert into public.gundam_yuyutei_sync_jobs (set_code, source_url, status, error_message, created_at)
select set_code, yuyutei_url, 'error', 'Upstream responded 503', now() - interval '1 day'
from public.gundam_yuyutei_sets
where set_code = 'GD01' and last_tiles_found is null;

update public.gundam_yuyutei_sets s
set last_attempted_sync_at = s.last_sync_at, last_tiles_found = j.cards_found, last_imported = j.imported,
  last_successful_imported = j.imported, last_unmatched = 0, last_failed = 0, last_duplicates_skipped = 0,
  last_sections_detected = j.sections_detected, last_distinct_card_codes = j.distinct_card_codes
from public.gundam_yuyutei_sync_jobs j
where j.set_code = s.set_code and j.status = 'success' and s.last_tiles_found is null;

-- Staff have mapped a tile to the parallel print of one card.
insert into public.op_yuyutei_variant_mappings (
  base_card_code, holvane_card_id, source_url, rarity_section, yuyutei_variant_index, yuyutei_price_row_id
)
select card_id, card_id || '_P1', source_url, rarity_section, yuyutei_variant_index, id
from public.op_yuyutei_prices
where card_id = 'OP01-002' and rarity_section = 'P-L'
on conflict do nothing;
