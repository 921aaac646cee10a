-- The cards that collectors show off on their public pages. They have nothing to do with the listings that staff pin to
-- the home page.

create table public.showcase_items (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  title text not null check (btrim(title) <> '' and char_length(title) <= 200),
  caption text check (char_length(caption) <= 500),
  image_url text check (char_length(image_url) <= 2000),
  back_image_url text check (char_length(back_image_url) <= 2000),
  thumbnail_url text check (char_length(thumbnail_url) <= 2000),
  label text not null default 'none' check (label in ('none', 'grail', 'favorite', 'signed', 'slabbed', 'nfs')),
  is_featured boolean not null default false,
  listing_id uuid references public.listings (id) on delete set null,
  auction_id uuid references public.auctions (id) on delete set null,
  game text check (char_length(game) <= 60),
  set_name text check (char_length(set_name) <= 200),
  card_number text check (char_length(card_number) <= 100),
  display_order integer not null default 0,
  created_at timestamptz not null default now()
);
comment on column public.showcase_items.is_featured is 'The owner''s "Featured Grail": one item at most.';
create index showcase_items_user_idx on public.showcase_items (user_id, created_at desc);
create index showcase_items_listing_idx on public.showcase_items (listing_id) where listing_id is not null;
create index showcase_items_auction_idx on public.showcase_items (auction_id) where auction_id is not null;
create unique index showcase_items_one_grail_idx on public.showcase_items (user_id) where is_featured;

-- Accepts a picture that was uploaded for the showcase, or that belongs to one of the owner's listings.
create function private.showcase_picture_url(url text) returns text
language sql stable set search_path = '' as $$
  select private.stored_file_url(url, 'public/listing-images',
    case when url like '%/listing-images/showcase/%' then 'showcase/' else '' end || auth.uid())
$$;

create function private.start_showcase_item() returns trigger
language plpgsql set search_path = '' as $$
begin
  perform public.require_not_banned();
  if new.listing_id is not null
    and not exists (select from public.listings l where l.id = new.listing_id and l.seller_id = auth.uid()) then
    raise exception 'Listing not found' using errcode = '42501';
  end if;
  new.image_url := private.showcase_picture_url(new.image_url);
  new.back_image_url := private.showcase_picture_url(new.back_image_url);
  new.thumbnail_url := private.showcase_picture_url(new.thumbnail_url);
  return new;
end $$;
create trigger start_item before insert on public.showcase_items
  for each row when (private.is_client_request()) execute function private.start_showcase_item();
create trigger a_refuse_banned before update on public.showcase_items
  for each row when (private.is_client_request()) execute function private.refuse_banned();

create function private.unpin_former_grail() returns trigger
language plpgsql set search_path = '' as $$
begin
  -- Of two concurrent pins, the second waits and then replaces the first.
  perform pg_advisory_xact_lock(hashtextextended('grail of ' || new.user_id, 0));
  update public.showcase_items set is_featured = false where user_id = new.user_id and is_featured;
  return new;
end $$;
create trigger unpin_former before update of is_featured on public.showcase_items
  for each row when (new.is_featured and not old.is_featured) execute function private.unpin_former_grail();

alter table public.showcase_items enable row level security;
revoke all on public.showcase_items from anon, authenticated;
grant select on public.showcase_items to anon, authenticated;
grant insert (id, user_id, title, caption, image_url, back_image_url, thumbnail_url, label, listing_id, game, set_name,
  card_number), update (is_featured), delete on public.showcase_items to authenticated;
create policy "everyone sees showcases" on public.showcase_items for select using (true);
create policy "users keep their own showcase" on public.showcase_items
  for all to authenticated using (user_id = (select auth.uid()));
