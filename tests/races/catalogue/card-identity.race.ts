import { expect, test } from 'vitest'
import { type Call, openRaceTrack } from '../race-track.ts'

const { addMember, makeListing, asOwner, insert, atOnce } = await openRaceTrack()

test('an import does not name a listing by what its seller is just correcting', async () => {
  const seller = await addMember()
  const titles = { 'Blastoise 2/102': 'base1-2', 'Lot of Squirtles 63/102': null }
  const ids = await Promise.all(
    Object.keys(titles).map(() => makeListing(seller, { title: 'Squirtle 63/102' })),
  )
  for (const [number, name] of Object.entries({ 2: 'Blastoise', 63: 'Squirtle' }))
    await insert('pokemon_cards', {
      ...{ card_id: `base1-${number}`, name, set_id: 'base1', set_name: 'Base', number, printed_total: 102 },
      ...{ source: 'test', language: 'en' },
    })
  await atOnce(
    ...Object.keys(titles).map(
      (title, index): Call => [seller, 'update listings set title = $1 where id = $2', [title, ids[index]]],
    ),
    ['service_role', `select name_cards_again('pokemon', 'listings')`],
  )
  const named = await asOwner<{ title: string; card_id: string }>('select title, card_id from listings')
  expect(Object.fromEntries(named.map(({ title, card_id }) => [title, card_id]))).toEqual(titles)
})
