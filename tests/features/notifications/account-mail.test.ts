import { afterAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { handleMailPreview } from '@/lib/notifications/account-mail/preview.server'
import { handleMailProcessing, processQueues } from '@/lib/notifications/account-mail/processor.server'
import type { QueuedMail } from '@/lib/notifications/account-mail/queued-mail'
import { handleMailWebhook } from '@/lib/notifications/account-mail/webhook.server'
import { signWebhook } from '../../../local-backend/platform/account-mail.ts'
import { listen } from '../../../local-backend/testing/listen.ts'
import { openMarketplace } from '../../marketplace.ts'

const KEY = 'platform-key'
const MINUTE = 60_000
const EMAIL = 'ben@mail.test'
const LINK = `https://holvane.test/verify?token=${'t0k3n'.repeat(30)}&type=signup`

const market = await openMarketplace()
const { asOwner, serviceRoleKey } = market
const logged: unknown[] = []

beforeEach(async () => {
  for (const level of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation((...line) => void logged.push(line))
  }
  Object.assign(process.env, {
    SUPABASE_URL: market.url,
    SUPABASE_SERVICE_ROLE_KEY: serviceRoleKey,
    BRENVIK_API_KEY: KEY,
    BRENVIK_SEND_URL: '',
  })
  await asOwner('truncate email_queue, email_send_log')
  await asOwner('update email_send_state set retry_after_until = null')
})
afterAll(() => market.stop())

const post = (headers: Record<string, string>, body?: string) =>
  new Request('http://app.test', { method: 'POST', headers, body })
const readQueues = () =>
  asOwner<{ queue: string; message: QueuedMail }>('select queue, message from email_queue order by msg_id')
const readLog = async () =>
  (
    await asOwner(
      `select concat_ws(': ', status, error_message) as line from email_send_log order by created_at`,
    )
  ).map(({ line }) => line)

describe('the webhook', () => {
  const payload = (data: object = {}, frame: object = {}) =>
    JSON.stringify({
      version: '1',
      run_id: 'run',
      data: { action_type: 'signup', email: EMAIL, url: LINK, token: '735190', ...data },
      ...frame,
    })
  const deliver = (body: string, headers = signWebhook(body, KEY)) => handleMailWebhook(post(headers, body))

  test.each([
    ['signup', 'Confirm your Holvane account', LINK],
    ['invite', "You've been invited to Holvane", LINK],
    ['magiclink', 'Your Holvane login link', LINK],
    ['recovery', 'Reset your Holvane password', LINK],
    ['email_change', 'Confirm your new Holvane email', LINK],
    ['reauthentication', 'Your Holvane verification code', '735190'],
  ])('queues the %s mail, and logs nothing of it', async (action_type, subject, proof) => {
    expect(await (await deliver(payload({ action_type }))).json()).toEqual({ success: true, queued: true })
    const [queued] = await readQueues()
    expect(queued).toMatchObject({
      queue: 'auth_emails',
      message: { to: EMAIL, subject, label: action_type },
    })
    expect(queued!.message.text.match(/https?:\S+|\d{6}/)?.[0]).toBe(proof)
    expect(queued!.message.text).toContain('Holvane Marketplace · holvane.test')
    expect(await readLog()).toEqual(['pending'])
    expect(JSON.stringify(logged)).not.toMatch(/ben@|t0k3n|735190/)
  })

  test('writes no link that leads to an app', async () => {
    const to = (target: string) => `${LINK}&redirect_to=${encodeURIComponent(target)}`
    for (const url of [to('https://holvane.test/reset-password'), to('holvane://auth/callback')]) {
      await deliver(payload({ action_type: 'recovery', url }))
    }
    const links = (await readQueues()).map(({ message }) => message.text.match(/https?:\S+/)?.[0])
    expect(links).toEqual([to('https://holvane.test/reset-password'), LINK])
  })

  test('writes an address as text, never as markup', async () => {
    await deliver(payload({ action_type: 'email_change', new_email: '<img src=x>@mail.test' }))
    expect((await readQueues())[0]!.message.html).toContain('&lt;img src=x&gt;@mail.test')
  })

  test.each([
    ['no signature', '{', {}, 401, 'Invalid signature'],
    ['another key', payload(), signWebhook(payload(), 'other'), 401, 'Invalid signature'],
    [
      'a changed body',
      payload({ email: 'eve@mail.test' }),
      signWebhook(payload(), KEY),
      401,
      'Invalid signature',
    ],
    [
      'an old call',
      payload(),
      signWebhook(payload(), KEY, Date.now() - 6 * MINUTE),
      401,
      'Invalid signature',
    ],
    ['no JSON', '{', undefined, 400, 'Invalid webhook payload'],
    ['no run', payload({}, { run_id: '', version: '2' }), undefined, 400, 'Invalid webhook payload'],
    ['a new version', payload({}, { version: '2' }), undefined, 400, 'Unsupported payload version: 2'],
    ['a strange kind', payload({ action_type: 'toString' }), undefined, 400, 'Unknown email type: toString'],
  ])('refuses %s and keeps nothing', async (_case, body, headers, status, error) => {
    const answer = await deliver(body, headers)
    expect([answer.status, await answer.json()]).toEqual([status, { error }])
    expect([await readQueues(), await readLog()]).toEqual([[], []])
  })

  test('responds with an error when the mail cannot be queued', async () => {
    await asOwner('revoke insert on email_queue from service_role')
    const { status } = await deliver(payload())
    await asOwner('grant insert on email_queue to service_role')
    expect([status, await readLog()]).toEqual([500, ['pending', 'failed: Failed to enqueue email']])
  })
})

test.each([
  [KEY, '{"type": "signup"}', 200, 'collector@example.com'],
  ['other', '{"type": "signup"}', 401, 'Unauthorized'],
  [KEY, 'null', 400, 'Invalid JSON in request body'],
  [KEY, '{}', 400, 'Unknown email type: undefined'],
])('the preview responds to the key %s and the body %s with %i', async (key, body, status, text) => {
  const answer = await handleMailPreview(post({ authorization: `Bearer ${key}` }, body))
  expect([answer.status, await answer.text()]).toEqual([status, expect.stringContaining(text)])
})

describe('the processor', () => {
  const NOW = Date.now()
  const run = (
    send: (mail: QueuedMail) => unknown = () => {},
    now = NOW,
    pause = async (_ms: number) => {},
  ) => processQueues({ now: () => now, pause, send: async (mail) => send(mail) })
  const runAsScheduler = (authorization = `Bearer ${serviceRoleKey}`) =>
    handleMailProcessing(post({ authorization }))
  const failWith = (error: unknown) => () => Promise.reject(error)

  async function enqueue(message_id?: string, { age = 0, log = [] as string[], queue = 'auth_emails' } = {}) {
    const queued_at = new Date(NOW - age).toISOString()
    await asOwner('select enqueue_email($1, $2)', [queue, { message_id, to: EMAIL, queued_at }])
    await asOwner(
      `insert into email_send_log (message_id, template_name, recipient_email, status, created_at)
       select $1, 'signup', $2, jsonb_array_elements_text($3), '2000-01-01'`,
      [message_id, EMAIL, log],
    )
  }

  test('works only for the holder of the service key', async () => {
    expect((await runAsScheduler(`bearer ${serviceRoleKey}`)).status).toBe(401)
    expect((await runAsScheduler(`Bearer ${market.publishableKey}`)).status).toBe(403)
  })

  test('sends account mails first, oldest first, with a pause inside each batch', async () => {
    await enqueue('receipt', { queue: 'transactional_emails', age: 60 * MINUTE })
    await enqueue('first', { age: 15 * MINUTE })
    await enqueue('second', { log: Array(4).fill('failed') })
    const steps: unknown[] = []
    const report = await run(
      (mail) => steps.push(mail.message_id),
      NOW,
      async (ms) => void steps.push(ms),
    )
    expect([report, steps]).toEqual([{ processed: 3 }, ['first', 200, 'second', 'receipt']])
    expect(await readQueues()).toEqual([])
  })

  const fiveFailures = Array(5).fill('failed')
  test.each([
    [{ age: 15 * MINUTE + 1, log: [...fiveFailures, 'sent'] }, 'dlq: TTL exceeded (15 minutes)'],
    [{ log: [...fiveFailures, 'sent'] }, 'dlq: Max retries (5) exceeded (attempted 5 times)'],
    [{ log: ['sent'] }, 'sent'],
  ])('does not send %o', async (past, lastLine) => {
    await enqueue('mail', past)
    expect(await run()).toEqual({ processed: 0 })
    expect((await readLog()).at(-1)).toBe(lastLine)
    expect(await readQueues()).toMatchObject(lastLine === 'sent' ? [] : [{ queue: 'auth_emails_dlq' }])
  })

  test('gives up on a mail without an id at its fifth read', async () => {
    await enqueue()
    await asOwner('update email_queue set read_ct = 4')
    await run()
    expect(await readQueues()).toMatchObject([{ queue: 'auth_emails_dlq' }])
  })

  test.each([
    [Object.assign(new Error('429'), { status: 500 }), undefined, ['failed: 429', 'failed: 429']],
    ['403', undefined, ['failed: 403', 'failed: 403']],
    [new Error('Got 429'), 'rate_limited', ['failed: Got 429']],
    [Object.assign(new Error(`No ${EMAIL}`), { status: 403 }), 'forbidden', [`dlq: No ${EMAIL}`]],
  ])('after the failure %s stops as: %s', async (error, stopped, log) => {
    await enqueue('first')
    await enqueue('second')
    expect(await run(failWith(error))).toEqual({ processed: 0, stopped })
    expect(await readLog()).toEqual(log)
    expect(JSON.stringify(logged)).not.toContain(EMAIL)
    // The mails that this run has read stay hidden from the next one.
    expect(await run(undefined, NOW + 2 * MINUTE)).toEqual({ processed: 0 })
  })

  test('waits as long as the mail service asks', async () => {
    const service = await listen(
      () => new Response('Slow down', { status: 429, headers: { 'retry-after': '600' } }),
    )
    process.env.BRENVIK_SEND_URL = service.url
    await enqueue('mail')
    expect(await (await runAsScheduler()).json()).toEqual({ processed: 0, stopped: 'rate_limited' })
    service.close()
    expect(await run(undefined, NOW + 599_000)).toEqual({ skipped: true, reason: 'rate_limited' })
    expect(await run(undefined, Date.now() + 601_000)).toEqual({ processed: 0 })
  })

  test('without a URL to send to, logs a failure and keeps the mail in the queue', async () => {
    await enqueue('mail')
    expect(await (await runAsScheduler()).json()).toEqual({ processed: 0 })
    expect(await readLog()).toEqual(['failed: BRENVIK_SEND_URL is not set'])
    expect(await readQueues()).toMatchObject([{ queue: 'auth_emails' }])
  })
})
