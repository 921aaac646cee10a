/*
 * Three overlapping bumps of one listing by its seller: the first succeeds, and the other two are
 * refused with a message that contains 'too_soon'.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, atOnce } = await openRaceDatabase()

test('of three bumps, one counts', async () => {
  const seller = await addMember()
  const bump: Call = [seller, 'select bump_listing($1)', [await makeListing(seller)]]
  const tooSoon = expect.stringContaining('too_soon')
  expect(errorsOrOk(await atOnce(bump, bump, bump))).toEqual(['ok', tooSoon, tooSoon])
})
