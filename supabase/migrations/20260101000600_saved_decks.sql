-- Decks that were saved from a browser to the server: private copies, the community's published ones, and those that
-- admins feature.

create table public.saved_decks (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null default auth.uid() references auth.users (id) on delete cascade,
  -- Forms accept 120 characters; the rest is room for the " (copy)" of clones.
  deck_name text not null check (btrim(deck_name) <> '' and char_length(deck_name) <= 200),
  leader_code text check (char_length(leader_code) <= 40),
  leader_name text check (char_length(leader_name) <= 200),
  deck_json jsonb not null check (jsonb_typeof(deck_json) = 'object' and octet_length(deck_json::text) <= 32000),
  visibility text not null default 'private' check (visibility in ('private', 'public', 'featured')),
  source text not null default 'user_published' check (source in ('user_published', 'admin_seeded')),
  source_deck_id text check (char_length(source_deck_id) <= 120),
  format text not null default 'OP' check (char_length(format) <= 20),
  notes text check (char_length(notes) <= 2000),
  tags text[] not null default '{}' check (private.is_short_list(tags, 20, 40)),
  is_anonymous boolean not null default false,
  published_at timestamptz,
  updated_at timestamptz not null default now(),
  -- Publishing a deck again finds the existing copy, even after a lost response or from another tab.
  unique (user_id, source_deck_id),
  -- The pages of cards and decks read hundreds of decks together. A list with a line for every card has 5,000 bytes.
  check (visibility = 'private' or octet_length(deck_json::text) <= 8000)
);
comment on table public.saved_decks is
  'No client reads or writes user_id: a deck may be published anonymously, and its owner never changes.';
comment on column public.saved_decks.deck_json is 'Its "list" is the deck-list text, the Leader''s line first.';
comment on column public.saved_decks.source_deck_id is
  'The id, in the browser''s storage, of the deck that this one was published from.';

create index saved_decks_owner_idx on public.saved_decks (user_id, updated_at desc);
create index saved_decks_shown_idx on public.saved_decks (updated_at desc, id)
  where visibility in ('public', 'featured');

-- Keeps members from publishing or featuring decks directly: they publish through the server, which checks the list and
-- then writes with the service role.
create function private.guard_saved_deck() returns trigger
language plpgsql set search_path = '' as $$
begin
  if not private.is_client_request() or public.is_admin() then
    return new;
  end if;
  if new.visibility = 'featured' or new.source = 'admin_seeded' then
    raise exception 'Admin role required to publish featured decks' using errcode = '42501';
  end if;
  if new.visibility = 'private' then
    return new;
  end if;
  perform public.require_not_banned();
  if (new.visibility, new.deck_json, new.leader_code, new.leader_name, new.published_at)
    is distinct from (old.visibility, old.deck_json, old.leader_code, old.leader_name, old.published_at)
  then
    raise exception 'Publish this deck from the Deck Builder.' using errcode = '42501';
  end if;
  return new;
end $$;

create trigger guard_columns before insert or update on public.saved_decks
  for each row execute function private.guard_saved_deck();
create trigger set_updated_at before update on public.saved_decks
  for each row execute function private.set_updated_at();

alter table public.saved_decks enable row level security;
revoke all on public.saved_decks from anon, authenticated;
grant select (
  id, deck_name, leader_code, leader_name, deck_json, visibility, source, source_deck_id, format, notes, tags,
  is_anonymous, published_at, updated_at
) on public.saved_decks to anon, authenticated;
grant
  insert (
    id, deck_name, leader_code, leader_name, deck_json, visibility, source, source_deck_id, format, notes, tags,
    published_at
  ),
  update (deck_name, leader_code, leader_name, deck_json, visibility, source, format, notes, tags, published_at),
  delete
on public.saved_decks to authenticated;

create policy "everyone reads public and featured decks" on public.saved_decks
  for select using (visibility in ('public', 'featured'));
create policy "owners keep their own decks, admins all" on public.saved_decks
  for all to authenticated using (user_id = (select auth.uid()) or (select public.is_admin()));

-- The view runs with its owner's rights, since callers may not read user_id. The security barrier keeps conditions in a
-- caller's query from being evaluated on other members' rows.
create view public.my_saved_decks with (security_barrier) as
  select id, deck_name, leader_code, leader_name, deck_json, visibility, source, source_deck_id, format, notes, tags,
    is_anonymous, published_at, updated_at
  from public.saved_decks
  where user_id = (select auth.uid());
revoke all on public.my_saved_decks from anon, authenticated;
grant select on public.my_saved_decks to authenticated;
