import { expect, test } from 'vitest'
import { type QueueCount, summarizeQueue } from './queue-summary'
import { cleanUserSearch, groupStaff } from './staff-roles'

test.each<[QueueCount[], string]>([
  [[0, 0], 'All clear'],
  [[0, 1], '1 item need attention'],
  [[3, 4], '7 items need attention'],
  [[0, 'loading'], 'Counting…'],
  [[0, 'loading', 'failed'], 'Some counts are unavailable'],
])('the counts %j read "%s"', (counts, text) => {
  expect(summarizeQueue(counts)).toBe(text)
})

test('a member with two roles is one entry: the higher role, the later assignment', () => {
  expect(
    groupStaff([
      { user_id: 'ana', role: 'admin', assigned_by: 'bea', assigned_at: '2026-01-01' },
      { user_id: 'ana', role: 'moderator', assigned_by: 'carlo', assigned_at: '2026-02-01' },
    ]),
  ).toEqual([{ user_id: 'ana', top: 'admin', assigned_by: 'carlo', assigned_at: '2026-02-01' }])
})

test('a search for a person loses its punctuation and keeps its underscores', () => {
  expect(cleanUserSearch(' "@ana_r",  (100%) ')).toBe('ana_r 100%')
})
