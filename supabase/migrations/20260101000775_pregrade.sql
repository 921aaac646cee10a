-- Pre-grading: the stored scans with their monthly allowance, and what staff collect to calibrate the AI.

create table public.pregrade_scans (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null default auth.uid() references public.profiles (id) on delete cascade,
  scan_type text not null default 'free' check (scan_type in ('free', 'admin')),
  month_key text not null default to_char(now() at time zone 'UTC', 'YYYY-MM'),
  metadata jsonb not null default '{}' check (jsonb_typeof(metadata) = 'object'),
  -- Reading any key of `metadata` decompresses all its photos, so the history reads this copy without them.
  listed_metadata jsonb not null generated always as (metadata - 'calibration') stored,
  review_status text check (review_status in ('reviewed', 'ground_truth')),
  reviewed_at timestamptz,
  reviewed_by uuid references public.profiles (id) on delete set null,
  created_at timestamptz not null default now(),
  deleted_at timestamptz,
  -- The AI call of this scan, which counts against the allowance until the scan itself does.
  call_id uuid,
  constraint pregrade_scans_result_size check (octet_length(listed_metadata::text) <= 400000),
  -- Room for eighteen photos of six million characters each.
  constraint pregrade_scans_photos_size check (octet_length(metadata ->> 'calibration') <= 109000000),
  constraint pregrade_scans_photos_of_admins check (scan_type = 'admin' or not metadata ? 'calibration')
);
comment on table public.pregrade_scans is
  'One analysis of a card. A deleted scan stays as an empty row, so that it still counts against its month.';
create index pregrade_scans_history_idx on public.pregrade_scans (user_id, created_at desc);
create index pregrade_scans_reviewed_by_idx on public.pregrade_scans (reviewed_by) where reviewed_by is not null;

create function private.count_pregrade_scan() returns trigger
language plpgsql set search_path = '' as $$
begin
  if auth.uid() is null then
    return new;
  end if;
  if public.is_admin() then
    new.scan_type := 'admin';
    return new;
  end if;

  perform pg_advisory_xact_lock(hashtextextended('scans of ' || new.user_id, 0));
  if (
    select count(*) from public.pregrade_scans
    where user_id = new.user_id and month_key = new.month_key and scan_type = 'free'
  ) >= 5 then
    raise exception 'MONTHLY_LIMIT_REACHED';
  end if;
  return new;
end $$;
create trigger count_scan before insert on public.pregrade_scans
  for each row execute function private.count_pregrade_scan();

alter table public.pregrade_scans enable row level security;
revoke all on public.pregrade_scans from anon, authenticated;
-- The database sets owner, time, month and type, and a row changes only through the functions below.
grant select, insert (id, metadata, call_id) on public.pregrade_scans to authenticated;
create policy "users see their own scans" on public.pregrade_scans
  for select to authenticated using (user_id = (select auth.uid()));
create policy "users store their own scans" on public.pregrade_scans
  for insert to authenticated with check (user_id = (select auth.uid()));

-- Definer: a client that could update `metadata` could rewrite a result.
create function public.delete_pregrade_scan(scan_id uuid) returns void
language sql security definer set search_path = '' as $$
  update public.pregrade_scans set metadata = '{}', deleted_at = now()
  where id = scan_id and user_id = auth.uid() and deleted_at is null
$$;

-- Stores the borders that the owner of a scan has corrected on one side, and returns those that the AI has found. A
-- single statement does both, so that no side is lost if two are saved concurrently. Definer: clients may not update
-- `metadata`.
create function public.refine_pregrade_centering(scan_id uuid, side text, guides jsonb) returns jsonb
language plpgsql security definer set search_path = '' as $$
declare
  analysed jsonb;
begin
  if not coalesce(
    side in ('front', 'back') and jsonb_typeof(guides) = 'object' and octet_length(guides::text) <= 1000, false
  ) then
    raise exception 'These are not the borders of a card side.';
  end if;

  update public.pregrade_scans
  set metadata = metadata || jsonb_build_object(
    'centeringRefinements',
    case jsonb_typeof(listed_metadata -> 'centeringRefinements')
      when 'object' then listed_metadata -> 'centeringRefinements' else '{}'
    end || jsonb_build_object(side, guides),
    'centeringRefinedAt', to_char(now() at time zone 'UTC', 'YYYY-MM-DD"T"HH24:MI:SS.MS"Z"'))
  where id = scan_id and user_id = auth.uid() and deleted_at is null
  returning listed_metadata -> 'analysis' -> 'centeringGuides' -> side into analysed;
  if not found then
    raise exception 'Scan not found.';
  end if;
  return analysed;
end $$;

-- Definer: admins review any scan, but may read only their own. A null status clears the review.
create function public.review_pregrade_scan(scan_id uuid, status text default null) returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not public.is_admin() then
    raise exception 'Ground-truth review is restricted to staff.';
  elsif status not in ('reviewed', 'ground_truth') then
    raise exception 'There is no such review status.';
  end if;
  update public.pregrade_scans
  set review_status = status,
    reviewed_by = case when status is not null then auth.uid() end,
    reviewed_at = case when status is not null then now() end
  where id = scan_id;
end $$;

revoke execute on function
  public.delete_pregrade_scan, public.refine_pregrade_centering, public.review_pregrade_scan from public, anon;
grant execute on function
  public.delete_pregrade_scan, public.refine_pregrade_centering, public.review_pregrade_scan to authenticated;

-- Calls of the AI ---------------------------------------------------------------------------------------------------

create table public.pregrade_calls (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  is_running_scan boolean not null,
  started_at timestamptz not null default now()
);
comment on table public.pregrade_calls is
  'The latest calls of the AI. A member''s next call deletes those older than an hour. No client may read them: with '
  'the id of a running call, members could end it early and so exceed their allowance.';
create index pregrade_calls_user_idx on public.pregrade_calls (user_id);

alter table public.pregrade_calls enable row level security;
revoke all on public.pregrade_calls from anon, authenticated;

-- Refuses a call of the AI that is over the member's limits, and records any other. The server asks before each call,
-- since it costs money even if it doesn't count against the allowance. Definer: members may not write their calls.
create function public.start_pregrade_call(is_scan boolean) returns uuid
language plpgsql security definer set search_path = '' as $$
declare
  caller constant uuid := auth.uid();
  call_id uuid;
begin
  perform public.require_not_banned();
  perform pg_advisory_xact_lock(hashtextextended('scans of ' || caller, 0));
  delete from public.pregrade_calls c where c.user_id = caller and c.started_at <= now() - interval '1 hour';
  if not public.is_admin() then
    if is_scan and (
      select count(*) from public.pregrade_scans s
      where s.user_id = caller and s.month_key = to_char(now() at time zone 'UTC', 'YYYY-MM') and s.scan_type = 'free'
    ) + (
      -- Older calls don't count: a server that crashed never ended them.
      select count(*) from public.pregrade_calls c
      where c.user_id = caller and c.is_running_scan and c.started_at > now() - interval '10 minutes'
        and not exists (select from public.pregrade_scans s where s.user_id = caller and s.call_id = c.id)
    ) >= 5 then
      raise exception 'MONTHLY_LIMIT_REACHED';
    elsif (select count(*) from public.pregrade_calls c where c.user_id = caller) >= 60 then
      raise exception 'You have scanned a lot of cards in the last hour. Please try again later.';
    end if;
  end if;
  insert into public.pregrade_calls (user_id, is_running_scan) values (caller, is_scan) returning id into call_id;
  return call_id;
end $$;

-- Stops counting a call against the allowance. By now, its scan has either been saved, and is counted instead, or it
-- has failed and doesn't count. Definer: members may not write their calls.
create function public.end_pregrade_call(call_id uuid) returns void
language sql security definer set search_path = '' as $$
  update public.pregrade_calls set is_running_scan = false where id = call_id and user_id = auth.uid()
$$;

revoke execute on function public.start_pregrade_call, public.end_pregrade_call from public, anon;
grant execute on function public.start_pregrade_call, public.end_pregrade_call to authenticated;

-- Border calibration ------------------------------------------------------------------------------------------------

create table public.pregrade_centering_calibration (
  id uuid primary key default gen_random_uuid(),
  scan_id uuid not null references public.pregrade_scans (id) on delete cascade,
  user_id uuid not null references public.profiles (id) on delete cascade,
  side text not null check (side in ('front', 'back')),
  ai_guides jsonb check (octet_length(ai_guides::text) <= 4000),
  user_guides jsonb not null check (octet_length(user_guides::text) <= 1000),
  ratios jsonb not null check (octet_length(ratios::text) <= 1000),
  created_at timestamptz not null default now()
);
comment on table public.pregrade_centering_calibration is
  'Borders of card sides as the AI has found them, and as the owners of the scans have corrected them. No client '
  'reads it.';
create index pregrade_centering_calibration_scan_idx on public.pregrade_centering_calibration (scan_id);
create index pregrade_centering_calibration_user_idx on public.pregrade_centering_calibration (user_id);

alter table public.pregrade_centering_calibration enable row level security;
revoke all on public.pregrade_centering_calibration from anon, authenticated;
grant insert (scan_id, user_id, side, ai_guides, user_guides, ratios)
  on public.pregrade_centering_calibration to authenticated;
create policy "users record the borders of their own scans" on public.pregrade_centering_calibration
  for insert to authenticated with check (
    user_id = (select auth.uid())
    and exists (
      select from public.pregrade_scans scan
      where scan.id = scan_id and scan.user_id = (select auth.uid()) and scan.deleted_at is null));

-- Feedback ----------------------------------------------------------------------------------------------------------

create table public.pregrade_feedback (
  id uuid primary key default gen_random_uuid(),
  scan_id uuid not null references public.pregrade_scans (id) on delete cascade,
  reviewer_id uuid references public.profiles (id) on delete set null,
  accuracy text not null check (accuracy in ('accurate', 'too_strict', 'too_lenient')),
  missed_flags text[] not null default '{}' check (
    cardinality(missed_flags) <= 8
    and missed_flags <@ '{whitening, dent, scratch, surface_damage, tear, edge_wear, corner_damage, centering}'),
  false_positive_flags text[] not null default '{}' check (
    cardinality(false_positive_flags) <= 4 and false_positive_flags <@ '{whitening, dent, scratch, surface_damage}'),
  notes text check (char_length(notes) <= 2000),
  created_at timestamptz not null default now()
);
comment on table public.pregrade_feedback is 'An admin''s verdict on how well the AI read a card. Never changed.';
create index pregrade_feedback_scan_idx on public.pregrade_feedback (scan_id, created_at desc);
create index pregrade_feedback_reviewer_idx on public.pregrade_feedback (reviewer_id);

alter table public.pregrade_feedback enable row level security;
revoke all on public.pregrade_feedback from anon, authenticated;
grant select, insert (id, scan_id, reviewer_id, accuracy, missed_flags, false_positive_flags, notes)
  on public.pregrade_feedback to authenticated;
create policy "admins read the feedback" on public.pregrade_feedback
  for select to authenticated using ((select public.is_admin()));
create policy "admins give feedback as themselves" on public.pregrade_feedback
  for insert to authenticated with check ((select public.is_admin()) and reviewer_id = (select auth.uid()));
