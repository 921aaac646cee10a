/*
 * Overlapping writes by sellers and buyers test rules that depend on rows of other transactions: a
 * limit on updates, a single featured item, a single open application, and trust statistics. Where
 * the calls differ, the expected winner follows from the order given to atOnce. Members are made
 * anew in each test, so the rows of one don't count in another.
 */
import { randomUUID } from 'node:crypto'
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, insert, asOwner, atOnce } = await openRaceDatabase()

const statsOf = async (id: string) =>
  (await asOwner('select * from user_trust_stats where user_id = $1', [id]))[0]

test('of seven concurrent updates by a seller, only five are posted', async () => {
  const post: Call = [
    await addMember(),
    `insert into seller_updates (seller_id, body) values (auth.uid(), 'News')`,
  ]
  // One request is reused seven times, and each use runs in a transaction of its own. Two must be
  // refused, or the limit of five would be exceeded.
  const results = errorsOrOk(await atOnce(...Array.from({ length: 7 }, () => post)))
  expect(results.filter((result) => result === 'ok')).toHaveLength(5)
})

test('two concurrent pins both succeed, and the later one is the grail', async () => {
  const user_id = await addMember()
  const add = (is_featured = false) => insert('showcase_items', { user_id, title: 'Mew', is_featured })
  // The item that is skipped here is already featured, so the pins have to replace an existing
  // choice and not only compete with each other.
  const [, first, second] = [await add(true), await add(), await add()]
  const pin = (id: string): Call => [
    user_id,
    'update showcase_items set is_featured = true where id = $1',
    [id],
  ]
  expect(errorsOrOk(await atOnce(pin(first), pin(second)))).toEqual(['ok', 'ok'])
  expect(await asOwner('select id from showcase_items where is_featured')).toEqual([{ id: second }])
})

test('of two concurrent applications, one is filed', async () => {
  const user = await addMember()
  const name = `${user}/id.jpg`
  // The application below names this stored object in all three of its image columns.
  await asOwner(
    `insert into storage.objects (bucket_id, name, version) values ('seller-verifications', $1, $2)`,
    [name, randomUUID()],
  )
  const apply: Call = [
    user,
    `insert into seller_verifications (user_id, id_type, government_id_url, selfie_url, gcash_qr_url, social_link, legal_age_confirmed)
     values (auth.uid(), 'Passport', $1, $1, $1, 'me', true)`,
    [name],
  ]
  expect(errorsOrOk(await atOnce(apply, apply))).toEqual(['ok', 'Your application is already under review.'])
})

test('sales that two members confirm for each other all count', async () => {
  const [ana, ben] = [await addMember(), await addMember()]
  const item = {
    title: 'Mew',
    game: 'pokemon',
    category: 'singles',
    final_price: 100,
    transaction_type: 'shipped',
  }
  // Inserts the sale at once and returns only the confirmation as a request, so the sales are all
  // committed before the race begins.
  const confirm = async (seller_id: string, buyer_id: string): Promise<Call> => [
    buyer_id,
    'update verified_sales set buyer_confirmed = true where id = $1',
    [await insert('verified_sales', { ...item, seller_id, buyer_id })],
  ]
  // In the second sale the parties are swapped. Updates that lock the seller's row before the
  // buyer's would take these two members in opposite orders and could deadlock.
  const calls = [await confirm(ana, ben), await confirm(ben, ana), await confirm(ana, ben)]
  expect(errorsOrOk(await atOnce(...calls))).toEqual(['ok', 'ok', 'ok'])
  // Ana sold in the first and third sale and bought in the second, which gives 2 sales and 1
  // purchase.
  expect(await statsOf(ana)).toMatchObject({
    verified_sales_count: 2,
    purchases_count: 1,
    trust_tier: 'bronze',
  })
})

test('when two first messages cross, the later one counts as the response to the earlier one', async () => {
  const [ana, ben] = [await addMember(), await addMember()]
  const write = (from: string, to: string): Call => [
    from,
    `insert into messages (sender_id, recipient_id, body) values (auth.uid(), $1, 'Hi')`,
    [to],
  ]
  expect(errorsOrOk(await atOnce(write(ana, ben), write(ben, ana), write(ben, ana)))).toEqual([
    'ok',
    'ok',
    'ok',
  ])
  // Ana wrote first and Ben's message answers hers, so his rate is 1. Hers stays null, because his
  // messages are responses and leave her nothing to answer.
  expect([(await statsOf(ana))?.response_rate, (await statsOf(ben))?.response_rate]).toEqual([null, 1])
})
