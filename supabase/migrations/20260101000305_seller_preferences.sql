create table public.seller_preferences (
  user_id uuid primary key references public.profiles (id) on delete cascade,
  gcash_accepted boolean not null default false,
  maya_accepted boolean not null default false,
  downpayment_accepted boolean not null default false,
  reservation_available boolean not null default false,
  show_sold_price boolean not null default true,
  shipping_available boolean not null default true,
  ships_lbc boolean not null default false,
  ships_jnt boolean not null default false,
  ships_lalamove boolean not null default false,
  same_day_delivery boolean not null default false,
  shipping_notes text check (char_length(shipping_notes) <= 1000),
  meetup_available boolean not null default false,
  meetup_locations text[] not null default '{}'
    check (meetup_locations <@ private.locations() and private.is_short_list(meetup_locations, 6, 10)),
  updated_at timestamptz not null default now()
);
comment on table public.seller_preferences is
  'Default terms for a seller''s next listing. The columns have the same meaning as in listings.';
create trigger set_updated_at before update on public.seller_preferences
  for each row execute function private.set_updated_at();

alter table public.seller_preferences enable row level security;
revoke all on public.seller_preferences from anon, authenticated;
grant select, insert, delete on public.seller_preferences to authenticated;
-- A save is an upsert, which also writes the user's id.
grant update (user_id, gcash_accepted, maya_accepted, downpayment_accepted, reservation_available, show_sold_price,
  shipping_available, ships_lbc, ships_jnt, ships_lalamove, same_day_delivery, shipping_notes, meetup_available,
  meetup_locations) on public.seller_preferences to authenticated;
create policy "users keep their own terms" on public.seller_preferences
  for all to authenticated using (user_id = (select auth.uid()));
