-- Errors for the card audits to find: a deck of the admin with a code that no source knows and a card without a cost.

insert into public.dozad_cards (code, name, type, color, power, rarity, updated_at)
values ('P-901', 'Convention Promo', 'CHARACTER', 'Green', 5000, 'P', now() - interval '1 year')
on conflict do nothing;

insert into public.saved_decks (user_id, deck_name, leader_code, leader_name, deck_json, updated_at)
select id, 'Brook with previews', 'OP15-022', 'Brook',
  jsonb_build_object('list', E'1 OP15-022\n4 OP15-035\n4 OP15-032\n4 P-901\n4 OP19-041'), now() - interval '20 days'
from auth.users where email = 'admin@holvane.test';
