/*
 * Adds collected views to two listings while one of them is locked by an unfinished save.
 */
import { setTimeout as sleep } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, as, asOwner } = await openRaceDatabase()

test('a listing that is being saved gets its views later, and holds up no others', async () => {
  const seller = await addMember()
  const listings = [await makeListing(seller), await makeListing(seller)]
  for (const id of listings) await as(null, 'select increment_listing_views($1)', [id])

  // Not awaited yet: the update keeps its row locked while the statement sleeps for two seconds.
  const slowSave = as(
    seller,
    `with change as (update listings set price = 900 where id = $1 returning id) select pg_sleep(2) from change`,
    [listings[0]],
  )
  const isAsleep = `select from pg_stat_activity where wait_event = 'PgSleep' and datname = current_database()`
  // The sleep starts after the update has changed the row, so from here on the lock is certainly
  // held.
  while ((await asOwner(isAsleep)).length === 0) await sleep(5)

  const addViews = async () => {
    await asOwner('select private.add_listing_views()')
    const rows = await asOwner<{ views: number }>(
      'select view_count as views from listings where id = any ($1) order by array_position($1, id)',
      [listings],
    )
    return rows.map(({ views }) => views)
  }
  // The locked listing is passed over and its view is kept, so the run after the save brings it
  // from 0 to 1.
  expect(await addViews()).toEqual([0, 1])
  await slowSave
  expect(await addViews()).toEqual([1, 1])
})
