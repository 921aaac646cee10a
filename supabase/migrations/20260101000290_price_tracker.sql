-- The cache of PokemonPriceTracker. Admins fill and read it through the server; no public page uses it.

create table public.pokemon_ppt_sets (
  id uuid primary key default gen_random_uuid(),
  provider_set_id text not null unique,
  tcg_player_numeric_id bigint,
  set_code text,
  name text,
  series text,
  language text,
  -- In the provider's own format.
  release_date text,
  card_count integer,
  raw_payload jsonb,
  last_synced_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
comment on table public.pokemon_ppt_sets is 'The sets that the provider knows.';

alter table public.pokemon_ppt_sets enable row level security;
revoke all on public.pokemon_ppt_sets from anon, authenticated;

create table public.pokemon_ppt_cards (
  id uuid primary key default gen_random_uuid(),
  provider_card_id text not null unique,
  provider_set_id text,
  set_code text,
  name text,
  number text,
  printed_number text,
  rarity text,
  language text,
  image_url text,
  raw_price numeric,
  graded_summary jsonb,
  ebay_summary jsonb,
  history_summary jsonb,
  raw_payload jsonb,
  last_synced_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
comment on table public.pokemon_ppt_cards is 'The cards that an admin has fetched.';

create index on public.pokemon_ppt_cards (updated_at desc);
create index on public.pokemon_ppt_cards (provider_set_id);

alter table public.pokemon_ppt_cards enable row level security;
revoke all on public.pokemon_ppt_cards from anon, authenticated;

create table public.pokemon_ppt_prices (
  provider_card_id text not null,
  variant text not null default '',
  condition text not null default '',
  price_type text not null default '',
  company text not null default '',
  grade text not null default '',
  low_price numeric,
  market_price numeric,
  currency text not null default 'USD',
  raw_payload jsonb,
  last_synced_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  primary key (provider_card_id, variant, condition, price_type, company, grade)
);
comment on table public.pokemon_ppt_prices is 'One row for each price point of a card.';

alter table public.pokemon_ppt_prices enable row level security;
revoke all on public.pokemon_ppt_prices from anon, authenticated;

create table public.pokemon_ppt_price_history (
  provider_card_id text not null,
  -- Text, since the provider may send a timestamp.
  date text not null,
  variant text not null default '',
  condition text not null default '',
  price_type text not null default '',
  company text not null default '',
  grade text not null default '',
  price numeric,
  currency text not null default 'USD',
  raw_payload jsonb,
  primary key (provider_card_id, date, variant, condition, price_type, company, grade)
);
comment on table public.pokemon_ppt_price_history is 'One row for each date and price series of a card.';

alter table public.pokemon_ppt_price_history enable row level security;
revoke all on public.pokemon_ppt_price_history from anon, authenticated;

create table public.pokemon_ppt_pop_reports (
  provider_card_id text not null,
  company text not null default '',
  grade text not null default '',
  population integer,
  raw_payload jsonb,
  last_synced_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  primary key (provider_card_id, company, grade)
);
comment on table public.pokemon_ppt_pop_reports is 'How many copies each company has given each grade.';

alter table public.pokemon_ppt_pop_reports enable row level security;
revoke all on public.pokemon_ppt_pop_reports from anon, authenticated;

create table public.pokemon_ppt_sync_jobs (
  id uuid primary key default gen_random_uuid(),
  job_type text not null
    check (job_type in ('sets_catalog', 'cards_by_set', 'card_details', 'price_history', 'pop_reports')),
  status text not null check (status in ('running', 'success', 'error')),
  target text,
  dry_run boolean not null default false,
  started_at timestamptz,
  finished_at timestamptz,
  error_message text,
  sets_found integer not null default 0,
  cards_imported integer not null default 0,
  prices_imported integer not null default 0,
  history_imported integer not null default 0,
  pop_reports_imported integer not null default 0,
  credits_estimated integer not null default 0,
  raw_summary jsonb,
  created_at timestamptz not null default now()
);
comment on table public.pokemon_ppt_sync_jobs is 'One row for each sync that an admin started.';

create index on public.pokemon_ppt_sync_jobs (created_at desc);

alter table public.pokemon_ppt_sync_jobs enable row level security;
revoke all on public.pokemon_ppt_sync_jobs from anon, authenticated;
