-- The address book: where a member wants parcels sent.

create table public.user_addresses (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  label text not null default 'Home' check (btrim(label) <> '' and char_length(label) <= 40),
  full_name text not null check (btrim(full_name) <> '' and char_length(full_name) <= 120),
  contact_number text not null check (btrim(contact_number) <> '' and char_length(contact_number) <= 32),
  address_line text not null check (btrim(address_line) <> '' and char_length(address_line) <= 400),
  city text check (char_length(city) <= 80),
  province text check (char_length(province) <= 80),
  postal_code text check (char_length(postal_code) <= 16),
  is_default boolean not null default false,
  created_at timestamptz not null default now()
);
comment on table public.user_addresses is
  'Private, even from staff. An address only leaves the book as a copy in a message that its owner sends.';

create index user_addresses_user_idx on public.user_addresses (user_id, created_at desc);
create unique index user_addresses_one_default_idx on public.user_addresses (user_id) where is_default;

create function private.clear_other_default_address() returns trigger
language plpgsql set search_path = '' as $$
begin
  -- Of two concurrent changes, the second has to see the first one's row.
  perform pg_advisory_xact_lock(hashtextextended('default address ' || auth.uid(), 0));
  update public.user_addresses set is_default = false where user_id = new.user_id and is_default and id <> new.id;
  return new;
end $$;
create trigger clear_other_default before insert or update of is_default on public.user_addresses
  for each row when (new.is_default) execute function private.clear_other_default_address();

alter table public.user_addresses enable row level security;
revoke all on public.user_addresses from anon, authenticated;
grant select, delete on public.user_addresses to authenticated;
grant
  insert (id, user_id, label, full_name, contact_number, address_line, city, province, postal_code, is_default),
  update (user_id, label, full_name, contact_number, address_line, city, province, postal_code, is_default)
  on public.user_addresses to authenticated;
create policy "users keep their own addresses" on public.user_addresses
  for all to authenticated using (user_id = (select auth.uid()));
