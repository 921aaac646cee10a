-- The photos of listings: their rows, their files, and how a change of photos affects the listing.

create table public.listing_images (
  id uuid primary key default gen_random_uuid(),
  listing_id uuid not null references public.listings (id) on delete cascade,
  image_url text not null check (image_url ~ '^https?://\S+$' and char_length(image_url) <= 2000),
  thumbnail_url text check (thumbnail_url ~ '^https?://\S+$' and char_length(thumbnail_url) <= 2000),
  display_order integer not null default 0,
  role text check (role in ('front', 'back', 'extra')),
  created_at timestamptz not null default now()
);
comment on table public.listing_images is 'The photo with the lowest display_order is the cover.';
create index listing_images_listing_idx on public.listing_images (listing_id, display_order);

create function private.check_photo_url() returns trigger
language plpgsql set search_path = '' as $$
declare
  seller constant text := (select l.seller_id from public.listings l where l.id = new.listing_id);
begin
  new.image_url := private.stored_file_url(new.image_url, 'public/listing-images', seller);
  new.thumbnail_url := private.stored_file_url(new.thumbnail_url, 'public/listing-images', seller);
  return new;
end $$;
create trigger a_refuse_banned before insert on public.listing_images
  for each row when (private.is_client_request()) execute function private.refuse_banned();
create trigger check_url before insert on public.listing_images
  for each row when (private.is_client_request()) execute function private.check_photo_url();

-- A change of photos is a major edit of the listing, even if a client writes them directly. Definer: writes the history
-- and the status, which sellers may not set.
create function private.follow_photo_change() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  photo public.listing_images := case when tg_op = 'INSERT' then new else old end;
begin
  -- The sell form gives every photo a role and stores them right after the listing. That doesn't count as an edit, but
  -- the new updated_at keeps staff from approving the listing before they have seen the photo.
  if tg_op = 'INSERT' and photo.role is not null then
    update public.listings set updated_at = now() where id = photo.listing_id and status = 'pending';
    if found then
      return null;
    end if;
  end if;
  update public.listings l set
    edit_history = private.add_listing_edit(l.edit_history, array['photos']),
    last_edited_at = now(),
    status = case when l.status = 'pending' or public.is_admin() then l.status else 'needs_review' end
  where l.id = photo.listing_id;
  return null;
end $$;
revoke execute on function private.follow_photo_change() from public;
create trigger follow_change after insert or delete on public.listing_images
  for each row when (private.is_client_request()) execute function private.follow_photo_change();

alter table public.listing_images enable row level security;
revoke all on public.listing_images from anon, authenticated;
grant select on public.listing_images to anon, authenticated;
grant insert, delete on public.listing_images to authenticated;
create policy "photos are seen with their listing" on public.listing_images
  for select using (exists (select 1 from public.listings l where l.id = listing_id));
create policy "sellers and admins add photos" on public.listing_images
  for insert to authenticated with check (exists (
    select 1 from public.listings l
    where l.id = listing_id and (l.seller_id = (select auth.uid()) or (select public.is_admin()))));
create policy "sellers and admins remove photos" on public.listing_images
  for delete to authenticated using (exists (
    select 1 from public.listings l
    where l.id = listing_id and (l.seller_id = (select auth.uid()) or (select public.is_admin()))));

-- Stores a new listing and its photos in one transaction, since the seller may lose the connection halfway and never
-- come back. Missing columns get their defaults.
create function public.submit_listing(_listing jsonb, _photos jsonb) returns void
language plpgsql set search_path = '' as $$
declare
  columns constant text := (select string_agg(quote_ident(name), ', ') from jsonb_object_keys(_listing) name);
begin
  execute format('insert into public.listings (%1$s) select %1$s from jsonb_populate_record(null::public.listings, $1)',
    columns) using _listing;
  insert into public.listing_images (id, listing_id, image_url, display_order, role)
  select id, listing_id, image_url, display_order, role
  from jsonb_populate_recordset(null::public.listing_images, _photos);
end $$;
revoke execute on function public.submit_listing(jsonb, jsonb) from public, anon;
grant execute on function public.submit_listing(jsonb, jsonb) to authenticated;

-- Stores all changes of the editor in one transaction. A retry is safe: photos that already exist stay unchanged.
create function public.save_listing(_id uuid, _changes jsonb, _photos jsonb, _removed uuid[])
returns table (status text, edit_history jsonb)
language plpgsql set search_path = '' as $$
declare
  columns constant text := (select string_agg(quote_ident(name), ', ') from jsonb_object_keys(_changes) name);
  photo public.listing_images;
begin
  delete from public.listing_images i where i.listing_id = _id and i.id = any (_removed);
  for photo in select * from jsonb_populate_recordset(null::public.listing_images, _photos) loop
    -- Another device may have added a photo at this position in the meantime, and a listing can only have one cover.
    while exists (select from public.listing_images i
      where i.listing_id = _id and i.display_order = photo.display_order and i.id <> photo.id) loop
      photo.display_order := photo.display_order + 1;
    end loop;
    insert into public.listing_images (id, listing_id, image_url, display_order, role)
    values (photo.id, _id, photo.image_url, photo.display_order, photo.role)
    on conflict (id) do nothing;
  end loop;

  return query execute format('update public.listings l set (%1$s) = (
    select %1$s from jsonb_populate_record(null::public.listings, $1)) where l.id = $2 returning l.status, l.edit_history',
    columns) using _changes, _id;
  if not found then
    raise exception 'You can''t change this listing.' using errcode = '42501';
  end if;
  -- Two devices may each have removed the photo that the other one kept.
  if not exists (select from public.listing_images i where i.listing_id = _id) then
    raise exception 'At least one photo is required';
  end if;
end $$;
revoke execute on function public.save_listing(uuid, jsonb, jsonb, uuid[]) from public, anon;
grant execute on function public.save_listing(uuid, jsonb, jsonb, uuid[]) to authenticated;

insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types) values
  ('listing-images', 'listing-images', true, 20971520,
    array['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/avif']);

-- Files are stored under <owner's id>/, and pictures for a seller's showcase under showcase/<owner's id>/.
create function private.owns_listing_file(name text) returns boolean
language sql stable set search_path = '' as $$
  select coalesce((storage.foldername(name))[1] = auth.uid()::text
    or (storage.foldername(name))[1:2] = array['showcase', auth.uid()::text], false)
$$;
create policy "users add listing files to their own folder, admins anywhere" on storage.objects
  for insert to authenticated
  with check (bucket_id = 'listing-images' and (private.owns_listing_file(name) or (select public.is_admin())));
create policy "users see their own listing files, admins all" on storage.objects
  for select to authenticated
  using (bucket_id = 'listing-images' and (private.owns_listing_file(name) or (select public.is_admin())));
-- No policy lets a file in this bucket be replaced or deleted: a photo stays what staff saw when they approved it.
