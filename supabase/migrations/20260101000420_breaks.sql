-- Live breaks: streams on other platforms, the breakers who may post them, and the applications to become one.

create table public.breaker_access (
  user_id uuid primary key references public.profiles (id) on delete cascade,
  verified boolean not null default false,
  approved_at timestamptz not null default now(),
  bio text check (char_length(bio) <= 500),
  favorite_games text[] not null default '{}'
    check (cardinality(favorite_games) <= 20 and char_length(array_to_string(favorite_games, '')) <= 500)
);
comment on table public.breaker_access is 'A row makes its user an approved breaker.';

alter table public.breaker_access enable row level security;
revoke all on public.breaker_access from anon, authenticated;
grant select on public.breaker_access to anon, authenticated;
grant insert (user_id), update (verified), delete on public.breaker_access to authenticated;
create policy "everyone sees who is a breaker" on public.breaker_access for select using (true);
create policy "admins grant, verify and revoke" on public.breaker_access
  for all to authenticated using ((select public.is_admin()));

-- Applications ------------------------------------------------------------------------------------------------------

create table public.breaker_applications (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null unique references public.profiles (id) on delete cascade,
  breaker_name text not null check (char_length(btrim(breaker_name)) >= 2 and char_length(breaker_name) <= 80),
  platform text not null check (platform in ('facebook', 'tiktok', 'youtube', 'twitch', 'other')),
  -- Staff open these links, so schemes such as "javascript:" aren't allowed.
  profile_url text not null check (profile_url ~* '^https?://\S+$' and char_length(profile_url) <= 2000),
  sample_url text check (sample_url ~* '^https?://\S+$' and char_length(sample_url) <= 2000),
  games text[] not null check (cardinality(games) between 1 and 8 and games <@ array['pokemon', 'one_piece',
    'weiss_schwarz', 'mtg', 'gundam', 'lorcana', 'union_arena', 'others']),
  follower_count integer check (follower_count >= 0),
  bio text not null check (char_length(btrim(bio)) >= 20 and char_length(bio) <= 500),
  status text not null default 'pending' check (status in ('pending', 'approved', 'rejected', 'suspended')),
  review_notes text check (char_length(review_notes) <= 2000),
  reviewed_by uuid references public.profiles (id) on delete set null,
  reviewed_at timestamptz,
  created_at timestamptz not null default now()
);
comment on table public.breaker_applications is
  'Applications and the decisions on them. The right to post breaks is in breaker_access.';
create index breaker_applications_status_idx on public.breaker_applications (status, created_at desc);

create function private.start_breaker_application() returns trigger
language plpgsql set search_path = '' as $$
begin
  perform public.require_not_banned();
  if exists (select from public.breaker_applications a where a.user_id = auth.uid()) then
    raise exception 'You have already applied.';
  end if;
  return new;
end $$;
create trigger start_application before insert on public.breaker_applications
  for each row when (private.is_client_request()) execute function private.start_breaker_application();

create trigger stamp_decision before update on public.breaker_applications
  for each row when (private.is_client_request()) execute function private.stamp_decision();

-- Definer: writes columns of breaker_access that no client may, and notifies other users than the caller.
create function private.follow_breaker_application() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if new.status = 'pending' then
    perform private.notify(private.staff_to_notify('super_admin', 'admin'), 'admin_breaker_application',
      'New breaker application', new.breaker_name, '/admin?tab=breakers', null, new.user_id);
    return null;
  elsif new.status = 'rejected' and old.status = 'approved' then
    raise exception 'This application was approved in the meantime. Suspend the breaker instead.';
  elsif new.status = 'approved' then
    insert into public.breaker_access (user_id, bio, favorite_games) values (new.user_id, new.bio, new.games)
    on conflict (user_id) do nothing;
  elsif new.status = 'suspended' then
    delete from public.breaker_access where user_id = new.user_id;
  end if;
  perform private.notify(array[new.user_id], 'breaker_application_' || new.status,
    case new.status
      when 'approved' then 'You are an approved breaker'
      when 'rejected' then 'Breaker application not approved'
      else 'Your breaker access is suspended' end,
    case when new.status <> 'approved' then new.review_notes end, '/breaks/apply');
  return null;
end $$;
revoke execute on function private.follow_breaker_application() from public;
create trigger follow_request after insert on public.breaker_applications
  for each row execute function private.follow_breaker_application();
create trigger follow_decision after update of status on public.breaker_applications
  for each row when (new.status <> old.status) execute function private.follow_breaker_application();

alter table public.breaker_applications enable row level security;
revoke all on public.breaker_applications from anon, authenticated;
grant select, delete on public.breaker_applications to authenticated;
grant insert (id, user_id, breaker_name, platform, profile_url, sample_url, games, follower_count, bio),
  update (status, review_notes) on public.breaker_applications to authenticated;
create policy "applicants read their own, admins read all" on public.breaker_applications
  for select to authenticated using (user_id = (select auth.uid()) or (select public.is_admin()));
create policy "users apply for themselves" on public.breaker_applications
  for insert to authenticated with check (user_id = (select auth.uid()));
create policy "admins decide" on public.breaker_applications
  for update to authenticated using ((select public.is_admin()));
create policy "applicants withdraw what waits or was rejected" on public.breaker_applications
  for delete to authenticated using (user_id = (select auth.uid()) and status in ('pending', 'rejected'));

-- Followers ---------------------------------------------------------------------------------------------------------

create table public.breaker_follows (
  id uuid primary key default gen_random_uuid(),
  breaker_id uuid not null references public.profiles (id) on delete cascade,
  user_id uuid not null references public.profiles (id) on delete cascade,
  created_at timestamptz not null default now(),
  unique (user_id, breaker_id),
  check (user_id <> breaker_id)
);
comment on table public.breaker_follows is 'Who follows whom is private; totals are in breaker_totals.';
create index breaker_follows_breaker_idx on public.breaker_follows (breaker_id);
create trigger a_refuse_banned before insert on public.breaker_follows
  for each row when (private.is_client_request()) execute function private.refuse_banned();

alter table public.breaker_follows enable row level security;
revoke all on public.breaker_follows from anon, authenticated;
grant select, delete, insert (breaker_id, user_id) on public.breaker_follows to authenticated;
create policy "users keep whom they follow" on public.breaker_follows
  for all to authenticated using (user_id = (select auth.uid()));

-- Breaks ------------------------------------------------------------------------------------------------------------

create table public.breaks (
  id uuid primary key default gen_random_uuid(),
  breaker_id uuid not null references public.profiles (id) on delete cascade,
  title text not null check (char_length(btrim(title)) >= 3 and char_length(title) <= 120),
  platform text not null check (platform in ('facebook', 'tiktok', 'youtube', 'twitch', 'other')),
  stream_url text not null check (stream_url ~* '^https?://\S+$' and char_length(stream_url) <= 2000),
  thumbnail_url text check (thumbnail_url ~* '^https?://\S+$' and char_length(thumbnail_url) <= 2000),
  game text check (game in ('pokemon', 'one_piece', 'mtg', 'lorcana', 'gundam', 'weiss_schwarz', 'union_arena',
    'others')),
  description text check (char_length(description) <= 500),
  status text not null default 'live'
    check (status in ('live', 'ending_soon', 'scheduled', 'active_live', 'ended', 'removed')),
  starts_at timestamptz not null default now(),
  ends_at timestamptz not null,
  view_count integer not null default 0,
  created_at timestamptz not null default now()
);
comment on table public.breaks is
  'Clients start a break as live and end it; only the operator sets the other statuses.';
create index breaks_feed_idx on public.breaks (ends_at desc);
create index breaks_running_idx on public.breaks (status, ends_at);
create index breaks_breaker_idx on public.breaks (breaker_id, starts_at desc);

-- Only the duration comes from the client, since the clock of a device may be wrong.
create function private.start_break() returns trigger
language plpgsql set search_path = '' as $$
begin
  perform public.require_not_banned();
  if not exists (select from public.breaker_access a where a.user_id = auth.uid()) then
    raise exception 'Only approved breakers can go live.' using errcode = '42501';
  elsif new.ends_at <= new.starts_at or new.ends_at > new.starts_at + interval '6 hours' then
    raise exception 'A break runs for 6 hours at most.';
  end if;
  new.status := 'live';
  new.ends_at := now() + (new.ends_at - new.starts_at);
  new.starts_at := now();
  return new;
end $$;
create trigger start_break before insert on public.breaks
  for each row when (private.is_client_request()) execute function private.start_break();

create function private.end_break() returns trigger
language plpgsql set search_path = '' as $$
begin
  if new.status <> 'ended' then
    raise exception 'A break can only be ended.' using errcode = '42501';
  end if;
  new.ends_at := least(old.ends_at, now());
  return new;
end $$;
create trigger end_break before update of status on public.breaks
  for each row when (private.is_client_request()) execute function private.end_break();

-- Definer: notifies the followers, whom the breaker may not read.
create function private.notify_about_break() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.notify(array(select f.user_id from public.breaker_follows f where f.breaker_id = new.breaker_id),
    'seller_update_break_live', p.display_name || ' is live', new.title, '/breakers/' || p.id, null, p.id)
  from public.profiles p where p.id = new.breaker_id;
  return null;
end $$;
revoke execute on function private.notify_about_break() from public;
create trigger notify_followers after insert on public.breaks
  for each row when (new.status = 'live') execute function private.notify_about_break();

alter table public.breaks enable row level security;
revoke all on public.breaks from anon, authenticated;
grant select on public.breaks to anon, authenticated;
grant insert (id, breaker_id, title, platform, stream_url, thumbnail_url, game, description, status, starts_at, ends_at),
  update (status) on public.breaks to authenticated;
create policy "everyone sees breaks that were not removed" on public.breaks for select using (status <> 'removed');
create policy "breakers go live as themselves" on public.breaks
  for insert to authenticated with check (breaker_id = (select auth.uid()));
create policy "breakers and admins end breaks" on public.breaks
  for update to authenticated
  using (status <> 'removed' and (breaker_id = (select auth.uid()) or (select public.is_admin())));

-- Definer: the feed calls this for every visitor, and visitors may not write breaks.
create function public.close_overdue_breaks() returns void
language sql security definer set search_path = '' as $$
  update public.breaks set status = 'ended'
  where id in (
    select b.id from public.breaks b where b.status in ('live', 'ending_soon', 'scheduled') and b.ends_at < now()
    for no key update skip locked
  )
$$;
revoke execute on function public.close_overdue_breaks() from public;
grant execute on function public.close_overdue_breaks() to anon, authenticated;

-- What a breaker's page shows ---------------------------------------------------------------------------------------

-- The view runs with its owner's rights: everybody may know how many members follow a breaker, but not who.
create view public.breaker_totals as
  select p.id as breaker_id,
    (select count(*) from public.breaker_follows f where f.breaker_id = p.id) as followers,
    (select count(*) from public.breaks b where b.breaker_id = p.id and b.status = 'ended') as successful_breaks,
    (select count(*) from public.breaks b where b.breaker_id = p.id and b.status <> 'removed') as total_breaks
  from public.profiles p;

create view public.ratings with (security_invoker) as
  select id, reviewee_id as seller_id, reviewer_id as rater_id, stars, comment, created_at
  from public.transaction_reviews where reviewer_role = 'buyer' and not hidden;

revoke all on public.breaker_totals, public.ratings from anon, authenticated;
grant select on public.breaker_totals, public.ratings to anon, authenticated;
