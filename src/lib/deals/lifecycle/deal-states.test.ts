import { expect, test } from 'vitest'
import { listEventDetails } from './deal-states'

test.each([
  [{ location: 'SM Megamall', at: '2026-12-28T14:30' }, /^SM Megamall · Dec 28, 2026, 2:30\sPM$/],
  [{ location: 'SM Megamall', at: '' }, /^SM Megamall$/],
  [{ location: '', at: 'after lunch' }, /^after lunch$/],
  [{ tracking_carrier: 'LBC', tracking_number: '' }, /^LBC$/],
  [{ tracking_carrier: '', tracking_number: '0917' }, /^0917$/],
])('the timeline shows what was entered: %o', (meta, shown) => {
  expect(listEventDetails(meta).join(' · ')).toMatch(shown)
})
