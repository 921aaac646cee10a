import { expect, test } from 'vitest'
import { type Call, openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, asOwner, insert, atOnce } = await openRaceDatabase()

test("an import doesn't identify a listing by details that its seller is just correcting", async () => {
  const seller = await addMember()
  const squirtle = { title: 'Squirtle', set_name: 'Base', card_number: '63/102' }
  const ids = await Promise.all([1, 2, 3, 4].map(() => makeListing(seller, squirtle)))
  await insert('pokemon_cards', {
    ...{ card_id: 'base1-63', name: 'Squirtle', set_id: 'base1', set_name: 'Base', number: '63' },
    ...{ printed_total: 102, source: 'test', language: 'en' },
  })
  await atOnce(
    ...ids.map((id): Call => [seller, `update listings set category = 'accessories' where id = $1`, [id]]),
    ['service_role', `select reidentify_cards('pokemon', 'listings')`],
  )
  const named = await asOwner<{ card_id: string }>('select card_id from listings')
  expect(named.map(({ card_id }) => card_id)).toEqual(ids.map(() => 'accessories:base:squirtle'))
})
