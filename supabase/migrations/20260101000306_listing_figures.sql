-- What sellers here ask for a card, beside its outside price. Sellers write numbers freely ("OP01-120 SEC"), so the
-- code may stand anywhere in them. The server asks, past the row rules: the view leaves out shadow-banned sellers.
create function public.card_listing_figures(_game text, _card_code text)
returns table (count bigint, lowest numeric, highest numeric, average numeric)
language sql stable set search_path = '' as $$
  select count(*), min(price), max(price), avg(price)
  from public.browse_listings
  where game = _game and status = 'approved' and strpos(lower(card_number), lower(_card_code)) > 0
    -- Says nothing new, but has an index.
    and search_text like '%' || regexp_replace(lower(_card_code), '([%_\\])', '\\\1', 'g') || '%'
$$;

revoke execute on function public.card_listing_figures from public, anon, authenticated;
