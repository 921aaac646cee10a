import { createServer } from 'node:http'
import { text } from 'node:stream/consumers'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { readOutbox } from '../testing/mail-links.ts'
import { startTestBackend, type TestBackend } from '../testing/start-test-backend.ts'
import { sendAccountMail, signWebhook } from './account-mail.ts'

let backend: TestBackend
beforeAll(async () => {
  backend = await startTestBackend()
})
afterAll(() => backend.stop())

test('shows the mails that the app sends, without running their scripts', async () => {
  const attack = '"><script>alert(1)</script>'
  const mail = { from: 'Holvane', to: 'ana@example.com', subject: attack, html: attack }
  const send = (key: string) =>
    fetch(`${backend.url}/platform/send`, {
      method: 'POST',
      headers: { authorization: `Bearer ${key}` },
      body: JSON.stringify({ ...mail, text: `${attack} https://holvane.test/a?b=1&c=2 javascript:alert(1)` }),
    })
  expect((await send('guess')).status).toBe(401)
  expect((await send(backend.settings.platformKey)).status).toBe(200)

  const [kept] = await readOutbox(backend, 'ANA@example.com')
  expect(kept).toMatchObject({ ...mail, links: ['https://holvane.test/a?b=1&c=2'] })
  const page = await (await fetch(`${backend.url}/outbox`)).text()
  expect(page).toContain('https://holvane.test/a?b=1&#38;c=2')
  expect(page).not.toContain('<script')

  for (const header of ['origin', 'x-forwarded-host']) {
    for (const path of ['outbox', 'outbox.json']) {
      const headers = { [header]: 'http://localhost:3000' }
      expect((await fetch(`${backend.url}/${path}`, { headers })).status).toBe(403)
    }
  }
})

test('hands account mails to the webhook of the app, signed', async () => {
  const received: { body: string; headers: Record<string, unknown> }[] = []
  let status = 200
  const app = createServer(async (request, response) => {
    received.push({ body: await text(request), headers: request.headers })
    response.writeHead(status).end()
  })
  await new Promise<void>((done) => app.listen(0, '127.0.0.1', done))
  const { port } = app.address() as { port: number }
  const settings = { ...backend.settings, authMailWebhook: `http://127.0.0.1:${port}/hook` }
  const mail = { action_type: 'signup', email: 'ana@example.com', url: 'http://localhost/verify' } as const
  const send = () => sendAccountMail(mail, { settings, database: backend.database })

  await send()
  const { body, headers } = received[0]!
  expect(JSON.parse(body)).toMatchObject({ version: '1', run_id: expect.any(String), data: mail })
  const timestamp = Number(headers['x-brenvik-timestamp']) * 1000
  expect(headers).toMatchObject(signWebhook(body, settings.platformKey, timestamp))

  status = 500
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  await expect(send()).rejects.toThrow('Error sending email')
  app.close()
})
