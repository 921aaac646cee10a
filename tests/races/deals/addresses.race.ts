/*
 * Two overlapping transactions each add an address marked as default for the same member. Both are
 * stored, and because the calls commit in the order given, 'Office' takes the mark from 'Home'
 * instead of standing beside it.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, atOnce, asOwner } = await openRaceDatabase()

test('of two new default addresses, the second is the default', async () => {
  const member = await addMember()
  const add = (label: string): Call => [
    member,
    `insert into user_addresses (user_id, label, full_name, contact_number, address_line, is_default)
     values ($1, $2, 'Vor', '0917', 'Unit 5', true)`,
    [member, label],
  ]
  expect(errorsOrOk(await atOnce(add('Home'), add('Office')))).toEqual(['ok', 'ok'])
  expect(await asOwner('select label from user_addresses where is_default')).toEqual([{ label: 'Office' }])
})
