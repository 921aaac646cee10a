-- The cards that members watch, and the trigger that finds their catalogue ids.

create table public.card_watches (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  card_key text not null check (char_length(card_key) between 1 and 320),
  set_code text check (char_length(set_code) <= 200),
  card_number text check (char_length(card_number) <= 100),
  name text check (char_length(name) <= 300),
  rarity_section text check (char_length(rarity_section) <= 64),
  variant_index integer check (variant_index >= 1),
  alert_above_php numeric(12, 2) check (alert_above_php >= 0 and alert_above_php <= 1000000000),
  alert_below_php numeric(12, 2) check (alert_below_php >= 0 and alert_below_php <= 1000000000),
  created_at timestamptz not null default now(),
  card_id text,
  unique (user_id, card_key)
);
comment on table public.card_watches is
  'A watched card, or a single price variant of it if section and index are set. Some queries don''t filter by user '
  'and rely on the policy: never add a policy that shows the rows of others, not even for staff.';
create index card_watches_card_key_idx on public.card_watches (card_key);
create index card_watches_card_idx on public.card_watches (card_id);
-- Banned members can't watch cards, since everybody sees how many members watch a card, and which name most of them
-- gave it.
create trigger a_refuse_banned before insert or update on public.card_watches
  for each row when (private.is_client_request()) execute function private.refuse_banned();

-- Finds the card's catalogue id, since card hubs, price pages and sellers write its set and number in different ways.
create function private.identify_watched_card() returns trigger
language plpgsql set search_path = '' as $$
begin
  new.card_id := public.find_card(null, null, new.set_code, new.card_number, new.name);
  return new;
end $$;
create trigger identify_card before insert or update of set_code, card_number, name on public.card_watches
  for each row execute function private.identify_watched_card();

alter table public.card_watches enable row level security;
revoke all on public.card_watches from anon, authenticated;
grant select, delete on public.card_watches to authenticated;
-- Watching a variant again is an upsert, which writes the same columns as the insert.
grant
  insert (user_id, card_key, set_code, card_number, name, rarity_section, variant_index, alert_above_php, alert_below_php),
  update (user_id, card_key, set_code, card_number, name, rarity_section, variant_index, alert_above_php, alert_below_php)
  on public.card_watches to authenticated;
create policy "users keep their own watches" on public.card_watches
  for all to authenticated using (user_id = (select auth.uid()));
