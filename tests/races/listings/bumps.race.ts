import { expect, test } from 'vitest'
import { type Call, openRaceTrack, verdicts } from '../race-track.ts'

const { addMember, makeListing, atOnce } = await openRaceTrack()

test('of three bumps, one counts', async () => {
  const seller = await addMember()
  const bump: Call = [seller, 'select bump_listing($1)', [await makeListing(seller)]]
  const tooSoon = expect.stringContaining('too_soon')
  expect(verdicts(await atOnce(bump, bump, bump))).toEqual(['ok', tooSoon, tooSoon])
})
