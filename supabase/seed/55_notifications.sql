-- Read and unread notifications about the demo listings for every demo account. Triggers have added others while the
-- other demo rows were inserted. The script is idempotent.

-- The notifications from triggers are all from this minute. Read ones are moved into the past, or they would hide the
-- unread ones.
update public.notifications n
set created_at = now() - (old.nth * 7 + 2) * interval '1 hour', read_at = now() - old.nth * interval '7 hours'
from (
  select id, row_number() over (partition by user_id order by md5(concat(title, body))) as nth
  from public.notifications where read_at is not null and created_at > now() - interval '1 hour'
) as old
where n.id = old.id;

with shown as (
  select l.*, row_number() over (partition by l.seller_id, l.status order by l.created_at desc) as nth_of_seller
  from public.listings l
), news (user_id, type, title, body, link, listing_id, hours, is_read) as (
  select seller_id, 'listing_approved', 'Your listing is live', title, '/listing/' || id, id,
    nth_of_seller * 20 - 18, nth_of_seller > 1
  from shown where status = 'approved' and nth_of_seller <= 3
  union all
  select seller_id, 'listing_rejected', 'Listing rejected', title || ': ' || rejection_reason,
    '/profile?tab=listings', id, 130, true
  from shown where status = 'rejected' and rejection_reason is not null
  union all
  select u.id, 'price_drop', 'Price dropped on a saved listing',
    l.title || ' · ' || private.price_text(l.previous_price) || ' → ' || private.price_text(l.price),
    '/listing/' || l.id, l.id, l.nth * 26 - 21, l.nth > 1
  from auth.users u, lateral (
    select *, row_number() over (order by price desc) as nth from shown
    where status = 'approved' and previous_price > price and seller_id <> u.id
    order by price desc limit 2
  ) as l
  where u.email like '%@holvane.test'
  union all
  select u.id, 'listing_sold', 'A listing you saved was sold', l.title, '/listing/' || l.id, l.id, 75, true
  from auth.users u, lateral (
    select * from shown
    where status = 'sold' and seller_id <> u.id
      and not exists (select from public.verified_sales s where s.listing_id = shown.id and s.buyer_id = u.id)
    order by price limit 1
  ) as l
  where u.email like '%@holvane.test'
), added as (
  insert into public.notifications (user_id, type, title, body, link, listing_id, created_at, read_at)
  select user_id, type, title, body, link, listing_id, now() - hours * interval '1 hour',
    case when is_read then now() - (hours - 1) * interval '1 hour' end
  from news
  where not exists (
    select from public.notifications n
    where (n.user_id, n.type, n.listing_id) = (news.user_id, news.type, news.listing_id))
  returning *
)
-- No device is subscribed yet, so each fan-out sent nothing.
insert into public.push_fanout_attempts
  (notification_id, user_id, type, title, link, push_eligible, push_attempted, created_at)
select id, user_id, type, title, link, true, true, created_at from added;
