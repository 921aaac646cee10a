import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { buyer, other, admin, clientFor } = market
afterAll(() => market.stop())

const addresses = (user: string | null) => clientFor(user).from('user_addresses')
const home = {
  user_id: buyer,
  full_name: 'Vor',
  contact_number: '0917',
  address_line: 'Unit 5',
  is_default: true,
}
const defaults = async () => (await addresses(buyer).select('label').eq('is_default', true)).data

test('a new default takes the place of the old one', async () => {
  await addresses(buyer).insert(home).throwOnError()
  await addresses(buyer)
    .insert({ ...home, label: 'Office' })
    .throwOnError()
  expect(await defaults()).toEqual([{ label: 'Office' }])
  await addresses(buyer).update({ is_default: true }).eq('label', 'Home').throwOnError()
  expect(await defaults()).toEqual([{ label: 'Home' }])
})

test('an address book is closed to everybody else, staff included', async () => {
  for (const user of [other, admin]) {
    expect((await addresses(user).select()).data).toEqual([])
    expect((await addresses(user).insert(home)).error?.code).toBe('42501')
    expect((await addresses(user).update({ city: 'X' }).eq('user_id', buyer).select()).data).toEqual([])
    expect((await addresses(user).delete().eq('user_id', buyer).select()).data).toEqual([])
  }
  expect((await addresses(null).select()).error?.code).toBe('42501')
  expect((await addresses(buyer).update({ user_id: other }).eq('label', 'Office')).error?.code).toBe('42501')
  expect(await defaults()).toEqual([{ label: 'Home' }])
})
