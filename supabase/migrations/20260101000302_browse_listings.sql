-- The listings on the browse and search pages, one row for each tile. The view runs with its owner's rights and repeats
-- the policy for public listings: with RLS, Postgres can't use an index for `like`, and a search would read all rows.
create view public.browse_listings as
  select l.id, l.seller_id, l.title, l.price, l.previous_price, l.price_dropped_at, l.show_sold_price, l.game,
    l.category, l.condition, l.language, l.grading_company, l.grade, l.set_name, l.card_number, l.rarity,
    l.location, l.meetup_available, l.quantity_available, l.status, l.sale_confirmation_status, l.created_at, l.bumped_at,
    l.listed_at, l.sold_at, l.view_count, l.is_featured, l.is_trending, l.thumbnail_url, l.search_text, l.card_id,
    l.print, l.set_code, l.is_suspicious, l.is_duplicate_of, l.showcase_priority, l.showcase_until,
    l.showcase_pinned_at, l.showcase_desktop_crop, l.showcase_mobile_crop,
    (select i.image_url from public.listing_images i where i.listing_id = l.id
      order by i.display_order, i.created_at limit 1) as image_url,
    s.username as seller_username, s.display_name as seller_display_name, s.verified as seller_verified,
    s.seller_tier
  from public.listings l
  join public.profiles s on s.id = l.seller_id
  where l.status in ('approved', 'reserved', 'sold')
    and (not s.shadow_banned or l.seller_id = (select auth.uid()));
revoke all on public.browse_listings from anon, authenticated;
grant select on public.browse_listings to anon, authenticated;

-- Returns the two possible URL slugs of a listing's card: its set and title, or its set, number and title. The number
-- has no leading zeros, which readGameSlug removes from a URL.
create function private.card_slugs(_set_name text, _card_number text, _title text) returns text[]
language sql immutable parallel safe set search_path = '' as $$
  select array[
    btrim(regexp_replace(lower(coalesce(_set_name, '') || '-' || _title), '[^a-z0-9]+', '-', 'g'), '-'),
    private.hub_key(_set_name, _card_number) || '-'
      || left(btrim(regexp_replace(lower(_title), '[^a-z0-9]+', '-', 'g'), '-'), 60)]
$$;
create index listings_slugs_idx on public.listings using gin (private.card_slugs(set_name, card_number, title))
  where status in ('approved', 'reserved', 'sold');

create function public.find_listed_card(_slug text) returns table (game text, card_id text, title text)
language sql stable set search_path = '' as $$
  select l.game, l.card_id, l.title from public.browse_listings l
  where private.card_slugs(l.set_name, l.card_number, l.title) @> array[_slug]
  order by l.created_at desc
$$;

-- To search for a rare word, the text index is fastest; for a common word, reading the newest listings first. Only a
-- plan for the given words can choose: a cached generic plan reads every match of a common word.
alter role anon set plan_cache_mode = 'force_custom_plan';
alter role authenticated set plan_cache_mode = 'force_custom_plan';
