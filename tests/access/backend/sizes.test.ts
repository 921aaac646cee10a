import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())
await market.makeListing()

const search = (name: string, filters: string) =>
  `insert into saved_searches (user_id, type, name, filters) values (auth.uid(), 'listing', ${name}, ${filters})`

test.each([
  ['one element of a list', `update profiles set favorite_games = array[repeat('x', 5000)]`],
  ['an element of a nested list', `update profiles set preferred_shipping = array[array[repeat('x', 5000)]]`],
  ['the blanks after a title', `update listings set title = 'Mew' || repeat(' ', 5000)`],
  ['the blanks after a name', search(`'Mew' || repeat(' ', 5000)`, `'{}'`)],
  ['a number that is short only while stored', search(`'Mew'`, `'{"min": 1e99999}'`)],
])('size limits also apply to %s', async (_place, sql) => {
  await expect(market.as(market.seller, sql)).rejects.toThrow(/violates check constraint/)
})

test('a list of strings cannot contain lists', async () => {
  const nesting = market.as(market.seller, `update profiles set favorite_games = '{{pokemon}}'`)
  await expect(nesting).rejects.toThrow(/violates check constraint/)
})

test('the user data of a sign-up has a size limit, too', async () => {
  const options = { data: { display_name: 'x'.repeat(5000) } }
  const { auth } = market.clientFor(null)
  const { error } = await auth.signUp({ email: 'long@holvane.test', password: 'pikachu 151', options })
  expect(error?.message).toBe('User data is too large')
})
