import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const { seller, asOwner, database, stop } = await openMarketplace()
afterAll(() => stop())

test('deleting an account needs no rights on the other tables with its rows', async () => {
  await asOwner(
    `insert into card_watches (user_id, card_key, card_number, rarity_section) values ($1, 'any', 'OP01-001', 'SR')`,
    [seller],
  )
  await asOwner(
    `insert into card_price_alerts (user_id, card_code, rarity_section, alert_type) values ($1, 'OP01-001', 'SR', 'new_ath')`,
    [seller],
  )
  // The transaction drops the role again, since all databases of a server share their roles.
  await database.exec(`
    begin;
    create role sign_in_server;
    grant usage on schema auth to sign_in_server;
    grant select, delete on auth.users to sign_in_server;
    set local role sign_in_server;
    delete from auth.users where id = '${seller}';
    set constraints all immediate;
    reset role;
    drop owned by sign_in_server;
    drop role sign_in_server;
    commit`)
  expect(await asOwner('select from card_price_alerts')).toEqual([])
})

// In Postgres 18 and later, triggers that follow a cascading deletion run as the owner of the table, which
// hides a missing right.
test('every trigger that runs after a deletion is security definer', async () => {
  const withoutRights = await asOwner(`
    select tgrelid::regclass::text as table, proname as function
    from pg_trigger t join pg_proc p on p.oid = t.tgfoid
    where not tgisinternal and pg_get_triggerdef(t.oid) ~ ' AFTER .*DELETE.* ON public' and not prosecdef`)
  expect(withoutRights).toEqual([])
})
