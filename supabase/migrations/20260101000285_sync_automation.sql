-- The scheduled price passes: their settings, and the result of the last pass. Only the server uses these tables.

create table public.pokemon_scrydex_settings (
  id boolean primary key default true check (id),
  -- Settings of the priority lane.
  auto_sync_interval text not null default 'off'
    check (auto_sync_interval in ('off', '12h', 'daily', '3d', '7d', '14d')),
  max_cards_per_run integer not null default 200 check (max_cards_per_run between 1 and 1000),
  max_requests_per_run integer not null default 8 check (max_requests_per_run between 1 and 50),
  daily_request_cap integer not null default 60 check (daily_request_cap between 1 and 1000),
  requests_today integer not null default 0,
  requests_today_date text,
  auto_sync_in_progress boolean not null default false,
  auto_sync_started_at timestamptz,
  next_auto_sync_at timestamptz,
  last_auto_sync_at timestamptz,
  consecutive_failures integer not null default 0,
  last_error text,
  last_result jsonb,
  emergency_paused boolean not null default false,
  -- Settings of the older lane.
  older_auto_sync_interval text not null default 'off'
    check (older_auto_sync_interval in ('off', '12h', 'daily', '3d', '7d', '14d')),
  older_max_cards_per_run integer not null default 200 check (older_max_cards_per_run between 1 and 1000),
  older_max_requests_per_run integer not null default 8 check (older_max_requests_per_run between 1 and 50),
  older_daily_request_cap integer not null default 60 check (older_daily_request_cap between 1 and 1000),
  older_requests_today integer not null default 0,
  older_requests_today_date text,
  older_auto_sync_in_progress boolean not null default false,
  older_auto_sync_started_at timestamptz,
  older_next_auto_sync_at timestamptz,
  older_last_auto_sync_at timestamptz,
  older_consecutive_failures integer not null default 0,
  older_last_error text,
  older_last_result jsonb,
  older_emergency_paused boolean not null default false,
  updated_at timestamptz not null default now(),
  updated_by uuid references public.profiles (id) on delete set null
);
comment on table public.pokemon_scrydex_settings is
  'One row, with every setting once for each of the two lanes. The column sync_lane of an expansion names its lane.';

create index on public.pokemon_scrydex_settings (updated_by);

alter table public.pokemon_scrydex_settings enable row level security;
revoke all on public.pokemon_scrydex_settings from anon, authenticated;

insert into public.pokemon_scrydex_settings default values;

create table public.riftbound_scrydex_settings (
  id boolean primary key default true check (id),
  auto_price_interval text not null default 'off'
    check (auto_price_interval in ('off', '12h', 'daily', '3d', '7d')),
  max_cards_per_run integer not null default 150 check (max_cards_per_run between 1 and 500),
  max_requests_per_run integer not null default 6 check (max_requests_per_run between 1 and 30),
  daily_request_cap integer not null default 40 check (daily_request_cap between 1 and 500),
  requests_today integer not null default 0,
  requests_today_date text,
  auto_sync_in_progress boolean not null default false,
  auto_sync_started_at timestamptz,
  next_auto_sync_at timestamptz,
  last_auto_sync_at timestamptz,
  consecutive_failures integer not null default 0,
  last_error text,
  last_result jsonb,
  emergency_paused boolean not null default false,
  include_latest_sets boolean not null default false,
  -- Unused: no page sets it, and no pass reads it.
  auto_catalog_interval text not null default 'off' check (auto_catalog_interval in ('off', 'weekly')),
  updated_at timestamptz not null default now(),
  updated_by uuid references public.profiles (id) on delete set null
);
comment on table public.riftbound_scrydex_settings is 'One row: the settings of the Riftbound price pass.';

create index on public.riftbound_scrydex_settings (updated_by);

alter table public.riftbound_scrydex_settings enable row level security;
revoke all on public.riftbound_scrydex_settings from anon, authenticated;

insert into public.riftbound_scrydex_settings default values;

-- Adds requests to a pass's count for the day. The database adds them up, since a forced and a scheduled pass may end
-- at the same time, and neither may overwrite the other's count.
create function public.count_scrydex_requests(_pass text, _day text, _requests integer) returns void
language plpgsql set search_path = '' as $$
begin
  case _pass
    when 'priority' then
      update public.pokemon_scrydex_settings
      set requests_today = _requests + case when requests_today_date = _day then requests_today else 0 end,
        requests_today_date = _day
      where id;
    when 'older' then
      update public.pokemon_scrydex_settings
      set older_requests_today = _requests + case when older_requests_today_date = _day then older_requests_today else 0 end,
        older_requests_today_date = _day
      where id;
    when 'riftbound' then
      update public.riftbound_scrydex_settings
      set requests_today = _requests + case when requests_today_date = _day then requests_today else 0 end,
        requests_today_date = _day
      where id;
  end case;
end
$$;
revoke all on function public.count_scrydex_requests from public, anon, authenticated;
grant execute on function public.count_scrydex_requests to service_role;

-- Stores a webhook event and its jobs in one transaction, so that the provider can send it again after an error.
create function public.record_scrydex_event(
  _event_name text, _expansion_ids text[], _payload jsonb, _event_id text default null
) returns void
language sql set search_path = '' as $$
  insert into public.pokemon_scrydex_webhook_events (scrydex_event_id, event_name, expansion_ids, raw_payload)
  values (_event_id, _event_name, _expansion_ids, _payload);
  insert into public.pokemon_scrydex_sync_jobs (job_type, status, expansion_id)
  select 'webhook:' || _event_name, 'queued', unnest(_expansion_ids);
$$;
revoke all on function public.record_scrydex_event from public, anon, authenticated;
grant execute on function public.record_scrydex_event to service_role;
