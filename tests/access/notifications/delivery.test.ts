import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, moderator, admin, asOwner, as, clientFor } = market
afterAll(() => market.stop())

const CLOSED_TABLES = [
  'app_settings',
  'push_subscriptions',
  'email_queue',
  'email_send_log',
  'email_send_state',
]
const CLOSED = [
  ...[...CLOSED_TABLES, 'net.http_request_queue'].map((table) => `select from ${table}`),
  `select net.http_post('http://127.0.0.1')`,
  `select enqueue_email('auth_emails', '{}')`,
  `select read_email_batch('auth_emails', 1, 1)`,
  `select delete_email('auth_emails', 1)`,
  `select move_to_dlq('auth_emails', 'auth_emails_dlq', 1, '{}')`,
]

test.each(Object.entries({ visitor: null, member: buyer, admin }))(
  'no %s can access the mail queue, the push secret or outgoing requests',
  async (_who, user) => {
    for (const statement of CLOSED)
      await expect(as(user, statement), statement).rejects.toThrow('permission denied')
  },
)

test('the mail and push tables send no live events', async () => {
  const published = `select from pg_publication_tables where $1::jsonb ? tablename or schemaname = 'net'`
  expect(await asOwner(published, [CLOSED_TABLES])).toEqual([])
})

test('members see their own phones and preferences, admins alone the attempts', async () => {
  await asOwner(`insert into user_push_tokens (token, user_id) values ('the-sellers-phone', $1)`, [seller])
  await asOwner('insert into notification_prefs (user_id) values ($1)', [seller])
  await asOwner(
    `with notice as (insert into notifications (user_id, type, title) values ($1, 'message', 'Hi') returning *)
     insert into push_fanout_attempts (notification_id, user_id, type, title, push_eligible, push_attempted)
     select id, user_id, type, title, true, true from notice`,
    [seller],
  )
  const countFor = (table: string) =>
    Promise.all(
      [seller, moderator, admin].map(
        async (user) => (await clientFor(user).from(table).select()).data?.length,
      ),
    )
  expect(await countFor('user_push_tokens')).toEqual([1, 0, 0])
  expect(await countFor('notification_prefs')).toEqual([1, 0, 0])
  expect(await countFor('push_fanout_attempts')).toEqual([0, 0, 1])
  const forAnother = await clientFor(seller).from('notification_prefs').insert({ user_id: buyer })
  expect(forAnother.error?.code).toBe('42501')
})

test('a member can send themselves only a few test notifications', async () => {
  const flood = Array(31).fill({ user_id: buyer, type: 'message', title: 'Hi' })
  const { error } = await clientFor(buyer).from('notifications').insert(flood)
  expect(error?.message).toBe('Too many test notifications. Try again in a minute.')
})
