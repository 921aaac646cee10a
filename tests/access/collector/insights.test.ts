import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())

test.each([
  ['a visitor', null],
  ['a member', market.buyer],
  ['an admin', market.admin],
])('%s reaches the insights through the server only', async (_, user) => {
  const client = market.clientFor(user)
  const answers = await Promise.all([
    ...['settings', 'runs', 'results'].map((table) =>
      client.from(`insight_grading_upside_${table}`).select(),
    ),
    client.from('insight_grading_upside_settings').update({ visibility: 'public' }).eq('id', true),
    client.rpc('publish_grading_upside_run', {
      run: market.admin,
      results: [],
      scanned: 0,
      eligible: 0,
      exclusion: {},
    }),
  ])
  expect(new Set(answers.map(({ error }) => error?.code))).toEqual(new Set(['42501']))
})
