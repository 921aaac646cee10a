-- Moderation of listings and their sellers: reports, strikes, the audit log, and what people search for.

create table public.reports (
  id uuid primary key default gen_random_uuid(),
  -- No foreign key, so that reports keep the id of a deleted listing and can still be grouped by it.
  listing_id uuid,
  reporter_id uuid references public.profiles (id) on delete set null,
  reason text not null check (reason in ('counterfeit', 'misleading', 'prohibited', 'scam', 'other')),
  details text check (char_length(details) <= 5000),
  status text not null default 'open' check (status in ('open', 'resolved')),
  escalated boolean not null default false,
  priority text check (priority in ('low', 'normal', 'high', 'urgent')),
  created_at timestamptz not null default now()
);
comment on table public.reports is 'Reports of listings. They outlive the listing that they are about.';
create index reports_listing_idx on public.reports (listing_id, created_at desc);
create index reports_newest_idx on public.reports (created_at desc);
create index reports_open_idx on public.reports (escalated desc, created_at desc) where status = 'open';
create trigger a_refuse_banned before insert on public.reports
  for each row when (private.is_client_request()) execute function private.refuse_banned();

alter table public.reports enable row level security;
revoke all on public.reports from anon, authenticated;
grant select on public.reports to authenticated;
-- A report starts open and unescalated, because a client can set nothing else.
grant insert (id, listing_id, reporter_id, reason, details) on public.reports to authenticated;
grant update (status) on public.reports to authenticated;
create policy "users report listings that they can see" on public.reports
  for insert to authenticated with check (
    reporter_id = (select auth.uid()) and exists (select 1 from public.listings l where l.id = listing_id));
create policy "staff read reports" on public.reports
  for select to authenticated using ((select private.is_staff()));
create policy "staff resolve reports" on public.reports
  for update to authenticated using ((select private.is_staff()));

-- Searches ----------------------------------------------------------------------------------------------------------

create table public.search_events (
  id uuid primary key default gen_random_uuid(),
  query text not null check (char_length(query) between 1 and 120),
  user_id uuid references public.profiles (id) on delete set null,
  created_at timestamptz not null default now()
);
create index search_events_created_at_idx on public.search_events (created_at desc);

alter table public.search_events enable row level security;
revoke all on public.search_events from anon, authenticated;
grant insert (query, user_id) on public.search_events to anon, authenticated;
grant select on public.search_events to authenticated;
create policy "searches are logged without a name or with one's own" on public.search_events
  for insert with check (user_id is null or user_id = (select auth.uid()));
create policy "admins read searches" on public.search_events
  for select to authenticated using ((select public.is_admin()));

-- Audit log ---------------------------------------------------------------------------------------------------------

create table public.moderation_logs (
  id uuid primary key default gen_random_uuid(),
  admin_id uuid references public.profiles (id) on delete set null,
  action text not null check (char_length(action) between 1 and 100),
  target_type text not null check (char_length(target_type) between 1 and 100),
  target_id text check (char_length(target_id) <= 100),
  notes text check (char_length(notes) <= 5000),
  created_at timestamptz not null default now()
);
comment on table public.moderation_logs is
  'The log of staff actions. Only functions write it, so that nobody can log an action under another name.';
create index moderation_logs_created_at_idx on public.moderation_logs (created_at desc);

alter table public.moderation_logs enable row level security;
revoke all on public.moderation_logs from anon, authenticated;
grant select on public.moderation_logs to authenticated;
create policy "admins read the log" on public.moderation_logs
  for select to authenticated using ((select public.is_admin()));

-- Strikes -----------------------------------------------------------------------------------------------------------

create table public.seller_strikes (
  id uuid primary key default gen_random_uuid(),
  seller_id uuid not null references public.profiles (id) on delete cascade,
  listing_id uuid references public.listings (id) on delete set null,
  severity text not null check (severity in ('minor', 'major', 'critical')),
  reason text not null check (btrim(reason) <> '' and char_length(reason) <= 2000),
  notes text check (char_length(notes) <= 5000),
  issued_by uuid references public.profiles (id) on delete set null,
  created_at timestamptz not null default now()
);
create index seller_strikes_seller_idx on public.seller_strikes (seller_id);
create index seller_strikes_listing_idx on public.seller_strikes (listing_id) where listing_id is not null;
create index seller_strikes_created_at_idx on public.seller_strikes (created_at desc);

alter table public.seller_strikes enable row level security;
revoke all on public.seller_strikes from anon, authenticated;
grant select on public.seller_strikes to authenticated;
create policy "admins read strikes" on public.seller_strikes
  for select to authenticated using ((select public.is_admin()));

-- Functions for staff -----------------------------------------------------------------------------------------------

-- Definer, like the two below: no client may make these changes directly. The logged actor is always the caller.
create function public.log_admin_action(_action text, _target_type text, _target_id text, _notes text default null)
returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not private.is_staff() then
    raise exception 'Staff access required' using errcode = '42501';
  end if;
  perform private.require_length('The action', _action, 100, 1);
  perform private.require_length('The target type', _target_type, 100, 1);
  perform private.require_length('The target', _target_id, 100);
  perform private.require_length('The note', _notes, 5000);
  insert into public.moderation_logs (admin_id, action, target_type, target_id, notes)
  values (auth.uid(), _action, _target_type, _target_id, nullif(btrim(_notes), ''));
end $$;

-- Adds a strike, and returns the seller's new number of strikes. The third one flags the account. The console chooses
-- the id, so that a retry doesn't add a second strike.
create function public.add_seller_strike(
  _seller_id uuid, _reason text, _severity text, _listing_id uuid default null, _notes text default null,
  _id uuid default gen_random_uuid()
) returns integer
language plpgsql security definer set search_path = '' as $$
declare
  total integer;
begin
  if not private.is_staff() then
    raise exception 'Staff access required' using errcode = '42501';
  end if;
  perform private.require_length('A reason', _reason, 2000, 1);
  perform private.require_length('The note', _notes, 5000);
  if (_severity in ('minor', 'major', 'critical')) is not true then
    raise exception 'Choose how severe the strike is.';
  elsif _listing_id is not null and not exists (select 1 from public.listings l where l.id = _listing_id) then
    raise exception 'This listing no longer exists.';
  end if;
  update public.profiles
  set strike_count = strike_count + 1, reputation_flagged = reputation_flagged or strike_count + 1 >= 3
  where id = _seller_id
  returning strike_count into total;
  if not found then
    raise exception 'This seller no longer exists.';
  end if;
  insert into public.seller_strikes (id, seller_id, listing_id, severity, reason, notes, issued_by)
  values (_id, _seller_id, _listing_id, _severity, _reason, nullif(btrim(_notes), ''), auth.uid());
  perform public.log_admin_action('seller_strike', 'profile', _seller_id::text, _reason);
  return total;
end $$;

create function public.escalate_report(_report_id uuid, _priority text) returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not private.is_staff() then
    raise exception 'Staff access required' using errcode = '42501';
  end if;
  if (_priority in ('low', 'normal', 'high', 'urgent')) is not true then
    raise exception 'Choose a priority.';
  end if;
  update public.reports set escalated = true, priority = _priority where id = _report_id and status = 'open';
  if not found then
    raise exception 'This report is no longer open.';
  end if;
  perform public.log_admin_action('report_escalated', 'report', _report_id::text, 'Priority: ' || _priority);
end $$;

revoke execute on function public.log_admin_action(text, text, text, text) from public, anon;
grant execute on function public.log_admin_action(text, text, text, text) to authenticated;
revoke execute on function public.add_seller_strike(uuid, text, text, uuid, text, uuid) from public, anon;
grant execute on function public.add_seller_strike(uuid, text, text, uuid, text, uuid) to authenticated;
revoke execute on function public.escalate_report(uuid, text) from public, anon;
grant execute on function public.escalate_report(uuid, text) to authenticated;
