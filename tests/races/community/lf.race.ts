/*
 * Three open transactions each insert four posts for one author, which a saved search of another
 * member matches. That makes twelve posts, but a limit must hold across the transactions, so only
 * five notifications reach the reader.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, insert, asOwner, atOnce } = await openRaceDatabase()

test('of twelve posts that arrive together, another member hears five times', async () => {
  const [author, reader] = [await addMember(), await addMember()]
  await insert('saved_searches', { user_id: reader, name: 'Mine', type: 'lf', filters: {}, notify: true })
  const post: Call = [
    author,
    `insert into lf_posts (user_id, title, game, category)
     select auth.uid(), 'LF Mew', 'pokemon', 'single' from generate_series(1, 4)`,
  ]
  expect(errorsOrOk(await atOnce(post, post, post))).toEqual(['ok', 'ok', 'ok'])
  expect(await asOwner('select from notifications where user_id = $1', [reader])).toHaveLength(5)
})
