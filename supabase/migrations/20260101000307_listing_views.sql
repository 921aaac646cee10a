-- Counts the views of listings. Realtime checks each change of a listing for every open home page, even if the page
-- filters it out, so views are collected here, and added to the listings only once a minute.

create table private.listing_views (listing_id uuid not null);
comment on table private.listing_views is
  'One row for each view that is not in listings.view_count yet. No foreign key: visitors would wait while a listing '
  'is being deleted.';

-- Definer: visitors may not write the table themselves.
create function public.increment_listing_views(_listing_id uuid) returns void
language sql security definer set search_path = '' as $$
  insert into private.listing_views
  select l.id from public.listings l where l.id = _listing_id and l.status in ('approved', 'reserved', 'sold')
$$;
revoke execute on function public.increment_listing_views(uuid) from public;
grant execute on function public.increment_listing_views(uuid) to anon, authenticated;

-- Adds the collected views of the 500 listings that have waited longest. It doesn't update more at a time, since offers
-- for any of these listings have to wait until all are updated. A listing that is being saved gets its views the next
-- time: waiting for it while holding locks on others could deadlock.
create function private.add_listing_views() returns void
language sql set search_path = '' as $$
  with free as (
    select l.id from public.listings l
    where l.id in (select v.listing_id from private.listing_views v group by 1 order by min(v.ctid) limit 500)
    for no key update skip locked
  ), viewed as (
    delete from private.listing_views v using free where v.listing_id = free.id returning v.listing_id
  )
  update public.listings l set view_count = l.view_count + added.views
  from (select listing_id, count(*)::integer as views from viewed group by listing_id) added
  where l.id = added.listing_id;

  delete from private.listing_views v where not exists (select from public.listings l where l.id = v.listing_id);
$$;
revoke execute on function private.add_listing_views() from public;

do $$
begin
  if exists (select from pg_extension where extname = 'pg_cron') then
    perform cron.schedule('add listing views', '* * * * *', 'select private.add_listing_views()');
  end if;
end $$;
