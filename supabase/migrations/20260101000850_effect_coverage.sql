-- How much of the printed effect text the simulator plays by itself: scans of a whole catalogue, and the lab's
-- reports on tournament decks. Both are built in an admin's browser and never changed afterwards.

create table public.dozad_effect_coverage_scans (
  id uuid primary key default gen_random_uuid(),
  scanned_at timestamptz not null default now(),
  created_by uuid default auth.uid() references auth.users (id) on delete set null,
  cards_scanned integer not null check (cards_scanned between 0 and 100000),
  duration_ms integer not null check (duration_ms between 0 and 86400000),
  coverage_pct double precision not null check (coverage_pct between 0 and 100),
  fully_automated integer not null check (fully_automated >= 0),
  partial integer not null check (partial >= 0),
  manual integer not null check (manual >= 0),
  unsupported integer not null check (unsupported >= 0),
  payload jsonb not null check (jsonb_typeof(payload) = 'object' and octet_length(payload::text) <= 32000000)
);
comment on column public.dozad_effect_coverage_scans.manual is
  'The cards that need a choice, plus the smart ones, which only need it if several targets are legal. The payload''s '
  'accounting counts them separately.';

create index dozad_effect_coverage_scans_newest_idx on public.dozad_effect_coverage_scans (scanned_at desc);
create index dozad_effect_coverage_scans_author_idx on public.dozad_effect_coverage_scans (created_by);

alter table public.dozad_effect_coverage_scans enable row level security;
revoke all on public.dozad_effect_coverage_scans from anon, authenticated;
grant
  select,
  insert (created_by, cards_scanned, duration_ms, coverage_pct, fully_automated, partial, manual, unsupported, payload)
on public.dozad_effect_coverage_scans to authenticated;

create policy "admins read all scans" on public.dozad_effect_coverage_scans
  for select to authenticated using ((select public.is_admin()));
create policy "admins store scans as themselves" on public.dozad_effect_coverage_scans
  for insert to authenticated with check ((select public.is_admin()) and created_by = (select auth.uid()));

create table public.meta_coverage_reports (
  id uuid primary key default gen_random_uuid(),
  created_at timestamptz not null default now(),
  created_by uuid default auth.uid() references auth.users (id) on delete set null,
  batch_name text not null check (char_length(batch_name) <= 200),
  deck_count integer not null check (deck_count between 0 and 20),
  avg_coverage_pct double precision not null check (avg_coverage_pct between 0 and 100),
  lowest_confidence_deck text check (char_length(lowest_confidence_deck) <= 2000),
  top_unsupported_card text check (char_length(top_unsupported_card) <= 2000),
  payload json not null check (json_typeof(payload) = 'object' and octet_length(payload::text) <= 4000000)
);
comment on column public.meta_coverage_reports.payload is
  'Stored as json, since jsonb sorts keys: a report that is opened from the history must export the same file as '
  'before.';

create index meta_coverage_reports_newest_idx on public.meta_coverage_reports (created_at desc);
create index meta_coverage_reports_author_idx on public.meta_coverage_reports (created_by);

alter table public.meta_coverage_reports enable row level security;
revoke all on public.meta_coverage_reports from anon, authenticated;
grant
  select,
  insert (created_by, batch_name, deck_count, avg_coverage_pct, lowest_confidence_deck, top_unsupported_card, payload),
  delete
on public.meta_coverage_reports to authenticated;

create policy "admins read all reports" on public.meta_coverage_reports
  for select to authenticated using ((select public.is_admin()));
create policy "admins store reports as themselves" on public.meta_coverage_reports
  for insert to authenticated with check ((select public.is_admin()) and created_by = (select auth.uid()));
create policy "admins delete any report" on public.meta_coverage_reports
  for delete to authenticated using ((select public.is_admin()));
