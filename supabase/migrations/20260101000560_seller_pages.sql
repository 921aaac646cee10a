-- What the public page of a member needs: indexes, and who follows or blocks the member.

-- The first index is for the storefront and its counts.
create index listings_storefront_idx on public.listings (seller_id, status, created_at desc, id desc);
create index listings_activity_idx on public.listings (seller_id, updated_at desc);

create table public.seller_follows (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  seller_id uuid not null references public.profiles (id) on delete cascade,
  muted boolean not null default false,
  created_at timestamptz not null default now(),
  unique (user_id, seller_id),
  check (user_id <> seller_id)
);
comment on table public.seller_follows is
  'Who follows whom is private, even from the seller; only the number is public.';
create index seller_follows_seller_idx on public.seller_follows (seller_id);
create trigger a_refuse_banned before insert on public.seller_follows
  for each row when (private.is_client_request()) execute function private.refuse_banned();

alter table public.seller_follows enable row level security;
revoke all on public.seller_follows from anon, authenticated;
grant select, delete on public.seller_follows to authenticated;
grant insert (user_id, seller_id), update (muted) on public.seller_follows to authenticated;
create policy "users keep their own follows" on public.seller_follows
  for all to authenticated using (user_id = (select auth.uid()));

-- Definer: counts rows that the caller may not read.
create function public.get_seller_follower_count(_seller_id uuid) returns integer
language sql stable security definer set search_path = '' as $$
  select count(*)::integer from public.seller_follows f where f.seller_id = _seller_id
$$;
revoke execute on function public.get_seller_follower_count(uuid) from public;
grant execute on function public.get_seller_follower_count(uuid) to anon, authenticated;

create table public.blocked_users (
  id uuid primary key default gen_random_uuid(),
  blocker_id uuid not null references public.profiles (id) on delete cascade,
  blocked_id uuid not null references public.profiles (id) on delete cascade,
  created_at timestamptz not null default now(),
  unique (blocker_id, blocked_id),
  check (blocker_id <> blocked_id)
);
comment on table public.blocked_users is
  'Blocking a member hides their storefront and their unanswered sales from the blocker. It also refuses their '
  'messages, their offers, their bids and their sales without a deal, and drops most notifications about them.';
create index blocked_users_blocked_idx on public.blocked_users (blocked_id);

alter table public.blocked_users enable row level security;
revoke all on public.blocked_users from anon, authenticated;
grant select, delete on public.blocked_users to authenticated;
grant insert (blocker_id, blocked_id) on public.blocked_users to authenticated;
create policy "users keep their own blocks" on public.blocked_users
  for all to authenticated using (blocker_id = (select auth.uid()));

-- Definer, like the two functions below that refuse blocked members: nobody may read who has blocked them.
create function private.require_not_blocked_by(_member_id uuid) returns void
language plpgsql stable security definer set search_path = '' as $$
begin
  if exists (select from public.blocked_users b where b.blocker_id = _member_id and b.blocked_id = auth.uid()) then
    raise exception 'This member doesn''t want to hear from you.' using errcode = '42501';
  end if;
end $$;
create function private.refuse_blocked() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_not_blocked_by(new.recipient_id);
  return new;
end $$;
revoke execute on function private.require_not_blocked_by(uuid), private.refuse_blocked() from public;
create trigger a_refuse_blocked before insert on public.messages
  for each row when (private.is_client_request()) execute function private.refuse_blocked();

-- A blocked seller can only record a sale that belongs to a deal. Otherwise, they could still reach the buyer through
-- the notes of sales. If two concurrent sales are for the same deal, only the first is linked to it, and the second is
-- refused.
create function private.refuse_blocked_sale() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if not exists (select from public.deals d where d.sale_id = new.id) then
    perform private.require_not_blocked_by(new.buyer_id);
  end if;
  return null;
end $$;
revoke execute on function private.refuse_blocked_sale() from public;
-- Its name puts it after c_follow_in_deals, which links a sale to its deal.
create trigger c_refuse_blocked after insert on public.verified_sales
  for each row when (new.source = 'listing' and private.is_client_request())
  execute function private.refuse_blocked_sale();

-- Drops notifications from blocked members, and limits how many a member gets about another member per hour. Some
-- always arrive, since the member is waiting for them: answers to their own sales and offers, higher bids than theirs,
-- results of auctions, and changes of their staff role.
-- Definer: nobody may read who has blocked them.
create function private.drop_unwanted_notifications() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  awaited constant text[] := array['offer_replied', 'auction_outbid', 'auction_won', 'staff_role_changed'];
  -- How many notifications of one type a member gets about another member per hour. Chats and everything that staff
  -- approve one by one have no such limit.
  most constant integer := case
    when new.type in ('saved_search_lf', 'seller_update_break_live') then 5
    when new.type in ('sale_confirm_request', 'listing_interest', 'auction_new_bid') then 20 end;
begin
  if new.type <> all (awaited) and exists (
    select from public.blocked_users b where b.blocker_id = new.user_id and b.blocked_id = new.related_user_id
  ) then
    return null;
  elsif most is not null and (
    select count(*) from public.notifications n
    where n.user_id = new.user_id and n.related_user_id = new.related_user_id and n.type = new.type
      and n.created_at > now() - interval '1 hour'
  ) >= most then
    return null;
  end if;
  return new;
end $$;
revoke execute on function private.drop_unwanted_notifications() from public;
-- Notifications for staff are never dropped.
create trigger drop_unwanted before insert on public.notifications
  for each row when (new.related_user_id is not null and new.type not like 'admin\_%' and not private.is_client_request())
  execute function private.drop_unwanted_notifications();
