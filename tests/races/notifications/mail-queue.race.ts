/*
 * Three overlapping reads of at most two mails share a queue of three: the first gets 1 and 2, the
 * second gets 3, and the third gets nothing.
 */
import { expect, test } from 'vitest'
import { type Call, openRaceDatabase } from '../race-database.ts'

const { asOwner, atOnce } = await openRaceDatabase()

test('runs that overlap never share a mail', async () => {
  await asOwner(`select enqueue_email('auth_emails', to_jsonb(n)) from generate_series(1, 3) as n`)
  const read: Call = ['service_role', `select message from read_email_batch('auth_emails', 2, 30)`]
  const batches = await atOnce(read, read, read)
  expect(batches.map(({ rows }) => rows.map((row) => row.message))).toEqual([[1, 2], [3], []])
})
