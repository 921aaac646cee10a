-- The trust figures, tiers, badges and indicators of members. They are computed from confirmed sales, auctions,
-- reviews, answered messages and identity checks, and no client can write them.

-- Requirements for tiers, badges and indicators ---------------------------------------------------------------------

create function private.earned_tier(deals integer, rating numeric) returns text
language sql immutable set search_path = '' as $$
  select case
    when deals >= 200 and rating >= 4.8 then 'black_label'
    when deals >= 50 and rating >= 4.5 then 'gold'
    when deals >= 10 and rating >= 4.0 then 'silver'
    when deals >= 3 then 'bronze'
  end
$$;

create function private.earned_badges(
  is_verified boolean, sales integer, answers integer, response_rate double precision, response_minutes double precision
) returns text[]
language sql immutable set search_path = '' as $$
  select array_remove(array[
    case when is_verified then 'verified_identity' end,
    case when sales >= 1 then 'first_sale' end,
    case when sales >= 20 then 'many_sales' end,
    case when answers >= 5 and response_rate >= 0.8 and response_minutes <= 60 then 'quick_replies' end
  ], null)
$$;

create function private.earned_indicators(
  deals_with_peer integer, meetups integer, smooth_reviews integer, payment_reviews integer, packaging_reviews integer
) returns text[]
language sql immutable set search_path = '' as $$
  select array_remove(array[
    case when deals_with_peer >= 2 then 'repeat_partner' end,
    case when meetups >= 1 then 'meetup_verified' end,
    case when smooth_reviews >= 3 then 'smooth_transactions' end,
    case when payment_reviews >= 3 then 'fast_payer' end,
    case when packaging_reviews >= 3 then 'secure_packaging' end
  ], null)
$$;

-- The figures -------------------------------------------------------------------------------------------------------

create table public.trust_tallies (
  user_id uuid primary key references public.profiles (id) on delete cascade,
  sales integer not null default 0,
  purchases integer not null default 0,
  meetups integer not null default 0,
  auctions_won integer not null default 0,
  auction_sales integer not null default 0,
  reviews integer not null default 0,
  stars integer not null default 0,
  smooth_reviews integer not null default 0,
  payment_reviews integer not null default 0,
  packaging_reviews integer not null default 0,
  inquiries integer not null default 0,
  answers integer not null default 0,
  waited_minutes double precision not null default 0
);
comment on table public.trust_tallies is
  'Running totals. Triggers only add to them or subtract from them, so that no concurrent change is lost and no '
  'history has to be read.';
comment on column public.trust_tallies.auctions_won is 'Auctions of this seller that ended with a winner.';
comment on column public.trust_tallies.inquiries is 'How many members have written to this member first.';

alter table public.trust_tallies enable row level security;
revoke all on public.trust_tallies from anon, authenticated;

create table public.first_contacts (
  sender_id uuid not null references public.profiles (id) on delete cascade,
  recipient_id uuid not null references public.profiles (id) on delete cascade,
  sent_at timestamptz not null,
  answered_at timestamptz,
  primary key (sender_id, recipient_id)
);
comment on table public.first_contacts is 'Which of two members wrote first, and when the other one first answered.';
create unique index first_contacts_pair_idx
  on public.first_contacts (least(sender_id, recipient_id), greatest(sender_id, recipient_id));
create index first_contacts_recipient_idx on public.first_contacts (recipient_id, sent_at);

alter table public.first_contacts enable row level security;
revoke all on public.first_contacts from anon, authenticated;

-- The view runs with its owner's rights: everybody may read the figures, but not the totals behind them.
create view public.user_trust_stats as
  select t.user_id,
    greatest(extract(day from now() - p.created_at), 0)::integer as account_age_days,
    coalesce(p.successful_deals_override, t.sales + t.purchases) as verified_deals,
    t.sales as verified_sales_count,
    t.purchases as purchases_count,
    t.auction_sales as auctions_completed,
    case when t.auctions_won > 0 then least(t.auction_sales::double precision / t.auctions_won, 1) end
      as auction_completion_rate,
    t.reviews as reviews_count,
    t.stars::double precision / nullif(t.reviews, 0) as avg_rating,
    -- Members have a day to answer: until then, a new message doesn't lower their rate.
    t.answers::double precision / nullif(t.inquiries - (select count(*) from public.first_contacts c
      where c.recipient_id = t.user_id and c.answered_at is null and c.sent_at > now() - interval '1 day'), 0)
      as response_rate,
    t.waited_minutes / nullif(t.answers, 0) as avg_response_minutes,
    private.earned_tier(t.sales + t.purchases, t.stars::numeric / nullif(t.reviews, 0)) as trust_tier
  from public.trust_tallies t
  join public.profiles p on p.id = t.user_id;
revoke all on public.user_trust_stats from anon, authenticated;
grant select on public.user_trust_stats to anon, authenticated;

create function public.get_user_deal_counts(_user_id uuid) returns table (sales_count integer, purchases_count integer)
language sql stable set search_path = '' as $$
  select s.verified_sales_count, s.purchases_count from public.user_trust_stats s where s.user_id = _user_id
$$;

-- Definer: reads the totals, and the sales between the two members. Those sales only count if the caller is the peer:
-- otherwise, anybody could find out who deals with whom.
create function public.get_user_trust_indicators(_user_id uuid, _peer_id uuid default null) returns text[]
language sql stable security definer set search_path = '' as $$
  select private.earned_indicators(
    (select count(*)::integer from public.verified_sales s
      where _peer_id = auth.uid() and s.buyer_confirmed and s.earns_trust and not s.excluded_from_market
        and ((s.seller_id = _user_id and s.buyer_id = _peer_id) or (s.seller_id = _peer_id and s.buyer_id = _user_id))),
    t.meetups, t.smooth_reviews, t.payment_reviews, t.packaging_reviews)
  from public.trust_tallies t where t.user_id = _user_id
$$;
revoke execute on function public.get_user_trust_indicators(uuid, uuid) from public;
grant execute on function public.get_user_trust_indicators(uuid, uuid) to anon, authenticated;

-- Badges ------------------------------------------------------------------------------------------------------------

create table public.badge_definitions (
  code text primary key,
  name text not null,
  description text,
  icon text,
  tier text not null default 'plain',
  manual boolean not null default false
);
comment on column public.badge_definitions.manual is
  'Whether the badge is given by hand in the database. Figures neither award nor withdraw such a badge.';

insert into public.badge_definitions (code, name, description, icon, tier) values
  ('verified_identity', 'Verified Identity', 'Holvane''s team has checked who this member is.', 'BadgeCheck', 'gold'),
  ('first_sale', 'First Sale', 'Made a sale that its buyer confirmed.', 'Handshake', 'plain'),
  ('many_sales', 'Seasoned Seller', 'Buyers have confirmed 20 sales or more.', 'TrendingUp', 'silver'),
  ('quick_replies', 'Quick Replies', 'Answers most new conversations, within an hour on average.', 'Zap', 'silver');

alter table public.badge_definitions enable row level security;
revoke all on public.badge_definitions from anon, authenticated;
grant select on public.badge_definitions to anon, authenticated;
create policy "everyone reads what badges mean" on public.badge_definitions for select using (true);

create table public.user_badges (
  user_id uuid not null references public.profiles (id) on delete cascade,
  badge_code text not null references public.badge_definitions (code) on delete cascade,
  awarded_at timestamptz not null default now(),
  primary key (user_id, badge_code)
);

alter table public.user_badges enable row level security;
revoke all on public.user_badges from anon, authenticated;
grant select on public.user_badges to anon, authenticated;
create policy "everyone reads badges" on public.user_badges for select using (true);

-- The caller must have locked the member's tally, so that two awards never mix.
create function private.award_badges(_user_id uuid) returns void
language sql set search_path = '' as $$
  with earned as (
    select unnest(private.earned_badges(p.verified, t.sales, t.answers, s.response_rate, s.avg_response_minutes)) as code
    from public.trust_tallies t
    join public.user_trust_stats s using (user_id)
    join public.profiles p on p.id = t.user_id
    where t.user_id = _user_id
  ), withdrawn as (
    delete from public.user_badges b using public.badge_definitions d
    where b.user_id = _user_id and d.code = b.badge_code and not d.manual and d.code not in (select code from earned)
  )
  insert into public.user_badges (user_id, badge_code) select _user_id, code from earned on conflict do nothing
$$;

-- Triggers that update the figures ----------------------------------------------------------------------------------

-- Everybody who deals with a member updates that member's tally, and a slow request could keep it locked. So the
-- triggers that follow sales, reviews and messages are deferred: they lock the tally at the commit.

-- Definer, like all trigger functions below: they write what no client may, for other members than the caller.
create function private.follow_profile_trust() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  insert into public.trust_tallies (user_id) values (new.id) on conflict do nothing;
  perform from public.trust_tallies where user_id = new.id for update;
  perform private.award_badges(new.id);
  return null;
end $$;
create trigger follow_trust after insert or update of verified on public.profiles
  for each row execute function private.follow_profile_trust();

-- `step` is 1 to count a sale and -1 to take it back.
create function private.tally_sale(sale public.verified_sales, step integer) returns void
language sql set search_path = '' as $$
  update public.trust_tallies t set
    sales = t.sales + case when t.user_id = sale.seller_id then step else 0 end,
    purchases = t.purchases + case when t.user_id = sale.buyer_id then step else 0 end,
    meetups = t.meetups + case when sale.transaction_type = 'meetup' then step else 0 end,
    auction_sales = t.auction_sales + case when t.user_id = sale.seller_id and sale.source = 'auction' then step else 0 end
  where t.user_id in (sale.seller_id, sale.buyer_id)
    and sale.buyer_confirmed and sale.earns_trust and not sale.excluded_from_market
$$;

create function private.follow_sale_trust() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  parties constant uuid[] := array[old.seller_id, old.buyer_id, new.seller_id, new.buyer_id];
begin
  if old.buyer_confirmed or new.buyer_confirmed then
    -- Locks in a fixed order, since two members who confirm each other's sales concurrently could deadlock otherwise.
    perform from public.trust_tallies where user_id = any (parties) order by user_id for update;
    perform private.tally_sale(old, -1);
    perform private.tally_sale(new, 1);
    perform private.award_badges(user_id) from public.trust_tallies where user_id = any (parties);
  end if;
  return null;
end $$;
create constraint trigger follow_trust after insert or delete or update of buyer_confirmed, earns_trust, excluded_from_market
  on public.verified_sales initially deferred for each row execute function private.follow_sale_trust();

-- A won auction still counts when the auction or its winner is deleted, and so does the resulting sale.
create function private.follow_auction_trust() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if old.winner_id is null then
    update public.trust_tallies set auctions_won = auctions_won + 1 where user_id = new.seller_id;
  end if;
  return null;
end $$;
create constraint trigger follow_trust after insert or update of winner_id on public.auctions initially deferred
  for each row when (new.winner_id is not null) execute function private.follow_auction_trust();

-- The review page and the account's dialog offer different tags for the same praise.
create function private.tally_review(review public.transaction_reviews, step integer) returns void
language sql set search_path = '' as $$
  update public.trust_tallies t set
    reviews = t.reviews + step,
    stars = t.stars + step * review.stars,
    smooth_reviews = t.smooth_reviews + step * (review.tags && array['Smooth transaction', 'Smooth meetup'])::integer,
    payment_reviews = t.payment_reviews + step * (review.tags && array['Prompt payment'])::integer,
    packaging_reviews = t.packaging_reviews + step * (review.tags && array['Secure packaging', 'Well packaged'])::integer
  where t.user_id = review.reviewee_id and not review.hidden
$$;

create function private.follow_review_trust() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.tally_review(old, -1);
  perform private.tally_review(new, 1);
  return null;
end $$;
create constraint trigger follow_trust after insert or delete or update of stars, tags, hidden
  on public.transaction_reviews initially deferred for each row execute function private.follow_review_trust();

create function private.follow_message_trust() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  asked_at timestamptz;
begin
  insert into public.first_contacts (sender_id, recipient_id, sent_at)
  values (new.sender_id, new.recipient_id, new.created_at) on conflict do nothing;
  if found then
    update public.trust_tallies set inquiries = inquiries + 1 where user_id = new.recipient_id;
    perform private.award_badges(new.recipient_id);
    return null;
  end if;

  update public.first_contacts set answered_at = new.created_at
  where sender_id = new.recipient_id and recipient_id = new.sender_id and answered_at is null
  returning sent_at into asked_at;
  if found then
    update public.trust_tallies set
      answers = answers + 1,
      waited_minutes = waited_minutes + greatest(extract(epoch from new.created_at - asked_at) / 60, 0)
    where user_id = new.sender_id;
    perform private.award_badges(new.sender_id);
  end if;
  return null;
end $$;
create constraint trigger follow_trust after insert on public.messages initially deferred
  for each row execute function private.follow_message_trust();

revoke execute on function
  private.award_badges(uuid), private.tally_sale(public.verified_sales, integer),
  private.tally_review(public.transaction_reviews, integer), private.follow_profile_trust(), private.follow_sale_trust(),
  private.follow_auction_trust(), private.follow_review_trust(), private.follow_message_trust()
  from public;
