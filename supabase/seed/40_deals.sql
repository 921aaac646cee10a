-- Demo conversations with their offers and deals, and the buyer's addresses. The script is idempotent.

create temporary view demo_parties as
  select split_part(email, '@', 1) as name, id from auth.users where email like '%@holvane.test';

insert into public.user_addresses (
  id, user_id, label, full_name, contact_number, address_line, city, province, postal_code, is_default
)
select md5('demo address ' || label)::uuid, buyer.id, label, 'Miguel Tan', '0917 000 0000', line, city, province, code,
  label = 'Home'
from (values
  ('Home', 'Unit 5, 12 Sampaguita St.', 'Cebu City', 'Cebu', '6000'),
  ('Office', '8F Narra Tower, IT Park', 'Cebu City', null, '6000')
) as addresses (label, line, city, province, code)
join demo_parties buyer on buyer.name = 'buyer'
where not exists (select from public.user_addresses a where a.user_id = buyer.id);

-- The ids of offers and deals are derived from the number of their listing. Times are in hours before now.
insert into public.offers (id, listing_id, buyer_id, seller_id, amount, from_role, status, parent_offer_id, created_at)
select md5('demo offer ' || n || from_role)::uuid, l.id, buyer.id, l.seller_id, amount, from_role, o.status,
  case when from_role = 'seller' then md5('demo offer ' || n || 'buyer')::uuid end, now() - hours * interval '1 hour'
from (values
  (40, 'buyer', 'buyer', 28000, 'accepted', 170),
  (41, 'buyer', 'buyer', 27500, 'accepted', 60),
  (6, 'buyer', 'buyer', 15500, 'countered', 27),
  (6, 'buyer', 'seller', 16200, 'accepted', 26),
  (26, 'buyer', 'buyer', 9500, 'countered', 6),
  (26, 'buyer', 'seller', 10000, 'pending', 5),
  (1, 'ana.reyes', 'buyer', 45000, 'pending', 2)
) as o (n, name, from_role, amount, status, hours)
join demo_parties buyer using (name)
join public.listings l on l.id = md5('demo listing ' || n)::uuid
on conflict do nothing;

with made as (
  insert into public.deals (
    id, listing_id, original_listing_id, listing_title, buyer_id, seller_id, agreed_price, state, transaction_type,
    tracking_number, buyer_marked_complete, seller_marked_complete, created_at
  )
  select md5('demo deal ' || n)::uuid, o.listing_id, o.listing_id, o.listing_title, o.buyer_id, o.seller_id, o.amount,
    state, type, tracking, state = 'completed', state = 'completed', o.created_at + interval '1 hour'
  from (values
    (40, 'completed', 'shipping', '1472 0093 5518'), (41, 'completed', 'meetup', null), (6, 'meetup_planned', 'meetup', null)
  ) as d (n, state, type, tracking)
  join public.offers o on o.listing_id = md5('demo listing ' || n)::uuid and o.status = 'accepted'
  on conflict do nothing
  returning id
)
insert into public.deal_events (deal_id, event_type, meta, created_at)
select made.id, type, meta::jsonb, now() - hours * interval '1 hour'
from (values
  (40, 169, 'offer_accepted', '{}'),
  (40, 150, 'tracking_sent', '{"tracking_carrier": "LBC", "tracking_number": "1472 0093 5518"}'),
  (40, 80, 'mark_delivered', '{}'),
  (40, 79, 'complete', '{}'),
  (40, 77, 'complete', '{}'),
  (41, 59, 'offer_accepted', '{}'),
  (41, 58, 'set_meetup', '{"location": "Glorietta 4, food court"}'),
  (41, 31, 'meetup_confirmed', '{}'),
  (41, 30, 'complete', '{}'),
  (41, 29, 'complete', '{}'),
  (6, 25, 'offer_accepted', '{}'),
  (6, 3, 'set_meetup', '{"location": "SM Megamall, card shop on the 4th floor"}')
) as e (n, hours, type, meta)
join made on made.id = md5('demo deal ' || n)::uuid
order by hours desc;

-- The fifth column tells who made the offer that a message is about. Messages of the last two hours are unread.
insert into public.messages (id, sender_id, recipient_id, listing_id, offer_id, body, address_card, read_at, created_at)
select md5('demo message ' || case when body like 'Here is the back%' then 'photo' else hours::text end)::uuid,
  sender.id, recipient.id, md5('demo listing ' || n)::uuid, md5('demo offer ' || n || offered_by)::uuid, body,
  (select to_jsonb(a) - array['id', 'user_id', 'is_default', 'created_at'] from public.user_addresses a
    where a.id = md5('demo address Home')::uuid and body like 'Shipping Details%'),
  case when hours > 2 then now() - (hours - 0.1) * interval '1 hour' end, now() - hours * interval '1 hour'
from (values
  (170, 'buyer', 'seller', 40, 'buyer', E'💰 Offer: ₱28,000\nCan you ship to Cebu?'),
  (169, 'seller', 'buyer', 40, 'buyer', '✅ Offer of ₱28,000 accepted.'),
  (168.8, 'buyer', 'seller', 40, null,
    E'Shipping Details (Home)\nName: Miguel Tan\nContact: 0917 000 0000\nAddress: Unit 5, 12 Sampaguita St., Cebu City, Cebu, 6000'),
  (80, 'buyer', 'seller', 40, null, 'The box arrived, seal perfect. Salamat!'),
  (60, 'buyer', 'ana.reyes', 41, 'buyer', '💰 Offer: ₱27,500'),
  (59, 'ana.reyes', 'buyer', 41, 'buyer', '✅ Offer of ₱27,500 accepted.'),
  (29, 'ana.reyes', 'buyer', 41, null, 'Nice meeting you. Enjoy the Giratina!'),
  (28, 'buyer', 'seller', 6, null, 'Hi again! Any whitening on the back of the Gengar?'),
  (27.8, 'seller', 'buyer', 6, null, 'Here is the back. All four corners are clean.'),
  (27, 'buyer', 'seller', 6, 'buyer', '💰 Offer: ₱15,500'),
  (26, 'seller', 'buyer', 6, 'seller', '🔄 Counter-offer: ₱16,200'),
  (25, 'buyer', 'seller', 6, 'seller', '✅ Offer of ₱16,200 accepted.'),
  (6, 'buyer', 'davaodecks', 26, 'buyer', '💰 Offer: ₱9,500'),
  (5, 'davaodecks', 'buyer', 26, 'seller', '🔄 Counter-offer: ₱10,000'),
  (3, 'buyer', 'seller', 6, null, 'I am in Manila this weekend. Megamall?'),
  (2, 'ana.reyes', 'seller', 1, 'buyer', E'💰 Offer: ₱45,000\nCash, and I can meet today.'),
  (0.5, 'seller', 'buyer', 6, null, 'Sure, Sunday at 2 PM. I will bring a toploader.')
) as m (hours, sender_name, recipient_name, n, offered_by, body)
join demo_parties sender on sender.name = sender_name
join demo_parties recipient on recipient.name = recipient_name
order by hours desc
on conflict do nothing;

update public.notifications set read_at = now()
where read_at is null and type = 'message' and body in (select m.body from public.messages m where m.read_at is not null);

drop view demo_parties;
