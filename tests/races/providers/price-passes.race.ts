/*
 * Two passes add their requests to a counter that still holds 50 from the day before. The first
 * has to drop the 50 and the second must not drop the first's 3, so the result is 3 + 4 = 7.
 */
import { expect, test } from 'vitest'
import { type Call, openRaceDatabase } from '../race-database.ts'

const { asOwner, atOnce } = await openRaceDatabase()

test('passes that end together on a new day count all their requests, and none of the day before', async () => {
  await asOwner(
    `update pokemon_scrydex_settings set older_requests_today = 50, older_requests_today_date = '2026-03-01'`,
  )
  const count = (requests: number): Call => [
    'service_role',
    `select count_scrydex_requests('older', '2026-03-02', $1)`,
    [requests],
  ]
  await atOnce(count(3), count(4))
  expect(await asOwner('select requests_today, older_requests_today from pokemon_scrydex_settings')).toEqual([
    { requests_today: 0, older_requests_today: 7 },
  ])
})
