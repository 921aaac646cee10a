-- The reputation of the demo seller: answered questions, reviews, followers and updates. Triggers compute all figures
-- and badges from these rows. The script is idempotent.

insert into auth.users (email, email_confirmed_at, raw_user_meta_data, created_at)
select email, now(), jsonb_build_object('display_name', name), now() - age * interval '1 day'
from (values
  ('bea.villanueva@holvane.test', 'Bea Villanueva', 190),
  ('carlo.dizon@holvane.test', 'Carlo Dizon', 120),
  ('trish.uy@holvane.test', 'Trish Uy', 64)
) as collectors (email, name, age)
where not exists (select 1 from auth.users u where lower(u.email) = collectors.email);

create temporary view demo_members as select id, split_part(email, '@', 1) as name, created_at from auth.users;

-- Accounts must be older than their first deal.
update public.profiles p
set created_at = least(p.created_at, case m.name when 'seller' then now() - interval '640 days'
  when 'buyer' then now() - interval '150 days' else m.created_at end)
from demo_members m where m.id = p.id;

insert into public.messages (id, sender_id, recipient_id, body, read_at, created_at)
select md5('demo inquiry ' || asker.name || turn.is_answer)::uuid,
  case when turn.is_answer then seller.id else asker.id end, case when turn.is_answer then asker.id else seller.id end,
  turn.body, turn.sent_at + interval '1 minute', turn.sent_at
from (values
  ('ana.reyes', 74, 9, 'Do you still have Evolving Skies alt arts?', 'A few! I will list them tonight.'),
  ('davaodecks', 68, 24, 'Can you ship a sealed box to Davao?', 'Yes, double-boxed through LBC.'),
  ('bea.villanueva', 31, 6, 'Are you at SM North this weekend?', 'Saturday from 2 PM, at the food court.'),
  ('carlo.dizon', 22, 41, 'Do you take trades for slabs?', 'Cash only for now, sorry.'),
  ('trish.uy', 16, 12, 'Will you restock card holders?', 'Next week. Follow me and you will hear first.')
) as talk (name, days, wait, question, answer)
join demo_members asker using (name)
join demo_members seller on seller.name = 'seller'
cross join lateral (values
  (false, question, now() - days * interval '1 day'),
  (true, answer, now() - days * interval '1 day' + wait * interval '1 minute')
) as turn (is_answer, body, sent_at)
order by turn.sent_at
on conflict (id) do nothing;

insert into public.transaction_reviews (
  sale_id, reviewer_id, reviewee_id, reviewer_role, stars, comment, tags, created_at
)
select s.id, s.buyer_id, s.seller_id, 'buyer', stars, comment, tags, s.verified_at + interval '9 hours'
from (values
  (1, 1, 5, 'Top-loaded, team-bagged and between two cardboards. This is how it is done.', array['Secure packaging', 'Item as described']),
  (4, 2, 5, 'On time at SM North, and let me weigh the box.', array['On-time meetup', 'Smooth transaction']),
  (4, 3, 4, 'A small dent on one corner of the box, which he had told me about.', array['Well packaged']),
  (1, 4, 5, null, array['Smooth meetup', 'Recommended seller']),
  (1, 7, 5, 'Third deal with Kanto, never a surprise.', array['Legit seller', 'Fast response']),
  (4, 8, 5, 'Replied within minutes, and we met the same day.', array['Fast response', 'Smooth transaction'])
) as r (n, week, stars, comment, tags)
join public.listings l on l.id = md5('demo listing ' || n)::uuid
join public.verified_sales s on s.id = md5('demo old sale ' || l.title || week)::uuid
on conflict do nothing;

insert into public.transaction_reviews (
  sale_id, reviewer_id, reviewee_id, reviewer_role, stars, comment, tags, created_at
)
select s.id, s.seller_id, s.buyer_id, 'seller', 5, comment, array['Prompt payment', 'Easy to deal with'],
  s.verified_at + interval '7 hours'
from (values (39, 'Came early and knew what he was looking at.'), (40, 'Paid within the hour.'), (42, null)) as r (n, comment)
join public.verified_sales s on s.id = md5('demo sale ' || n)::uuid
on conflict do nothing;

insert into public.seller_follows (user_id, seller_id)
select follower.id, seller.id
from demo_members follower, demo_members seller
where (seller.name = 'seller'
    and follower.name in ('buyer', 'ana.reyes', 'davaodecks', 'jp.santos', 'bea.villanueva', 'carlo.dizon', 'trish.uy'))
  or (seller.name = 'ana.reyes' and follower.name in ('buyer', 'trish.uy'))
on conflict do nothing;

insert into public.seller_updates (id, seller_id, update_type, body, created_at)
select md5('demo update ' || n)::uuid, m.id, type, body, now() - hours * interval '1 hour'
from (values
  (1, 'stock', 5, E'Fresh from Japan: Awakening of the New Era boxes, all factory sealed.\nTwo for each buyer, please.'),
  (2, 'break', 30, 'Live break on Friday at 8 PM: one case of Pokémon Card 151, sold by the pack.'),
  (3, 'preorder', 100, 'Preorders for the next One Piece set are open. 30% down, the rest on release day.'),
  (4, 'event', 220, 'Find my table at the SM North EDSA card fair this weekend. Bring your binders!'),
  (5, 'general', 500, 'Orders paid before noon now ship on the same day.')
) as u (n, type, hours, body)
join demo_members m on m.name = 'seller'
on conflict (id) do nothing;

insert into public.card_watches (user_id, card_key, set_code, card_number, name)
select m.id, lower(set_code || '-' || card_number), set_code, card_number, card
from (values ('OP01', '003', 'Monkey.D.Luffy'), ('OP01', '120', 'Shanks')) as w (set_code, card_number, card)
join demo_members m on m.name = 'buyer'
on conflict do nothing;

insert into public.saved_searches (id, user_id, name, type, filters)
select md5('demo search ' || title)::uuid, m.id, title, type, filters::jsonb
from (values
  ('One Piece singles under ₱5,000', 'listing', '{"game": "one_piece", "category": "singles", "max": 5000}'),
  ('Pokémon wanted, cash ready', 'lf', '{"game": "pokemon", "cash_ready": true}')
) as s (title, type, filters)
join demo_members m on m.name = 'buyer'
on conflict (id) do nothing;

-- Marks the notifications that these rows caused as read, except the newest update's.
update public.notifications n set read_at = now()
where read_at is null and (
  type = 'review_received'
  or (type like 'seller_update%' and link not like '%' || md5('demo update 1')::uuid)
  or (type = 'message' and body in (select m.body from public.messages m where m.read_at is not null)));

drop view demo_members;
