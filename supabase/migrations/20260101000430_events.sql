-- Community events: tournaments, trade nights and shows, posted by members whom staff have checked.

create table public.events (
  id uuid primary key default gen_random_uuid(),
  organizer_id uuid not null references public.profiles (id) on delete cascade,
  title text not null check (btrim(title) <> '' and char_length(title) <= 200),
  description text check (char_length(description) <= 5000),
  event_type text not null check (event_type in ('tournament', 'trade_night', 'card_show', 'live_break',
    'community_meetup', 'store_event', 'prerelease')),
  -- A date that no browser can read, such as "infinity", would break the calendar for everybody.
  starts_at timestamptz not null check (starts_at between '1970-01-01Z' and '9999-01-01Z'),
  ends_at timestamptz check (ends_at between '1970-01-01Z' and '9999-01-01Z'),
  region text not null check (region in ('NCR', 'Cebu', 'Davao', 'Iloilo', 'Pampanga', 'Cavite', 'Laguna', 'Baguio',
    'CDO', 'Online', 'Other')),
  city text check (char_length(city) <= 200),
  venue text check (char_length(venue) <= 200),
  external_url text check (char_length(external_url) <= 2000),
  entry_fee numeric(12, 2) check (abs(entry_fee) <= 100000000),
  status text not null default 'approved' check (status in ('approved', 'removed')),
  created_at timestamptz not null default now(),
  check (ends_at >= starts_at)
);
comment on table public.events is
  'Events are public immediately. The operator takes one down by setting its status to removed.';
comment on column public.events.external_url is
  'Stored as typed and unchecked: pages must check it before they use it as a link.';
create index events_upcoming_idx on public.events (status, starts_at);
create index events_region_idx on public.events (status, region, starts_at);
create index events_organizer_idx on public.events (organizer_id);

-- Whether the caller may post events. The events page uses this to show or hide its form, and the trigger on `events`
-- uses it to refuse new rows.
create function public.can_create_events() returns boolean
language sql stable set search_path = '' as $$
  select private.is_staff() or exists (
    select from public.profiles p
    where p.id = auth.uid() and not p.banned and (p.verified or p.seller_tier in ('trusted', 'hv_verified', 'partner')
      or exists (select from public.breaker_access a where a.user_id = p.id)))
$$;

create function private.start_event() returns trigger
language plpgsql set search_path = '' as $$
begin
  if not public.can_create_events() then
    perform public.require_not_banned();
    raise exception 'Only verified sellers, breakers and staff can post events.' using errcode = '42501';
  end if;
  return new;
end $$;
create trigger start_event before insert on public.events
  for each row when (private.is_client_request()) execute function private.start_event();

alter table public.events enable row level security;
revoke all on public.events from anon, authenticated;
grant select on public.events to anon, authenticated;
grant insert (id, organizer_id, title, description, event_type, starts_at, ends_at, region, city, venue, external_url,
  entry_fee) on public.events to authenticated;
create policy "everyone sees approved events" on public.events for select using (status = 'approved');
create policy "organizers post as themselves" on public.events
  for insert to authenticated with check (organizer_id = (select auth.uid()));

create table public.event_reports (
  id uuid primary key default gen_random_uuid(),
  event_id uuid not null references public.events (id) on delete cascade,
  reporter_id uuid not null references public.profiles (id) on delete cascade,
  reason text not null check (char_length(reason) between 1 and 2000),
  created_at timestamptz not null default now()
);
comment on table public.event_reports is 'Members'' reports of events. Staff are notified; no page shows them.';
create index event_reports_event_idx on public.event_reports (event_id);
create index event_reports_reporter_idx on public.event_reports (reporter_id);
create trigger a_refuse_banned before insert on public.event_reports
  for each row when (private.is_client_request()) execute function private.refuse_banned();

alter table public.event_reports enable row level security;
revoke all on public.event_reports from anon, authenticated;
grant select, insert (id, event_id, reporter_id, reason) on public.event_reports to authenticated;
create policy "staff read reports" on public.event_reports
  for select to authenticated using ((select private.is_staff()));
create policy "users report as themselves" on public.event_reports
  for insert to authenticated with check (reporter_id = (select auth.uid()));

-- Definer: reporters may not write notifications of others.
create function private.notify_about_event_report() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.notify(private.staff_to_notify('super_admin', 'admin', 'moderator'), 'admin_open_report',
    'Event reported: ' || (select e.title from public.events e where e.id = new.event_id), new.reason, '/events');
  return null;
end $$;
revoke execute on function private.notify_about_event_report() from public;
create trigger notify_staff after insert on public.event_reports
  for each row execute function private.notify_about_event_report();
