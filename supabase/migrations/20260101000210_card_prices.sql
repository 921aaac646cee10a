-- Card prices from outside the marketplace: Yuyu-tei's in yen, Scrydex's in dollars, and the exchange rates that
-- convert both to pesos. Syncs write with the service role and never remove a price because a provider failed.

-- Exchange rates ----------------------------------------------------------------------------------------------------

create table public.holvane_fx_rates (
  base_currency text not null,
  quote_currency text not null,
  rate numeric not null,
  source text,
  -- The last success; a failed refresh changes only the status and the error.
  synced_at timestamptz,
  last_status text check (last_status in ('ok', 'failed')),
  last_error text,
  primary key (base_currency, quote_currency)
);

alter table public.holvane_fx_rates enable row level security;
revoke all on public.holvane_fx_rates from anon, authenticated;

create table public.op_yuyutei_settings (
  id boolean primary key default true check (id),
  manual_jpy_to_php numeric,
  manual_override boolean not null default false,
  auto_jpy_to_php numeric,
  -- The active rate at the time of the last change. It is only used if neither of the other two rates applies.
  jpy_to_php numeric,
  forex_source text,
  forex_last_synced_at timestamptz,
  forex_last_status text check (forex_last_status in ('ok', 'failed')),
  forex_last_error text,
  auto_sync_interval text not null default 'off' check (auto_sync_interval in ('off', '6h', '12h', '24h')),
  auto_sync_in_progress boolean not null default false,
  auto_sync_started_at timestamptz,
  last_auto_sync_at timestamptz,
  next_auto_sync_at timestamptz,
  auto_sync_status text check (auto_sync_status in ('running', 'success', 'partial')),
  last_auto_sync_error text,
  -- Set by the app, not by a trigger: a failed refresh must not change it.
  updated_at timestamptz not null default now(),
  updated_by uuid references public.profiles (id) on delete set null
);
comment on table public.op_yuyutei_settings is
  'One row: the yen rate of the whole system, and the automatic refresh of One Piece prices.';

insert into public.op_yuyutei_settings default values;

alter table public.op_yuyutei_settings enable row level security;
revoke all on public.op_yuyutei_settings from anon, authenticated;

create table public.gundam_yuyutei_settings (
  id boolean primary key default true check (id),
  auto_sync_interval text not null default 'off' check (auto_sync_interval in ('off', '6h', '12h', '24h')),
  max_sets_per_run integer not null default 10 check (max_sets_per_run between 1 and 50),
  auto_sync_in_progress boolean not null default false,
  auto_sync_started_at timestamptz,
  last_auto_sync_at timestamptz,
  next_auto_sync_at timestamptz,
  auto_sync_status text check (auto_sync_status in ('running', 'success', 'partial')),
  last_auto_sync_error text,
  updated_at timestamptz not null default now(),
  updated_by uuid references public.profiles (id) on delete set null
);
comment on table public.gundam_yuyutei_settings is
  'One row: the automatic refresh of Gundam prices. It must exist, since a batch takes its lock by updating it.';

insert into public.gundam_yuyutei_settings default values;

alter table public.gundam_yuyutei_settings enable row level security;
revoke all on public.gundam_yuyutei_settings from anon, authenticated;

-- Yuyu-tei: the shop pages to read ----------------------------------------------------------------------------------

create table public.op_yuyutei_sets (
  id uuid primary key default gen_random_uuid(),
  set_code text not null unique check (set_code ~ '^[A-Z0-9-]{1,16}$'),
  set_name text,
  yuyutei_url text not null,
  is_active boolean not null default true,
  last_sync_at timestamptz,
  last_attempted_sync_at timestamptz,
  last_sync_status text check (last_sync_status in ('success', 'error', 'partial_failure')),
  last_tiles_found integer,
  last_imported integer,
  last_unmatched integer,
  last_failed integer,
  last_duplicates_skipped integer,
  last_sections_detected text[],
  last_variant_rows_preserved integer,
  last_distinct_card_codes integer,
  last_widget_rows_skipped integer,
  last_valid_reprint_rows integer,
  last_error text,
  -- The last successful sync. Later syncs reject a page with far fewer tiles than this one imported.
  last_successful_sync_at timestamptz,
  last_successful_imported integer
);

create table public.gundam_yuyutei_sets (like public.op_yuyutei_sets including all);

alter table public.op_yuyutei_sets enable row level security;
revoke all on public.op_yuyutei_sets from anon, authenticated;
grant select on public.op_yuyutei_sets to anon, authenticated;

create policy "everyone reads the One Piece price sets" on public.op_yuyutei_sets
  for select using (true);

alter table public.gundam_yuyutei_sets enable row level security;
revoke all on public.gundam_yuyutei_sets from anon, authenticated;

-- Yuyu-tei: price tiles ---------------------------------------------------------------------------------------------

create table public.op_yuyutei_prices (
  id uuid primary key default gen_random_uuid(),
  card_id text not null,
  set_code text,
  rarity_section text not null,
  yuyutei_variant_index integer not null default 1,
  card_name_jp text,
  price_jpy integer,
  stock_text text check (stock_text in ('sold_out', 'in_stock')),
  source_url text not null,
  yuyutei_image_url text,
  yuyutei_product_url text,
  yuyutei_tile_fingerprint text,
  sync_status text check (sync_status in ('matched', 'unmatched', 'missing_price')),
  raw_payload jsonb,
  last_synced_at timestamptz,
  is_reprint boolean not null
    generated always as (coalesce(replace(upper(set_code), '-', '') <> split_part(card_id, '-', 1), false)) stored,
  unique (source_url, card_id, rarity_section, yuyutei_variant_index)
);
comment on table public.op_yuyutei_prices is
  'The price tiles of the shop. A tile is identified by its page, code, section and index among the tiles of that '
  'code and section, so one card code has a row for each print that the shop distinguishes.';
comment on column public.op_yuyutei_prices.is_reprint is
  'Whether the tile is on the page of a different set than the card''s own.';

create index op_yuyutei_prices_card_id_idx on public.op_yuyutei_prices (card_id, yuyutei_variant_index);
create index op_yuyutei_prices_set_code_idx on public.op_yuyutei_prices (set_code, card_id);

alter table public.op_yuyutei_prices enable row level security;
revoke all on public.op_yuyutei_prices from anon, authenticated;
grant select on public.op_yuyutei_prices to anon, authenticated;

create policy "everyone reads One Piece yen prices" on public.op_yuyutei_prices
  for select using (true);

create table public.gundam_yuyutei_prices (
  id uuid primary key default gen_random_uuid(),
  card_code text not null,
  set_code text,
  rarity_section text not null,
  rarity_normalized text,
  is_parallel boolean not null default false,
  yuyutei_variant_index integer not null default 1,
  card_name_jp text,
  price_jpy integer,
  stock_text text check (stock_text in ('sold_out', 'in_stock')),
  source_url text not null,
  yuyutei_image_url text,
  yuyutei_product_url text,
  yuyutei_tile_fingerprint text,
  sync_status text check (sync_status in ('matched', 'missing_price')),
  raw_payload jsonb,
  last_synced_at timestamptz,
  search_text text not null
    generated always as (private.card_search_text(array[card_name_jp], array[card_code, set_code])) stored,
  is_reprint boolean not null
    generated always as (replace(upper(set_code), '-', '') is distinct from split_part(card_code, '-', 1)) stored,
  unique (source_url, card_code, rarity_section, yuyutei_variant_index)
);

create index gundam_yuyutei_prices_card_code_idx
  on public.gundam_yuyutei_prices (card_code, yuyutei_variant_index);
create index gundam_yuyutei_prices_set_code_idx on public.gundam_yuyutei_prices (set_code, card_code);

alter table public.gundam_yuyutei_prices enable row level security;
revoke all on public.gundam_yuyutei_prices from anon, authenticated;

-- Returns one tile for each print of these cards. Every page of the shop numbers a card's prints from 1, so several
-- pages may have a tile with the same section and index. The tile on the page of the card's own set counts, since those
-- on other pages are reprints with prices of their own. If the set's page has moved, the tiles of its old URL stay
-- stored with outdated prices, so the newest tile counts. Reprints in plain rarities never count: some are promos that
-- cost hundreds of times as much as the plain card.
create function public.one_piece_tiles(_codes text[]) returns setof public.op_yuyutei_prices
language sql stable set search_path = '' as $$
  select distinct on (card_id, rarity_section, yuyutei_variant_index) *
  from public.op_yuyutei_prices
  where card_id = any (_codes) and not (is_reprint and rarity_section in ('C', 'UC', 'R', 'SR', 'SEC', 'L'))
  order by card_id, rarity_section, yuyutei_variant_index, is_reprint,
    case when not is_reprint then last_synced_at end desc nulls last, source_url
$$;
revoke execute on function public.one_piece_tiles from public;
grant execute on function public.one_piece_tiles to anon, authenticated;

create function public.gundam_tiles(_codes text[]) returns setof public.gundam_yuyutei_prices
language sql stable set search_path = '' as $$
  select distinct on (card_code, rarity_section, yuyutei_variant_index) *
  from public.gundam_yuyutei_prices where card_code = any (_codes)
  order by card_code, rarity_section, yuyutei_variant_index, is_reprint,
    case when not is_reprint then last_synced_at end desc nulls last, source_url
$$;
revoke execute on function public.gundam_tiles from public, anon, authenticated;

-- Returns the tiles that match any of the texts. The shop has only Japanese names, so the app adds those that it knows
-- for an English query.
create function public.search_gundam_tiles(_texts text[]) returns setof public.gundam_yuyutei_prices
language plpgsql stable set search_path = '' as $$
declare
  _searches constant private.card_search[] := array(select private.read_card_search(text) from unnest(_texts) text);
begin
  return query select t.* from public.gundam_yuyutei_prices t
  where exists (select from unnest(_searches) s where t.search_text like all (s.patterns));
end $$;
revoke execute on function public.search_gundam_tiles from public, anon, authenticated;

create table public.op_yuyutei_price_history (
  id bigint generated always as identity primary key,
  captured_at timestamptz not null,
  source_url text,
  card_id text,
  card_code text not null,
  rarity_section text not null,
  variant_index integer not null default 1,
  price_yen integer not null check (price_yen > 0),
  is_change boolean not null default true
);
comment on table public.op_yuyutei_price_history is
  'Append-only: each sync adds one point for each priced tile, all with the same time.';
comment on column public.op_yuyutei_price_history.is_change is
  'Whether the price differs from the previous one of the same print on the same page. Set by a trigger.';

create index op_yuyutei_price_history_variant_idx
  on public.op_yuyutei_price_history (card_code, rarity_section, variant_index, captured_at);
-- Most points repeat a price, so the past of a whole collection is only read from the changes. The index includes all
-- columns that this needs: in the table, each price of a card is on another disk page.
create index op_yuyutei_price_history_changes_idx
  on public.op_yuyutei_price_history (card_code, rarity_section, variant_index, captured_at)
  include (id, price_yen, source_url) where is_change;
-- Postgres only skips the table for vacuumed rows. By default, it would vacuum a large table months after a sync.
alter table public.op_yuyutei_price_history set (autovacuum_vacuum_insert_scale_factor = 0.01);

-- Compares with the last change instead of the last point: if a concurrent sync hides a change, the next sync adds it.
create function private.mark_price_change() returns trigger language plpgsql set search_path = '' as $$
begin
  new.is_change := new.price_yen is distinct from (
    select h.price_yen from public.op_yuyutei_price_history h
    where h.card_code = new.card_code and h.rarity_section = new.rarity_section and h.variant_index = new.variant_index
      and h.captured_at <= new.captured_at and h.source_url is not distinct from new.source_url and h.is_change
    order by h.captured_at desc limit 1
  );
  return new;
end $$;
create trigger mark_price_change before insert on public.op_yuyutei_price_history
  for each row execute function private.mark_price_change();
revoke execute on function private.mark_price_change() from public;

alter table public.op_yuyutei_price_history enable row level security;
revoke all on public.op_yuyutei_price_history from anon, authenticated;
revoke all on sequence public.op_yuyutei_price_history_id_seq from anon, authenticated;

-- Returns the price history without reprints, whose prices would look like sudden changes. If a print is only listed as
-- a reprint, returns the prices of a single page, or none if its rarity is plain.
-- The function doesn't `set search_path`: Postgres couldn't inline it then, and would read all prints before picking
-- one.
create function public.one_piece_price_points(_codes text[]) returns setof public.op_yuyutei_price_history
language sql stable as $$
  select h.*
  from public.op_yuyutei_price_history h
  left join lateral (
    select p.source_url, p.is_reprint from public.op_yuyutei_prices p
    where p.card_id = h.card_code and p.rarity_section = h.rarity_section and p.yuyutei_variant_index = h.variant_index
    -- If the page has moved, the points of its old URL count, too.
    order by p.is_reprint, not p.is_reprint and p.source_url = h.source_url desc, p.source_url limit 1
  ) tile on true
  where h.card_code = any (_codes) and coalesce(h.source_url = tile.source_url
    and not (tile.is_reprint and h.rarity_section in ('C', 'UC', 'R', 'SR', 'SEC', 'L')), true)
$$;
revoke execute on function public.one_piece_price_points from public, anon, authenticated;

create table public.op_yuyutei_sync_runs (
  id uuid primary key default gen_random_uuid(),
  set_code text not null,
  source_url text,
  status text not null check (status in ('success', 'error', 'partial_failure')),
  cards_found integer not null default 0,
  imported integer not null default 0,
  unmatched integer not null default 0,
  failed integer not null default 0,
  duplicates_skipped integer not null default 0,
  sections_detected text[] not null default '{}',
  variant_rows_preserved integer,
  distinct_card_codes integer,
  widget_rows_skipped integer,
  valid_reprint_rows integer,
  error_message text,
  -- Null for scheduled runs. No foreign key: the log outlives the account.
  ran_by uuid,
  created_at timestamptz not null default now()
);

create index op_yuyutei_sync_runs_set_code_idx on public.op_yuyutei_sync_runs (set_code, created_at desc);

create table public.gundam_yuyutei_sync_jobs (like public.op_yuyutei_sync_runs including all);

alter table public.op_yuyutei_sync_runs enable row level security;
revoke all on public.op_yuyutei_sync_runs from anon, authenticated;

alter table public.gundam_yuyutei_sync_jobs enable row level security;
revoke all on public.gundam_yuyutei_sync_jobs from anon, authenticated;

-- Scrydex: current prices -------------------------------------------------------------------------------------------

create table public.pokemon_scrydex_prices (
  id uuid primary key default gen_random_uuid(),
  scrydex_card_id text not null,
  holvane_card_id text,
  variant text not null default '',
  condition text not null default '',
  price_type text not null default '',
  company text not null default '',
  grade text not null default '',
  is_perfect boolean not null default false,
  is_signed boolean not null default false,
  is_error boolean not null default false,
  low_price numeric,
  market_price numeric,
  currency text not null default 'USD',
  raw_payload jsonb,
  last_synced_at timestamptz,
  unique (
    scrydex_card_id, variant, condition, price_type, company, grade, is_perfect, is_signed, is_error
  )
);
comment on table public.pokemon_scrydex_prices is
  'The latest price of each price point. Text columns of the key are empty rather than null, so that the upsert of a '
  'price point always finds its row. Price type is ''raw'' or ''graded''; a graded row names its company and grade.';

alter table public.pokemon_scrydex_prices enable row level security;
revoke all on public.pokemon_scrydex_prices from anon, authenticated;
grant select on public.pokemon_scrydex_prices to authenticated;

create policy "members read Pokémon dollar prices" on public.pokemon_scrydex_prices
  for select to authenticated using (true);

create table public.pokemon_scrydex_price_history (
  id bigint generated always as identity primary key,
  scrydex_card_id text not null,
  holvane_card_id text,
  date date not null,
  variant text not null default '',
  condition text not null default '',
  price_type text not null default '',
  company text not null default '',
  grade text not null default '',
  is_perfect boolean not null default false,
  is_signed boolean not null default false,
  is_error boolean not null default false,
  low_price numeric,
  market_price numeric,
  currency text not null default 'USD',
  raw_payload jsonb,
  unique (
    scrydex_card_id, date, variant, condition, price_type, company, grade, is_perfect, is_signed, is_error
  )
);

alter table public.pokemon_scrydex_price_history enable row level security;
revoke all on public.pokemon_scrydex_price_history from anon, authenticated;
revoke all on sequence public.pokemon_scrydex_price_history_id_seq from anon, authenticated;

create table public.pokemon_scrydex_pop_reports (
  id uuid primary key default gen_random_uuid(),
  scrydex_card_id text not null,
  holvane_card_id text,
  variant text not null default '',
  company text not null default '',
  grade text not null default '',
  population integer,
  raw_payload jsonb,
  last_synced_at timestamptz,
  unique (scrydex_card_id, variant, company, grade)
);
comment on table public.pokemon_scrydex_pop_reports is 'How many copies each grading company has given each grade.';

alter table public.pokemon_scrydex_pop_reports enable row level security;
revoke all on public.pokemon_scrydex_pop_reports from anon, authenticated;

create table public.lorcana_scrydex_prices (
  id uuid primary key default gen_random_uuid(),
  scrydex_card_id text not null,
  expansion_id text,
  variant_name text not null default '',
  condition text not null default '',
  price_type text not null default '',
  company text not null default '',
  grade text not null default '',
  is_perfect boolean not null default false,
  is_signed boolean not null default false,
  is_error boolean not null default false,
  low_usd numeric,
  market_usd numeric,
  currency text not null default 'USD',
  trend_1d_price_change numeric,
  trend_1d_percent_change numeric,
  trend_7d_price_change numeric,
  trend_7d_percent_change numeric,
  raw_payload jsonb,
  last_synced_at timestamptz,
  unique (
    scrydex_card_id, variant_name, condition, price_type, company, grade, is_perfect, is_signed, is_error
  )
);

create index lorcana_scrydex_prices_expansion_id_idx on public.lorcana_scrydex_prices (expansion_id);

create table public.op_en_scrydex_prices (like public.lorcana_scrydex_prices including all);

alter table public.lorcana_scrydex_prices enable row level security;
revoke all on public.lorcana_scrydex_prices from anon, authenticated;

alter table public.op_en_scrydex_prices enable row level security;
revoke all on public.op_en_scrydex_prices from anon, authenticated;

create table public.riftbound_scrydex_prices (
  id uuid primary key default gen_random_uuid(),
  scrydex_card_id text not null,
  expansion_id text,
  variant_name text not null default '',
  condition text not null default '',
  price_type text not null default '',
  is_perfect boolean not null default false,
  is_signed boolean not null default false,
  is_error boolean not null default false,
  low_usd numeric,
  market_usd numeric,
  currency text not null default 'USD',
  trend_1d_price_change numeric,
  trend_1d_percent_change numeric,
  trend_7d_price_change numeric,
  trend_7d_percent_change numeric,
  raw_payload jsonb,
  last_synced_at timestamptz,
  unique (scrydex_card_id, variant_name, condition, price_type, is_perfect, is_signed, is_error)
);
comment on table public.riftbound_scrydex_prices is
  'Riftbound has no graded prices, so its key has neither company nor grade.';

create index riftbound_scrydex_prices_expansion_id_idx on public.riftbound_scrydex_prices (expansion_id);

alter table public.riftbound_scrydex_prices enable row level security;
revoke all on public.riftbound_scrydex_prices from anon, authenticated;

-- Scrydex: the log of imports ---------------------------------------------------------------------------------------

create table public.lorcana_scrydex_sync_jobs (
  id uuid primary key default gen_random_uuid(),
  job_type text not null,
  status text not null check (status in ('queued', 'running', 'success', 'error')),
  expansion_id text,
  scrydex_card_id text,
  dry_run boolean not null default false,
  started_at timestamptz,
  finished_at timestamptz,
  error_message text,
  cards_found integer not null default 0,
  cards_imported integer not null default 0,
  prices_imported integer not null default 0,
  credits_estimated integer not null default 0,
  raw_summary jsonb,
  created_at timestamptz not null default now()
);
comment on table public.lorcana_scrydex_sync_jobs is
  'One row for each run. `raw_summary` also contains the page at which the next run of the same kind continues.';

create index on public.lorcana_scrydex_sync_jobs (expansion_id, created_at desc);
create index on public.lorcana_scrydex_sync_jobs (created_at desc);
-- For finding the last successful run, whose summary contains the page cursor and the done flag.
create index on public.lorcana_scrydex_sync_jobs (expansion_id, job_type, finished_at desc nulls last)
  where status = 'success' and not dry_run;

create table public.op_en_scrydex_sync_jobs (like public.lorcana_scrydex_sync_jobs including all);
create table public.riftbound_scrydex_sync_jobs (like public.lorcana_scrydex_sync_jobs including all);
create table public.pokemon_scrydex_sync_jobs (
  like public.lorcana_scrydex_sync_jobs including all,
  history_imported integer not null default 0
);

-- The batch lock: of two concurrent batches, only one can insert its row.
create unique index pokemon_scrydex_sync_jobs_batch_lock on public.pokemon_scrydex_sync_jobs (status)
  where status = 'running' and job_type in ('batch_cards', 'batch_prices');

alter table public.lorcana_scrydex_sync_jobs enable row level security;
alter table public.op_en_scrydex_sync_jobs enable row level security;
alter table public.riftbound_scrydex_sync_jobs enable row level security;
alter table public.pokemon_scrydex_sync_jobs enable row level security;

revoke all on
  public.lorcana_scrydex_sync_jobs,
  public.op_en_scrydex_sync_jobs,
  public.riftbound_scrydex_sync_jobs,
  public.pokemon_scrydex_sync_jobs
from anon, authenticated;

create table public.pokemon_scrydex_webhook_events (
  id uuid primary key default gen_random_uuid(),
  scrydex_event_id text,
  event_name text not null,
  expansion_ids text[] not null default '{}',
  status text not null default 'received',
  raw_payload jsonb,
  received_at timestamptz not null default now()
);
comment on table public.pokemon_scrydex_webhook_events is 'One row for each signed webhook request of the provider.';

create index on public.pokemon_scrydex_webhook_events (received_at desc);

alter table public.pokemon_scrydex_webhook_events enable row level security;
revoke all on public.pokemon_scrydex_webhook_events from anon, authenticated;

-- Scrydex: how complete each expansion is ---------------------------------------------------------------------------

-- Every count is a subquery of its own, so that a page that reads two columns of 24 expansions pays only for those.
-- `exists` is in a `filter`, where it is checked card by card; in `where` it would become a join that reads whole
-- tables for each expansion. A card only counts in cards_with_prices if one of its rows has an amount. The newest
-- successful job of a kind, dry runs aside, tells whether all its pages are done.
create view public.pokemon_scrydex_coverage with (security_invoker = true) as
select
  e.expansion_id,
  e.name,
  e.series,
  e.language_code,
  e.release_date,
  e.card_count as expected_card_count,
  (
    select count(*) from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as synced_card_count,
  (
    select count(*) filter (where exists (
      select from public.pokemon_scrydex_prices p
      where p.scrydex_card_id = c.scrydex_id and (p.market_price > 0 or p.low_price > 0)
    ))
    from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as cards_with_prices,
  (
    select count(*) filter (where exists (
      select from public.pokemon_scrydex_prices p
      where p.scrydex_card_id = c.scrydex_id
        and p.company = '' and p.grade = '' and lower(p.price_type) <> 'graded'
    ))
    from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as cards_with_raw_prices,
  (
    select count(*) filter (where exists (
      select from public.pokemon_scrydex_prices p
      where p.scrydex_card_id = c.scrydex_id
        and (p.company <> '' or p.grade <> '' or lower(p.price_type) = 'graded')
    ))
    from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as cards_with_graded_prices,
  (
    select count(*) filter (where exists (
      select from public.pokemon_scrydex_price_history h where h.scrydex_card_id = c.scrydex_id
    ))
    from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as cards_with_history,
  (
    select max(c.last_synced_at) from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as last_card_sync_at,
  (
    select max((
      select max(p.last_synced_at) from public.pokemon_scrydex_prices p where p.scrydex_card_id = c.scrydex_id
    ))
    from public.pokemon_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as last_price_sync_at,
  (
    select j.status from public.pokemon_scrydex_sync_jobs j
    where j.expansion_id = e.expansion_id order by j.created_at desc limit 1
  ) as last_job_status,
  e.price_sync_exhausted_at,
  e.price_sync_retry_after,
  (
    select j.raw_summary ->> 'done' from public.pokemon_scrydex_sync_jobs j
    where j.expansion_id = e.expansion_id and j.job_type = 'expansion_prices' and j.status = 'success' and not j.dry_run
    order by j.finished_at desc nulls last limit 1
  ) is not distinct from 'true' as prices_pages_done
from public.pokemon_scrydex_expansions e;

revoke all on public.pokemon_scrydex_coverage from anon, authenticated;

create view public.op_en_scrydex_coverage with (security_invoker = true) as
select
  e.expansion_id,
  e.name as expansion_name,
  e.language,
  e.language_code,
  e.release_date,
  e.total as expected_card_count,
  (
    select count(*) from public.op_en_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as synced_card_count,
  (
    select count(*) filter (where exists (
      select from public.op_en_scrydex_prices p where p.scrydex_card_id = c.scrydex_id
    ))
    from public.op_en_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as cards_with_prices,
  (
    select count(*) from public.op_en_scrydex_prices p
    where p.expansion_id = e.expansion_id
      and p.company = '' and p.grade = '' and lower(p.price_type) <> 'graded'
  ) as raw_price_rows,
  (
    select count(*) from public.op_en_scrydex_prices p
    where p.expansion_id = e.expansion_id
      and (p.company <> '' or p.grade <> '' or lower(p.price_type) = 'graded')
  ) as graded_price_rows,
  (
    select max(c.last_synced_at) from public.op_en_scrydex_cards c where c.expansion_id = e.expansion_id
  ) as last_card_sync,
  (
    select max(p.last_synced_at) from public.op_en_scrydex_prices p where p.expansion_id = e.expansion_id
  ) as last_price_sync,
  (
    select j.raw_summary ->> 'done' from public.op_en_scrydex_sync_jobs j
    where j.expansion_id = e.expansion_id and j.job_type = 'expansion_cards' and j.status = 'success' and not j.dry_run
    order by j.finished_at desc nulls last limit 1
  ) is not distinct from 'true' as cards_pages_done,
  (
    select j.raw_summary ->> 'done' from public.op_en_scrydex_sync_jobs j
    where j.expansion_id = e.expansion_id and j.job_type = 'expansion_prices' and j.status = 'success' and not j.dry_run
    order by j.finished_at desc nulls last limit 1
  ) is not distinct from 'true' as prices_pages_done
from public.op_en_scrydex_expansions e;

revoke all on public.op_en_scrydex_coverage from anon, authenticated;

-- A price row without an expansion counts for the expansion of its card.
create view public.lorcana_scrydex_coverage with (security_invoker = true) as
select
  e.expansion_id,
  e.name as expansion_name,
  e.code as expansion_code,
  e.type as expansion_type,
  e.release_date,
  e.language,
  e.language_code,
  coalesce(e.total, e.printed_total) as expected_card_count,
  e.printed_total,
  cards.synced_card_count,
  coalesce(prices.cards_with_prices, 0) as cards_with_prices,
  coalesce(prices.raw_price_rows, 0) as raw_price_rows,
  coalesce(prices.graded_price_rows, 0) as graded_price_rows,
  cards.last_card_sync,
  prices.last_price_sync,
  (
    select j.raw_summary ->> 'done' from public.lorcana_scrydex_sync_jobs j
    where j.expansion_id = e.expansion_id and j.job_type = 'expansion_cards' and j.status = 'success' and not j.dry_run
    order by j.finished_at desc nulls last limit 1
  ) is not distinct from 'true' as cards_pages_done,
  (
    select j.raw_summary ->> 'done' from public.lorcana_scrydex_sync_jobs j
    where j.expansion_id = e.expansion_id and j.job_type = 'expansion_prices' and j.status = 'success' and not j.dry_run
    order by j.finished_at desc nulls last limit 1
  ) is not distinct from 'true' as prices_pages_done
from public.lorcana_scrydex_expansions e
cross join lateral (
  select count(*) as synced_card_count, max(c.last_synced_at) as last_card_sync
  from public.lorcana_scrydex_cards c where c.expansion_id = e.expansion_id
) cards
left join (
  select
    expansion_id,
    count(*) as cards_with_prices,
    sum(raw_rows)::bigint as raw_price_rows,
    sum(graded_rows)::bigint as graded_price_rows,
    max(last_synced_at) as last_price_sync
  from (
    select
      coalesce(
        p.expansion_id,
        (select c.expansion_id from public.lorcana_scrydex_cards c where c.scrydex_id = p.scrydex_card_id)
      ) as expansion_id,
      count(*) filter (where lower(p.price_type) = 'raw') as raw_rows,
      count(*) filter (
        where lower(p.price_type) <> 'raw' and (p.company <> '' or p.grade <> '' or lower(p.price_type) = 'graded')
      ) as graded_rows,
      max(p.last_synced_at) as last_synced_at
    from public.lorcana_scrydex_prices p
    group by 1, p.scrydex_card_id
  ) of_each_card
  group by expansion_id
) prices using (expansion_id);

revoke all on public.lorcana_scrydex_coverage from anon, authenticated;

create view public.riftbound_scrydex_coverage with (security_invoker = true) as
select
  c.*,
  c.synced_card_count - c.cards_with_prices as cards_missing_prices,
  case
    when c.synced_card_count = 0 then 'not_synced'
    when c.synced_card_count < c.expected_card_count then 'cards_partial'
    when c.cards_with_prices = 0 then 'prices_missing'
    when c.cards_with_prices < c.synced_card_count then 'prices_partial'
    else 'ready'
  end as status
from (
  select
    e.expansion_id,
    e.name as expansion_name,
    e.code as expansion_code,
    e.type as expansion_type,
    e.language,
    e.language_code,
    e.total as expected_card_count,
    e.printed_total,
    (
      select count(*) from public.riftbound_scrydex_cards k where k.expansion_id = e.expansion_id
    ) as synced_card_count,
    (
      select count(*) filter (where exists (
        select from public.riftbound_scrydex_prices p
        where p.scrydex_card_id = k.scrydex_id and (p.market_usd > 0 or p.low_usd > 0)
      ))
      from public.riftbound_scrydex_cards k where k.expansion_id = e.expansion_id
    ) as cards_with_prices
  from public.riftbound_scrydex_expansions e
) c;

revoke all on public.riftbound_scrydex_coverage from anon, authenticated;
