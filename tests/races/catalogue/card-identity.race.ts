import { expect, test } from 'vitest'
import { openRaceTrack } from '../race-track.ts'

const { addMember, makeListing, asOwner, insert, atOnce } = await openRaceTrack()

test('an import does not name a listing by what its seller is just correcting', async () => {
  const seller = await addMember()
  const id = await makeListing(seller, { title: 'Squirtle 63/102' })
  for (const [number, name] of Object.entries({ 2: 'Blastoise', 63: 'Squirtle' }))
    await insert('pokemon_cards', {
      ...{ card_id: `base1-${number}`, name, set_id: 'base1', set_name: 'Base', number, printed_total: 102 },
      ...{ source: 'test', language: 'en' },
    })
  await atOnce(
    [seller, `update listings set title = 'Blastoise 2/102' where id = $1`, [id]],
    ['service_role', `select name_cards_again('pokemon', 'listings')`],
  )
  expect(await asOwner('select card_id from listings where id = $1', [id])).toEqual([{ card_id: 'base1-2' }])
})
