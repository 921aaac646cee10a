import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, atOnce, asOwner } = await openRaceDatabase()

test('of two concurrent messages, only one fits into the hourly limit', async () => {
  const [sender, recipient] = [await addMember(), await addMember()]
  await asOwner(`update private.write_limits set rows_an_hour = 1 where table_name = 'messages'`)
  const send: Call = [
    sender,
    `insert into messages (sender_id, recipient_id, body) values (auth.uid(), $1, 'Hi')`,
    [recipient],
  ]
  expect(errorsOrOk(await atOnce(send, send))).toEqual([
    'ok',
    expect.stringMatching(/too often in the last hour/),
  ])
})
