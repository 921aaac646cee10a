import { expect, test } from 'vitest'
import { measureResponseRate } from './response-rate'

// "v1" is a message from the viewer on day 1, "s3" one from the seller on day 3.
test.each([
  ['s1', null],
  ['s1 v1', 0],
  ['v1 s1 v2 s2 v3', 67],
  ['v1 v2 s3 s4', 50],
  ['v1 s1 v1 s1', 100],
])('the messages %s make a rate of %s', (talk, rate) => {
  const messages = talk
    .split(' ')
    .map(([sender, day]) => ({ sender_id: sender!, created_at: `2026-03-0${day}T10:00:00Z` }))
  expect(measureResponseRate(messages, 'v')).toBe(rate)
})
