-- The auctions and LF posts that card hubs search for a card's name and number. Like browse_listings, both views have
-- their owner's rights and repeat the public RLS policies: with RLS, Postgres may not use an index for `like`, and
-- the hub of a card that nobody offers would read every row.

create index auctions_search_idx on public.auctions
  using gin (title extensions.gin_trgm_ops, set_name extensions.gin_trgm_ops, card_number extensions.gin_trgm_ops)
  where status = 'active';

create view public.running_auctions as
  select a.id, a.seller_id, a.title, a.game, a.category, a.language, a.set_name, a.card_number, a.card_id, a.image_url,
    a.thumbnail_url, a.starting_bid, a.current_bid, a.reserve_price, a.buy_now_price, a.no_reserve, a.bid_count,
    a.watch_count, a.ends_at, a.status
  from public.auctions a
  join public.profiles s on s.id = a.seller_id
  where a.status = 'active' and (not s.shadow_banned or a.seller_id = (select auth.uid()));
revoke all on public.running_auctions from anon, authenticated;
grant select on public.running_auctions to anon, authenticated;

create view public.open_lf_posts as
  select p.*
  from public.lf_posts p
  join public.profiles u on u.id = p.user_id
  where p.status = 'open' and (not u.shadow_banned or p.user_id = (select auth.uid()));
revoke all on public.open_lf_posts from anon, authenticated;
grant select on public.open_lf_posts to anon, authenticated;
