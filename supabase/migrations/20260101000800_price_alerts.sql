-- Price alerts: rules on the yen price of one print of a One Piece card.

create table public.card_price_alerts (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references public.profiles (id) on delete cascade,
  watch_id uuid references public.card_watches (id) on delete cascade,
  card_code text not null check (char_length(card_code) between 1 and 32),
  rarity_section text not null check (char_length(rarity_section) between 1 and 16),
  variant_index integer not null default 1 check (variant_index between 1 and 50),
  alert_type text not null
    check (alert_type in ('new_ath', 'new_atl', 'above_target', 'below_target', 'daily_move', 'weekly_move')),
  currency text not null default 'PHP' check (currency in ('PHP', 'JPY')),
  threshold_amount numeric(12, 2) check (threshold_amount between 0 and 100000000),
  move_pct numeric(5, 2) check (move_pct between 1 and 500),
  enabled boolean not null default true,
  is_armed boolean not null default true,
  last_triggered_at timestamptz,
  last_trigger_price integer,
  -- now() would be the same for all alerts of one save, which have to keep their order.
  created_at timestamptz not null default clock_timestamp()
);
comment on table public.card_price_alerts is
  'Queries don''t filter by user and rely on the policy: never add a policy that shows the rows of others, not even '
  'for staff.';
comment on column public.card_price_alerts.is_armed is
  'A target price notifies only while this is true, and the price must cross back to arm it again. Only the job '
  'writes this and the next two columns.';

create unique index card_price_alerts_identity_idx on public.card_price_alerts
  (user_id, card_code, rarity_section, variant_index, alert_type, currency, threshold_amount) nulls not distinct;
create index card_price_alerts_watch_idx on public.card_price_alerts (watch_id) where watch_id is not null;

alter table public.card_price_alerts enable row level security;
revoke all on public.card_price_alerts from anon, authenticated;
grant select, delete on public.card_price_alerts to authenticated;
grant
  insert (user_id, watch_id, card_code, rarity_section, variant_index, alert_type, currency, threshold_amount, move_pct,
    enabled),
  update (watch_id, move_pct, enabled)
  on public.card_price_alerts to authenticated;
create policy "users keep their own alerts, linked to their own watches" on public.card_price_alerts
  for all to authenticated using (user_id = (select auth.uid()))
  with check (
    user_id = (select auth.uid())
    and (watch_id is null or exists (select from public.card_watches w where w.id = watch_id))
  );

-- Deletes the alerts of a deleted watch. Finds them by their variant, since those that were saved together with the
-- watch have no watch_id. Definer: the hosted sign-in server, which deletes accounts, has no rights here.
create function private.end_price_alerts() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  delete from public.card_price_alerts a
  where (a.user_id, a.card_code, a.rarity_section, a.variant_index)
      = (old.user_id, upper(old.card_number), upper(old.rarity_section), coalesce(old.variant_index, 1));
  return null;
end $$;
revoke execute on function private.end_price_alerts() from public;
create trigger end_price_alerts after delete on public.card_watches
  for each row execute function private.end_price_alerts();

-- Replaces the caller's alerts for one variant. An alert that is already stored keeps its row, and with it the time and
-- the price of its last notification.
create function public.replace_price_alerts(
  _card_code text, _rarity_section text, _variant_index integer, _alerts jsonb, _watch_id uuid default null
) returns void
language plpgsql set search_path = '' as $$
declare
  wanted constant public.card_price_alerts[] :=
    array(select a from jsonb_populate_recordset(null::public.card_price_alerts, _alerts) a);
  rule public.card_price_alerts;
begin
  if cardinality(wanted) > 20 then
    raise exception 'A card can have at most 20 alerts.';
  end if;
  -- Two concurrent saves would otherwise leave the alerts of both.
  perform pg_advisory_xact_lock(hashtextextended('price alerts ' || auth.uid(), 0));

  delete from public.card_price_alerts a
  where (a.user_id, a.card_code, a.rarity_section, a.variant_index)
      = (auth.uid(), upper(_card_code), upper(_rarity_section), _variant_index)
    and not exists (
      select from unnest(wanted) w
      where (w.alert_type, w.currency, w.threshold_amount) is not distinct from (a.alert_type, a.currency, a.threshold_amount));

  foreach rule in array wanted loop
    insert into public.card_price_alerts (user_id, watch_id, card_code, rarity_section, variant_index, alert_type,
      currency, threshold_amount, move_pct, enabled)
    values (auth.uid(), (select w.id from public.card_watches w where w.id = _watch_id), upper(_card_code),
      upper(_rarity_section), _variant_index, rule.alert_type, rule.currency, rule.threshold_amount, rule.move_pct,
      rule.enabled)
    on conflict (user_id, card_code, rarity_section, variant_index, alert_type, currency, threshold_amount)
    do update set watch_id = excluded.watch_id, move_pct = excluded.move_pct, enabled = excluded.enabled;
  end loop;
end $$;
revoke execute on function public.replace_price_alerts from public, anon;
grant execute on function public.replace_price_alerts to authenticated;

-- Stores the alerts' new states for the job together with their notifications, and returns the number of notifications.
-- Skips alerts that have changed since the job read them, so that concurrent runs notify only once. Also skips alerts
-- that are being saved, since everybody else's notifications would have to wait for them.
create function public.record_alert_verdicts(_verdicts jsonb) returns integer
language sql set search_path = '' as $$
  with verdicts as (
    select v.notification, jsonb_populate_record(null::public.card_price_alerts, v.rule) as judged,
      jsonb_populate_record(null::public.card_price_alerts, v.state) as next
    from jsonb_to_recordset(_verdicts) as v (rule jsonb, state jsonb, notification jsonb)
  ), free as (
    select a.id from public.card_price_alerts a
    where a.id in (select (judged).id from verdicts) for no key update skip locked
  ), changed as (
    update public.card_price_alerts a
    set is_armed = (v.next).is_armed, last_triggered_at = (v.next).last_triggered_at,
      last_trigger_price = (v.next).last_trigger_price
    from verdicts v join free on free.id = (v.judged).id
    where a.id = free.id and a.enabled
      and (a.move_pct, a.is_armed, a.last_triggered_at, a.last_trigger_price) is not distinct from
        ((v.judged).move_pct, (v.judged).is_armed, (v.judged).last_triggered_at, (v.judged).last_trigger_price)
    returning a.user_id, v.notification
  ), notified as (
    insert into public.notifications (user_id, type, title, body, link)
    select user_id, 'price_alert', notification ->> 'title', notification ->> 'body', notification ->> 'link'
    from changed where notification is not null
    returning id
  )
  select count(*)::integer from notified
$$;
revoke execute on function public.record_alert_verdicts from public, anon, authenticated;
