-- Cases for the staff console, and two weeks of activity for its analytics. They are about extra members, so that the
-- demo accounts keep their good reputation. The script is idempotent.

insert into auth.users (email, email_confirmed_at, raw_user_meta_data)
select email, now(), jsonb_build_object('display_name', name)
from (values
  ('quickflip@holvane.test', 'Quick Flip'), ('grailsteals@holvane.test', 'Grail Steals'),
  ('nico.ramos@holvane.test', 'Nico Ramos'), ('lea.go@holvane.test', 'Lea Go'), ('mika.sy@holvane.test', 'Mika Sy')
) as members (email, name)
where not exists (select 1 from auth.users u where lower(u.email) = members.email);

create temporary view demo_members as select split_part(email, '@', 1) as name, id from auth.users
  where email like '%@holvane.test';

-- Listings and reports ----------------------------------------------------------------------------------------------

insert into public.listings (
  id, seller_id, title, picked_card, game, category, condition, price, location, status, rejection_reason, is_suspicious,
  admin_notes, created_at
)
select md5('demo suspect ' || n)::uuid, m.id, title, picked_card, 'pokemon', 'singles', 'near_mint', price, 'Manila', status, reason, true,
  notes, now() - days * interval '1 day'
from (values
  (1, 'quickflip', 'Lugia V alt art, RUSH SALE', 'swsh12-186', 2500, 'needs_review', null, 'The same photo is in a shop abroad.', 1.5),
  (2, 'grailsteals', 'Gold Star Espeon, payment first', 'pop5-16', 9000, 'rejected', 'Possible stolen photo', null, 6)
) as l (n, name, title, picked_card, price, status, reason, notes, days)
join demo_members m using (name)
on conflict (id) do nothing;

insert into public.reports (id, listing_id, reporter_id, reason, details, status, escalated, priority, created_at)
select md5('demo report ' || hours)::uuid, md5(listing)::uuid, m.id, reason, details, status, priority is not null,
  priority, now() - hours * interval '1 hour'
from (values
  (30, 'demo suspect 1', 'nico.ramos', 'scam', 'He wants the full amount by GCash before he sends a video.', 'open', 'high'),
  (9, 'demo suspect 1', 'lea.go', 'counterfeit', 'The texture is missing, and the font of the HP is off.', 'open', null),
  (3, 'demo listing 37', 'mika.sy', 'misleading', 'Says lightly played, but the back shows a crease.', 'open', null),
  (140, 'demo suspect 2', 'lea.go', 'scam', null, 'resolved', null)
) as r (hours, listing, name, reason, details, status, priority)
join demo_members m using (name)
on conflict (id) do nothing;

-- Strikes and the log -----------------------------------------------------------------------------------------------

insert into public.seller_strikes (id, seller_id, severity, reason, notes, issued_by, created_at)
select md5('demo strike ' || hours)::uuid, m.id, severity, reason, notes, staff.id, now() - hours * interval '1 hour'
from (values
  (300, 'grailsteals', 'minor', 'Did not come to two meet-ups.', null),
  (210, 'grailsteals', 'major', 'Took a down payment and sold to somebody else.', 'Paid back after three days.'),
  (136, 'grailsteals', 'critical', 'Listed a card with the photos of another shop.', null),
  (90, 'quickflip', 'minor', 'Called a played card near mint.', null),
  (26, 'quickflip', 'minor', 'Asked buyers to pay outside the chat.', null)
) as s (hours, name, severity, reason, notes)
join demo_members m using (name)
join demo_members staff on staff.name = 'moderator'
on conflict (id) do nothing;

update public.profiles p set strike_count = s.total, reputation_flagged = s.total >= 3, banned = s.total >= 3
from (select seller_id, count(*) as total from public.seller_strikes group by seller_id) s
join demo_members m on m.id = s.seller_id and m.name in ('quickflip', 'grailsteals')
where p.id = s.seller_id and p.strike_count = 0;

insert into public.moderation_logs (id, admin_id, action, target_type, target_id, notes, created_at)
select md5('demo log ' || s.id)::uuid, s.issued_by, 'seller_strike', 'profile', s.seller_id::text, s.reason, s.created_at
from public.seller_strikes s join demo_members m on m.id = s.seller_id and m.name in ('quickflip', 'grailsteals')
union all
select md5('demo log ' || action)::uuid, m.id, action, type, md5(target)::uuid::text, notes, now() - hours * interval '1 hour'
from (values
  (135, 'moderator', 'report_resolved', 'report', 'demo report 140', null),
  (70, 'admin', 'verified_sale_excluded', 'verified_sale', 'demo reviewed sale 4', null),
  (28, 'moderator', 'report_escalated', 'report', 'demo report 30', 'Priority: high'),
  (20, 'admin', 'verified_sale_flagged', 'verified_sale', 'demo reviewed sale 2', null)
) as l (hours, name, action, type, target, notes)
join demo_members m using (name)
on conflict (id) do nothing;

-- Sales and reviews -------------------------------------------------------------------------------------------------

insert into public.verified_sales (
  id, seller_id, buyer_id, title, game, category, condition, language, final_price, transaction_type, buyer_confirmed,
  buyer_rejected, buyer_response_notes, verified_at, admin_status, admin_notes, suspicion_flags, excluded_from_market,
  excluded_at, created_at
)
select md5('demo reviewed sale ' || days)::uuid, seller.id, buyer.id, title, 'pokemon', 'singles', 'near_mint', 'english',
  price, 'shipped', objection is null, objection is not null, objection,
  case when objection is null then now() - (days - 0.5) * interval '1 day' end, verdict, notes, flags::text[],
  verdict = 'excluded', case when verdict = 'excluded' then now() - interval '70 hours' end, now() - days * interval '1 day'
from (values
  (1, 'nico.ramos', 'Snorlax (Illustration Rare)', 1500, 'I never bought this. I only asked for photos.', 'normal', null, '{}'),
  (2, 'mika.sy', 'Eevee (Illustration Rare)', 2400, null, 'flagged', 'Third sale of this pair in a month.', '{repeat_pair}'),
  (4, 'mika.sy', 'Magikarp (Common)', 45000, null, 'excluded', 'Nobody pays this for a common.', '{price_outlier}')
) as s (days, name, title, price, objection, verdict, notes, flags)
join demo_members buyer using (name)
join demo_members seller on seller.name = 'quickflip'
on conflict (id) do nothing;

insert into public.transaction_reviews (
  sale_id, reviewer_id, reviewee_id, reviewer_role, stars, comment, hidden, hidden_reason, created_at
)
select id, buyer_id, seller_id, 'buyer', 5, 'BEST SELLER!!! Join his group for cheaper cards, link in my bio.', true,
  'Hidden by admin', verified_at + interval '2 minutes'
from public.verified_sales where id = md5('demo reviewed sale 2')::uuid
on conflict do nothing;

-- Verifications -----------------------------------------------------------------------------------------------------

-- The images of the documents are created after the seed, by local-backend/demo/documents.ts.
insert into public.seller_verifications (
  id, user_id, id_type, government_id_url, selfie_url, gcash_qr_url, social_link, legal_age_confirmed, status,
  review_notes, reviewed_by, reviewed_at, created_at
)
select md5('demo verification ' || v.name)::uuid, m.id, id_type, m.id || '/id-1.jpg', m.id || '/selfie-1.jpg',
  m.id || '/gcash-1.jpg', social_link, true, status, notes, case when status <> 'pending' then staff.id end,
  case when status <> 'pending' then now() - (days - 1) * interval '1 day' end, now() - days * interval '1 day'
from (values
  ('nico.ramos', 'Passport', 'https://social.example/nico.ramos', 'pending', null, 0.4),
  ('lea.go', 'Postal ID', '@lea.pulls', 'pending', null, 2),
  ('ana.reyes', 'Passport', 'https://social.example/ana.reyes', 'approved', null, 200),
  ('quickflip', 'Postal ID', 'https://social.example/quickflip', 'rejected', 'The name on the ID cannot be read.', 8),
  ('grailsteals', 'Passport', 'https://social.example/grailsteals', 'suspended', 'Three strikes.', 40),
  ('mika.sy', 'Postal ID', 'https://social.example/mika.sy', 'expired', null, 400)
) as v (name, id_type, social_link, status, notes, days)
join demo_members m using (name)
join demo_members staff on staff.name = 'admin'
on conflict (id) do nothing;

-- Pins: one that shows and one that has expired ---------------------------------------------------------------------

update public.listings set
  showcase_priority = priority, showcase_pinned_at = now() - interval '2 days', showcase_until = now() + days * interval '1 day'
from (values (13, 100, 12), (18, 80, -1)) as pins (n, priority, days)
where id = md5('demo listing ' || n)::uuid and showcase_pinned_at is null;

-- Two weeks of talk, offers and searches ----------------------------------------------------------------------------

insert into public.messages (id, sender_id, recipient_id, body, read_at, created_at)
select md5('demo talk ' || day || ' ' || turn)::uuid, sender.id, recipient.id,
  (array['Any new pulls this week?', 'A few, I will send photos tonight.', 'Trade night on Friday?', 'See you there!'])[turn % 4 + 1],
  now(), now() - day * interval '1 day' - (20 - turn) * interval '4 minutes'
from generate_series(0, 13) as day
cross join generate_series(1, 2 + (day * 7) % 9) as turn
cross join lateral (select array['nico.ramos', 'lea.go', 'mika.sy', 'quickflip'] as names, 2 + day % 3 as talkers) circle
join demo_members sender on sender.name = names[turn % talkers + 1]
join demo_members recipient on recipient.name = names[(turn + 1) % talkers + 1]
order by day desc, turn
on conflict (id) do nothing;

insert into public.offers (id, listing_id, buyer_id, seller_id, amount, from_role, status, created_at)
select md5('demo low offer ' || day)::uuid, l.id, m.id, l.seller_id, 1000 + day * 50, 'buyer', 'rejected',
  now() - day * interval '1 day'
from generate_series(7, 12, 5) as day
join public.listings l on l.id = md5('demo listing 37')::uuid
join demo_members m on m.name = 'nico.ramos'
on conflict (id) do nothing;

insert into public.search_events (id, query, created_at)
select md5('demo search ' || query || n)::uuid, query, now() - (n * 29 % 330) * interval '1 hour'
from (values
  ('charizard', 34), ('Charizard', 7), ('luffy', 29), ('umbreon', 22), ('op01-120', 15), ('booster box', 13),
  ('psa 10', 9), ('jinx', 6), ('151', 5)
) as s (query, times), generate_series(1, times) n
on conflict (id) do nothing;

drop view demo_members;
