/*
 * Measures how long a moderator's approval of a listing takes while another member has a mass of
 * long texts stored that may match it. Each case fills one table, as owner, before the clock
 * starts.
 */
import { expect, test } from 'vitest'
import { openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, as, asOwner } = await openRaceDatabase()

// The statements take the member as $1 and the number of rows as $2. The search text repeats
// twelve characters 310 times, which is 3720 characters in each of the 1000 searches.
test.each([
  [
    'long searches',
    1000,
    `insert into saved_searches (user_id, name, type, filters)
     select $1, 'Mine', 'listing', jsonb_build_object('q', repeat('umb reo n v ', 310)) from generate_series(1, $2)`,
  ],
  [
    // A single character that is normalised to a phrase of eighteen characters.
    'LF posts',
    4000,
    `insert into lf_posts (user_id, title, game, category)
     select $1, repeat('ﷺ ', 60), 'pokemon', 'single' from generate_series(1, $2::int)`,
  ],
])('%s of others don’t hold up an approval', async (_what, count, save) => {
  const [seller, member, moderator] = [
    await addMember(),
    await addMember(),
    await addMember({ staffRole: 'moderator' }),
  ]
  await asOwner(save, [member, count])
  const id = await makeListing(seller, { title: 'Umbreon VMAX ﷺ', status: 'pending', approved_at: null })
  const start = performance.now()
  const approval = await as(moderator, `update listings set status = 'approved' where id = $1 returning id`, [
    id,
  ])
  expect(approval.rows).toHaveLength(1)
  expect(performance.now() - start).toBeLessThan(1000)
  // Many rows belong to this member, but one approval gives one notification.
  expect(await asOwner('select from notifications where user_id = $1', [member])).toHaveLength(1)
})
