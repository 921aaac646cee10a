-- Grading upside: Pokémon cards whose PSA 10 price is far above their raw price. Admins generate snapshots of them.
-- Only the server reads and writes these tables: it decides what the public may see.

create table public.insight_grading_upside_runs (
  id uuid primary key default gen_random_uuid(),
  category text not null check (category in ('premium', 'hidden')),
  status text not null default 'running' check (status in ('running', 'success', 'error')),
  started_at timestamptz not null default now(),
  finished_at timestamptz,
  settings_snapshot jsonb,
  fx_rate numeric,
  cards_scanned integer not null default 0,
  cards_eligible integer not null default 0,
  cards_excluded integer not null default 0,
  results_count integer not null default 0,
  exclusion_breakdown jsonb,
  error_message text,
  check (cards_scanned = cards_eligible + cards_excluded)
);
comment on table public.insight_grading_upside_runs is 'One generation of one category. Runs are never deleted.';

create index on public.insight_grading_upside_runs (started_at desc);

alter table public.insight_grading_upside_runs enable row level security;
revoke all on public.insight_grading_upside_runs from anon, authenticated;

create table public.insight_grading_upside_results (
  run_id uuid not null references public.insight_grading_upside_runs (id) on delete cascade,
  rank integer not null check (rank between 1 and 50),
  category text not null check (category in ('premium', 'hidden')),
  scrydex_card_id text not null,
  holvane_card_id text,
  card_name text,
  card_number text,
  rarity text,
  expansion_name text,
  expansion_code text,
  language text,
  variant text,
  image_url text,
  raw_reference_usd numeric not null,
  raw_reference_php numeric not null,
  psa10_reference_usd numeric not null,
  psa10_reference_php numeric not null,
  grading_cost_php numeric not null default 0,
  shipping_handling_php numeric not null default 0,
  selling_fee_percent numeric not null default 0,
  selling_fee_php numeric not null default 0,
  estimated_total_cost_php numeric not null,
  estimated_net_upside_php numeric not null,
  estimated_upside_percent numeric not null,
  multiplier numeric not null,
  confidence text not null check (confidence in ('high', 'medium', 'low')),
  notes text,
  raw_last_synced_at timestamptz,
  psa10_last_synced_at timestamptz,
  primary key (run_id, rank)
);
comment on table public.insight_grading_upside_results is
  'The ranked cards of a successful run, with the unrounded peso values of that moment.';

alter table public.insight_grading_upside_results enable row level security;
revoke all on public.insight_grading_upside_results from anon, authenticated;

create table public.insight_grading_upside_settings (
  id boolean primary key default true check (id),
  visibility text check (visibility in ('hidden', 'admin', 'public')),
  scope text check (scope in ('current_year', 'last_12_months', 'all_time')),
  stale_days integer check (stale_days between 1 and 365),
  updated_at timestamptz not null default now(),
  min_raw_php numeric,
  min_psa10_php numeric,
  min_net_upside_php numeric,
  max_results integer check (max_results between 1 and 50),
  ranking_method text check (ranking_method in ('net_upside', 'upside_pct', 'multiplier', 'psa10_value')),
  low_confidence_visibility text check (low_confidence_visibility in ('hide', 'below', 'admin')),
  published_run_id uuid references public.insight_grading_upside_runs (id) on delete set null,
  hidden_min_raw_php numeric,
  hidden_max_raw_php numeric,
  hidden_min_psa10_php numeric,
  hidden_min_net_upside_php numeric,
  hidden_max_results integer check (hidden_max_results between 1 and 50),
  hidden_ranking_method text check (hidden_ranking_method in ('net_upside', 'upside_pct', 'multiplier', 'psa10_value')),
  hidden_low_confidence_visibility text check (hidden_low_confidence_visibility in ('hide', 'below', 'admin')),
  hidden_published_run_id uuid references public.insight_grading_upside_runs (id) on delete set null
);
comment on table public.insight_grading_upside_settings is
  'One row. Null means the app''s default. Columns that start with hidden_ are for the category "hidden", the same '
  'columns without that prefix for "premium".';

alter table public.insight_grading_upside_settings enable row level security;
revoke all on public.insight_grading_upside_settings from anon, authenticated;

insert into public.insight_grading_upside_settings default values;

-- Stores the results of a run, marks it as successful and publishes it in one transaction, so that the public never
-- gets half a snapshot.
create function public.publish_grading_upside_run(
  run uuid, results jsonb, scanned integer, eligible integer, exclusion jsonb
) returns void
language plpgsql set search_path = '' as $$
declare
  run_category text;
begin
  update public.insight_grading_upside_runs
  set status = 'success', finished_at = now(), cards_scanned = scanned, cards_eligible = eligible,
    cards_excluded = (select sum(value::integer) from jsonb_each_text(exclusion)),
    results_count = jsonb_array_length(results), exclusion_breakdown = exclusion
  where id = run and status = 'running'
  returning category into run_category;
  if not found then
    raise exception 'This run has already ended.';
  end if;

  insert into public.insight_grading_upside_results
  select stored.*
  from jsonb_array_elements(results) as result,
    jsonb_populate_record(null::public.insight_grading_upside_results, result || jsonb_build_object('run_id', run)) as stored;

  update public.insight_grading_upside_settings
  set published_run_id = case run_category when 'premium' then run else published_run_id end,
    hidden_published_run_id = case run_category when 'hidden' then run else hidden_published_run_id end,
    updated_at = now()
  where id;
  if not found then
    raise exception 'The settings of the insights are missing.';
  end if;
end
$$;
revoke all on function public.publish_grading_upside_run from public, anon, authenticated;
