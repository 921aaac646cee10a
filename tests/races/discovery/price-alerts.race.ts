/*
 * Two saves of a card's alert rules overlap, and so do two runs of the job that records triggered
 * alerts. A save replaces the member's rules as a whole, so the later one must also remove what
 * the earlier one has just added.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, asOwner, as, atOnce } = await openRaceDatabase()

const save = (member: string, alert_type: string): Call => [
  member,
  `select replace_price_alerts('OP01-001', 'SR', 1, $1)`,
  [JSON.stringify([{ alert_type, currency: 'PHP', enabled: true }])],
]

test('of two saves at once, the rules of one remain', async () => {
  const member = await addMember()
  expect(errorsOrOk(await atOnce(save(member, 'new_ath'), save(member, 'new_atl')))).toEqual(['ok', 'ok'])
  expect(await asOwner('select alert_type from card_price_alerts where user_id = $1', [member])).toEqual([
    { alert_type: 'new_atl' },
  ])
})

test('two runs of the job that judged the same rule notify once', async () => {
  const member = await addMember()
  await as(...save(member, 'new_ath'))
  const [rule] = await asOwner('select * from card_price_alerts where user_id = $1', [member])
  const state = { is_armed: true, last_triggered_at: new Date(), last_trigger_price: 150 }
  // Both runs send the same copy of the rule, read before either of them started. The first
  // records it and reports 1 notification; the second finds it already handled and reports 0.
  const verdict = { rule, state, notification: { title: 'High' } }
  const record: Call = [
    'service_role',
    'select record_alert_verdicts($1) as told',
    [JSON.stringify([verdict])],
  ]
  expect((await atOnce(record, record)).map(({ rows }) => rows[0]?.told)).toEqual([1, 0])
})
