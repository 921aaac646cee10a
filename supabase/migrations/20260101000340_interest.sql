-- The interests of members: signals such as visits, and the profile that is computed from them.

create table public.user_interest_signals (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  signal_type text not null
    check (signal_type in ('view_listing', 'view_auction', 'view_lf', 'watch_card', 'watch_lf', 'follow_seller')),
  target_id uuid,
  game text check (char_length(game) <= 60),
  category text check (char_length(category) <= 60),
  set_name text check (char_length(set_name) <= 200),
  meta jsonb check (jsonb_typeof(meta) = 'object' and octet_length(meta::text) <= 2000),
  created_at timestamptz not null default now()
);
create index user_interest_signals_user_idx on public.user_interest_signals (user_id, created_at desc);

alter table public.user_interest_signals enable row level security;
revoke all on public.user_interest_signals from anon, authenticated;
grant insert (user_id, signal_type, target_id, game, category, set_name, meta)
  on public.user_interest_signals to authenticated;
create policy "users leave their own signals" on public.user_interest_signals
  for insert to authenticated with check (user_id = (select auth.uid()));

create table public.user_interest_profile (
  user_id uuid primary key references public.profiles (id) on delete cascade,
  top_games text[] not null default '{}',
  top_categories text[] not null default '{}',
  top_sets text[] not null default '{}',
  total_signals integer not null default 0,
  updated_at timestamptz not null default now()
);
comment on table public.user_interest_profile is
  'A member''s interests according to their latest 300 signals, the strongest first.';

alter table public.user_interest_profile enable row level security;
revoke all on public.user_interest_profile from anon, authenticated;
grant select on public.user_interest_profile to authenticated;
create policy "users read their own profile" on public.user_interest_profile
  for select to authenticated using (user_id = (select auth.uid()));

-- Definer: clients may neither read signals nor write the profile. A watch or follow weighs as much as three visits.
create function private.update_interest_profile() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  with latest as (
    select s.game, s.category, s.set_name, case when s.signal_type like 'view_%' then 1 else 3 end as weight
    from public.user_interest_signals s
    where s.user_id = new.user_id order by s.created_at desc limit 300
  ), ranked as (
    select kind, value, row_number() over (partition by kind order by sum(weight) desc, value) as place
    from latest, lateral (values ('game', game), ('category', category), ('set', set_name)) as v (kind, value)
    where value is not null
    group by kind, value
  )
  insert into public.user_interest_profile as p (user_id, top_games, top_categories, top_sets, total_signals)
  select new.user_id,
    coalesce(array_agg(value order by place) filter (where kind = 'game'), '{}'),
    coalesce(array_agg(value order by place) filter (where kind = 'category'), '{}'),
    coalesce(array_agg(value order by place) filter (where kind = 'set'), '{}'),
    1
  from ranked where place <= 5
  on conflict (user_id) do update set
    top_games = excluded.top_games, top_categories = excluded.top_categories, top_sets = excluded.top_sets,
    total_signals = p.total_signals + 1, updated_at = now();
  return null;
end $$;
revoke execute on function private.update_interest_profile() from public;
create trigger update_profile after insert on public.user_interest_signals
  for each row execute function private.update_interest_profile();
