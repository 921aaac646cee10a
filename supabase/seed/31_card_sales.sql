-- Confirmed sales of one One Piece card, for its price page.
insert into public.verified_sales (
  id, seller_id, buyer_id, title, game, category, set_name, card_number, card_id, print, language, condition, final_price,
  transaction_type, buyer_confirmed, verified_at, created_at
)
select md5('demo card sale ' || days)::uuid, seller.id, buyer.id, 'Monkey.D.Luffy Leader (Parallel)', 'one_piece',
  'singles', 'Romance Dawn', 'OP01-003', 'OP01-003', 'parallel', 'japanese', 'near_mint', price, 'meetup', true,
  now() - days * interval '1 day', now() - (days + 1) * interval '1 day'
from (values (5, 2700), (18, 2550), (41, 2300)) as sold (days, price)
join auth.users seller on seller.email = 'davaodecks@holvane.test'
join auth.users buyer on buyer.email = 'ana.reyes@holvane.test'
on conflict (id) do nothing;
