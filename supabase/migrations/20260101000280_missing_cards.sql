-- Maintenance of our own One Piece catalogue: card codes from decks that it lacks, and admins' photos of cards.

create table public.dozad_missing_cards (
  id uuid primary key default gen_random_uuid(),
  card_code text not null unique check (card_code ~ '^[A-Z0-9-]{1,40}$'),
  reported_by uuid references public.profiles (id) on delete set null,
  occurrences integer not null default 1,
  status text not null default 'pending' check (status in ('pending', 'resolved', 'ignored')),
  last_seen_at timestamptz not null default now(),
  resolved_by uuid references public.profiles (id) on delete set null,
  resolved_at timestamptz,
  notes text check (char_length(notes) <= 500)
);
comment on table public.dozad_missing_cards is
  'One row for each code. A further report increments its count and reopens it, but keeps who resolved it last, when, '
  'and their notes.';

create index dozad_missing_cards_queue_idx on public.dozad_missing_cards (status, last_seen_at desc);

alter table public.dozad_missing_cards enable row level security;
revoke all on public.dozad_missing_cards from anon, authenticated;
grant select, update (status, resolved_by, resolved_at, notes), delete on public.dozad_missing_cards to authenticated;

create policy "admins read the missing cards" on public.dozad_missing_cards
  for select to authenticated using ((select public.is_admin()));
create policy "admins answer reports as themselves" on public.dozad_missing_cards
  for update to authenticated using ((select public.is_admin())) with check (resolved_by = (select auth.uid()));
create policy "admins delete reports" on public.dozad_missing_cards
  for delete to authenticated using ((select public.is_admin()));

-- Records card codes that a member's page didn't find, and returns those that nobody has reported before. Definer:
-- members may neither read nor write the queue.
create function public.report_missing_cards(codes text[]) returns text[]
language plpgsql security definer set search_path = '' as $$
declare
  inserted text[];
begin
  if auth.uid() is null then
    raise exception 'Sign in to report a card' using errcode = '42501';
  end if;
  perform public.require_not_banned();
  if coalesce(cardinality(codes), 0) not between 1 and 50 then
    raise exception 'A report holds 1 to 50 card codes';
  end if;
  if exists (select from unnest(codes) code where code is null or btrim(code) !~ '^[A-Za-z0-9-]{1,40}$') then
    raise exception 'Card code must be alphanumeric with hyphens';
  end if;

  with reported as (
    select upper(btrim(code)) as code, min(place) as place
    from unnest(codes) with ordinality as given (code, place) group by 1
  ), counted as (
    -- Inserts in a fixed order, since two concurrent reports of the same codes could deadlock otherwise.
    insert into public.dozad_missing_cards as queue (card_code, reported_by)
    select code, auth.uid() from reported order by code
    on conflict (card_code) do update
      set occurrences = queue.occurrences + 1, last_seen_at = now(), status = 'pending'
    returning card_code, occurrences
  )
  select array_agg(code order by place) into inserted
  from reported join counted on card_code = code where occurrences = 1;
  return coalesce(inserted, '{}');
end
$$;
revoke all on function public.report_missing_cards from public, anon;
grant execute on function public.report_missing_cards to authenticated;

insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types) values
  ('dozad-cards', 'dozad-cards', true, 8000000,
    array['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/avif']);

create policy "admins add card photos" on storage.objects
  for insert to authenticated with check (bucket_id = 'dozad-cards' and (select public.is_admin()));
create policy "admins replace card photos" on storage.objects
  for update to authenticated using (bucket_id = 'dozad-cards' and (select public.is_admin()))
  with check (bucket_id = 'dozad-cards' and (select public.is_admin()));
create policy "everyone sees card photos" on storage.objects
  for select using (bucket_id = 'dozad-cards');
