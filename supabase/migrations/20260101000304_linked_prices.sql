-- Prices that follow the market: the history of the repricing, and how a seller resumes it after a pause.

create table public.listing_price_history (
  id uuid primary key default gen_random_uuid(),
  listing_id uuid not null references public.listings (id) on delete cascade,
  seller_id uuid not null references public.profiles (id) on delete cascade,
  old_price_php numeric(12, 2),
  new_price_php numeric(12, 2),
  old_reference_php numeric(12, 2),
  new_reference_php numeric(12, 2),
  pricing_percentage numeric(7, 2),
  floor_php numeric(12, 2),
  ceiling_php numeric(12, 2),
  reason text not null check (reason in ('auto_repriced', 'paused_price_swing')),
  created_at timestamptz not null default now()
);
comment on table public.listing_price_history is
  'What the repricing did to market-linked listings: each new price, and each pause because the price would have '
  'changed too much.';
create index listing_price_history_listing_idx on public.listing_price_history (listing_id, created_at desc);
create index listing_price_history_seller_idx on public.listing_price_history (seller_id);

alter table public.listing_price_history enable row level security;
revoke all on public.listing_price_history from anon, authenticated;
grant select on public.listing_price_history to authenticated;
create policy "sellers read their own, staff read all" on public.listing_price_history
  for select to authenticated using (seller_id = (select auth.uid()) or (select private.is_staff()));

-- Stores the result of one listing's repricing together with its history. `_read_at` is the updated_at that the
-- decision was based on. If the listing was changed in the meantime or is being saved, stores nothing and returns
-- false.
create function public.apply_repricing(
  _listing_id uuid, _read_at timestamptz, _new_price numeric default null, _new_reference numeric default null,
  _pause_status text default null, _pause_reason text default null
) returns boolean
language plpgsql set search_path = '' as $$
declare
  listing public.listings;
  is_repriced boolean;
begin
  select * into listing from public.listings
  where id = _listing_id and updated_at = _read_at and status = 'approved' and auto_pricing_status = 'active'
  for no key update skip locked;
  if not found then
    return false;
  end if;
  is_repriced := coalesce(_pause_status is null and _new_price <> listing.price, false);

  update public.listings set
    price = case when is_repriced then _new_price else price end,
    market_link_computed_price = case when is_repriced then _new_price else market_link_computed_price end,
    market_reference_snapshot_at = case when is_repriced then now() else market_reference_snapshot_at end,
    last_auto_priced_at = case when is_repriced then now() else last_auto_priced_at end,
    last_market_reference_checked_at = now(),
    market_reference_php = coalesce(_new_reference, market_reference_php),
    auto_pricing_status = coalesce(_pause_status, auto_pricing_status),
    auto_pricing_pause_reason = _pause_reason
  where id = _listing_id;

  if is_repriced or _pause_status = 'price_swing_review' then
    insert into public.listing_price_history (listing_id, seller_id, old_price_php, new_price_php,
      old_reference_php, new_reference_php, pricing_percentage, floor_php, ceiling_php, reason)
    values (listing.id, listing.seller_id, listing.price, case when is_repriced then _new_price else listing.price end,
      listing.market_reference_php, _new_reference, listing.market_link_percentage, listing.market_link_min_floor,
      listing.market_link_max_ceiling, case when is_repriced then 'auto_repriced' else 'paused_price_swing' end);
  end if;
  return true;
end $$;
revoke execute on function public.apply_repricing(uuid, timestamptz, numeric, numeric, text, text)
  from public, anon, authenticated;
grant execute on function public.apply_repricing(uuid, timestamptz, numeric, numeric, text, text) to service_role;

-- Resumes the automatic prices of a paused listing. After a large swing this accepts the new price, or the next pass
-- would pause the listing again. If the seller has since chosen a print without a market price, the price stays.
create function public.resume_auto_pricing(_listing_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
declare
  listing public.listings;
  next_price numeric;
begin
  perform public.require_not_banned();
  select * into listing from public.listings where id = _listing_id and seller_id = auth.uid() for no key update;
  if not found then
    raise exception 'Only the seller can resume automatic pricing.' using errcode = '42501';
  elsif listing.auto_pricing_status = 'active' then
    return;
  elsif listing.sold_at is not null or listing.pricing_mode <> 'market_linked'
    or listing.market_link_update_mode <> 'live_auto_update'
    or listing.game not in ('pokemon', 'one_piece', 'gundam', 'riftbound')
    or coalesce(listing.market_link_min_floor, 0) <= 0 or coalesce(listing.market_link_percentage, 0) <= 0 then
    raise exception 'This listing can''t follow the market price.';
  end if;
  next_price := case when listing.auto_pricing_status = 'price_swing_review' and listing.market_reference_php > 0 then
    round(least(
      greatest(listing.market_reference_php * listing.market_link_percentage / 100, listing.market_link_min_floor),
      nullif(listing.market_link_max_ceiling, 0)))
    else listing.price end;
  if next_price <= 0 or next_price > 100000000 then
    raise exception 'A listing''s price must be between ₱1 and ₱100,000,000.';
  end if;
  update public.listings set auto_pricing_status = 'active', auto_pricing_pause_reason = null, price = next_price
  where id = _listing_id;
end $$;
revoke execute on function public.resume_auto_pricing(uuid) from public, anon;
grant execute on function public.resume_auto_pricing(uuid) to authenticated;
