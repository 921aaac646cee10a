import { listen } from '../../../local-backend/testing/listen'
import { connectAs } from '../backend'
import { expect, test } from '../safari'

const hasStarted = () => '__TSR_ROUTER__' in window

test('a dialog shows its content on a wide screen', async ({ safari, baseURL }) => {
  await safari.goto(`${baseURL}/browse`)
  const showsSellerField = () => {
    // Does nothing before hydration, so it is repeated until the dialog opens.
    document.querySelector<HTMLElement>('[aria-label=Filters][aria-expanded=false]')?.click()
    const field = document.querySelector('[role=dialog] input')
    const { left, top } = field?.getBoundingClientRect() ?? { left: 0, top: 0 }
    return field !== null && document.elementFromPoint(left + 9, top + 9) === field
  }
  await expect.poll(() => safari.evaluate(showsSellerField)).toBe(true)
})

test('a number field reads "1,500" as 1500, and a new quantity replaces the old one', async ({
  safari,
  baseURL,
}) => {
  const readNumber = () => document.querySelector<HTMLInputElement>('[type=number]')?.value
  await safari.goto(`${baseURL}/tools/allocation`)
  await expect.poll(() => safari.evaluate(hasStarted)).toBe(true)
  await safari.type('[type=number]', '1,500')
  expect(await safari.evaluate(readNumber)).toBe('1500')

  const { client, userId, session } = await connectAs('seller')
  const listings = client.from('listings').select('id').eq('seller_id', userId).eq('status', 'approved')
  const { data: listing } = await listings.limit(1).single().throwOnError()
  const signIn = (text: string) => localStorage.setItem('sb-localhost-auth-token', text)
  await safari.evaluate(signIn, JSON.stringify(session))
  await safari.goto(`${baseURL}/listing/${listing.id}/edit`)
  await expect.poll(() => safari.evaluate(readNumber)).toBeTruthy()
  await safari.type('[type=number]', '3')
  expect(await safari.evaluate(readNumber)).toBe('3')
})

test('a page starts after a reload if its scripts failed to load before', async ({ safari, baseURL }) => {
  let isDown = true
  const app = await listen(async ({ url }) => {
    const { pathname } = new URL(url)
    if (isDown && pathname.endsWith('.js')) return new Response(null, { status: 503 })
    const answer = await fetch(baseURL + pathname)
    const type = answer.headers.get('content-type') ?? ''
    return new Response(await answer.text(), { headers: { 'content-type': type } })
  })
  await safari.goto(`${app.url}/about`)
  expect(await safari.evaluate(hasStarted)).toBe(false)
  isDown = false
  await expect(async () => {
    await safari.goto(`${app.url}/about`)
    expect(await safari.evaluate(hasStarted)).toBe(true)
  }).toPass({ timeout: 30_000 })
  app.close()
})
