-- What sellers announce to their followers.

create table public.seller_updates (
  id uuid primary key default gen_random_uuid(),
  seller_id uuid not null references public.profiles (id) on delete cascade,
  update_type text not null default 'general'
    check (update_type in ('general', 'stock', 'preorder', 'break', 'auction', 'event')),
  body text not null check (body ~ '\S' and char_length(body) <= 1000),
  image_url text check (char_length(image_url) <= 2000),
  linked_listing_ids uuid[],
  removed_at timestamptz,
  created_at timestamptz not null default now()
);
comment on column public.seller_updates.removed_at is 'Set in the database to take an update down; no client writes it.';
create index seller_updates_seller_idx on public.seller_updates (seller_id, created_at desc);
-- Live subscriptions filter by seller_id, which the event of a deleted row only contains with this setting.
alter table public.seller_updates replica identity full;

create table public.seller_update_turns (
  seller_id uuid not null references public.profiles (id) on delete cascade,
  taken_at timestamptz not null default now()
);
comment on table public.seller_update_turns is
  'One row for each update that a seller has posted. Rows older than 24 hours don''t count, and the next update '
  'deletes them. Deleting an update keeps its row, since the followers have already been notified.';
create index seller_update_turns_seller_idx on public.seller_update_turns (seller_id);

alter table public.seller_update_turns enable row level security;
revoke all on public.seller_update_turns from anon, authenticated;

create function private.start_seller_update() returns trigger
language plpgsql set search_path = '' as $$
begin
  perform public.require_not_banned();
  new.image_url := private.stored_file_url(new.image_url, 'sign/seller-updates', auth.uid()::text);
  return new;
end $$;

-- Definer: sellers may not write their turns.
create function private.take_update_turn() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  seller constant uuid := auth.uid();
  turns record;
begin
  -- Concurrent posts are counted one after the other.
  perform pg_advisory_xact_lock(hashtextextended('updates of ' || seller, 0));
  delete from public.seller_update_turns t where t.seller_id = seller and t.taken_at <= now() - interval '24 hours';
  select count(*) as today, count(*) filter (where t.taken_at > now() - interval '1 hour') as this_hour into turns
  from public.seller_update_turns t where t.seller_id = seller;
  if turns.today >= 20 then
    raise exception 'You can post 20 updates a day. Please try again tomorrow.';
  elsif turns.this_hour >= 5 then
    raise exception 'You can post 5 updates an hour. Please try again later.';
  end if;
  insert into public.seller_update_turns (seller_id) values (seller);
  return new;
end $$;

-- Definer: reads who follows the seller, and adds notifications for them.
create function private.notify_about_update() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.notify(
    array(select f.user_id from public.seller_follows f where f.seller_id = new.seller_id and not f.muted),
    case new.update_type when 'break' then 'seller_update_break_live' else 'seller_update_posted' end,
    p.display_name || case new.update_type when 'break' then ' announced a live break' else ' posted an update' end,
    left(new.body, 200), '/seller/' || new.seller_id || '?tab=updates&update=' || new.id, null, new.seller_id)
  from public.profiles p where p.id = new.seller_id;
  return null;
end $$;
revoke execute on function private.take_update_turn(), private.notify_about_update() from public;

create trigger a_start before insert on public.seller_updates
  for each row when (private.is_client_request()) execute function private.start_seller_update();
create trigger b_take_turn before insert on public.seller_updates
  for each row when (private.is_client_request()) execute function private.take_update_turn();
create trigger notify_followers after insert on public.seller_updates
  for each row execute function private.notify_about_update();

alter table public.seller_updates enable row level security;
revoke all on public.seller_updates from anon, authenticated;
grant select on public.seller_updates to anon, authenticated;
grant insert (id, seller_id, update_type, body, image_url), delete on public.seller_updates to authenticated;
create policy "everyone reads updates, only its seller a removed one" on public.seller_updates
  for select using (removed_at is null or seller_id = (select auth.uid()));
create policy "sellers post as themselves" on public.seller_updates
  for insert to authenticated with check (seller_id = (select auth.uid()));
create policy "sellers delete what was not taken down" on public.seller_updates
  for delete to authenticated using (seller_id = (select auth.uid()) and removed_at is null);

insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types) values
  ('seller-updates', 'seller-updates', false, 10485760,
    array['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/avif']);
create policy "sellers add update photos to their own folder" on storage.objects
  for insert to authenticated
  with check (bucket_id = 'seller-updates' and (storage.foldername(name))[1] = (select auth.uid())::text);
-- Creating a signed URL requires the right to read the object.
create policy "sellers read their own update photos" on storage.objects
  for select to authenticated
  using (bucket_id = 'seller-updates' and (storage.foldername(name))[1] = (select auth.uid())::text);

alter publication supabase_realtime add table public.seller_updates;
