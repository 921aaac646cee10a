-- Tasks for an admin: deck codes that the catalogue lacks, and a picture of each catalogue that could not be copied.

insert into public.dozad_missing_cards (card_code, occurrences, status, last_seen_at) values
  ('OP19-004', 12, 'pending', now() - interval '2 hours'),
  ('OP19-041', 5, 'pending', now() - interval '1 day'),
  ('EB09-010', 1, 'pending', now() - interval '4 days'),
  ('OP1-1', 2, 'ignored', now() - interval '9 days')
on conflict do nothing;

insert into public.dozad_cards (
  code, name, type, color, cost, power, rarity, approved, image_url, image_sync_status, image_sync_error,
  image_synced_at, updated_at
) values (
  'P-900', 'Tournament Prize (not yet released)', 'CHARACTER', 'Red', 3, 4000, 'P', false,
  'https://images.holvane.test/P-900.png', 'failed', 'HTTP 404', now() - interval '1 day', now() - interval '1 year'
) on conflict do nothing;

insert into public.pokemon_cards (
  card_id, name, set_id, set_name, number, source, language, source_updated_at, image_large_url, image_sync_status,
  image_sync_error, image_synced_at
) values (
  'promo-900', 'League Trophy', 'promo', 'League Promos', '900', 'pokemon_tcg_github', 'en', now(),
  'https://images.holvane.test/promo-900.png', 'failed', 'HTTP 404', now() - interval '1 day'
) on conflict do nothing;
