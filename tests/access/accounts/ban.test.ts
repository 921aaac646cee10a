import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller: banned, buyer, other, makeListing, asOwner, clientFor } = market
afterAll(() => market.stop())

// What the member had going when the ban came.
const client = clientFor(banned)
const own = await makeListing()
const held = await makeListing({ status: 'reserved', reserved_until: '2099-01-01' })
const foreign = await makeListing({ seller_id: other })
const offer = async () => (await clientFor(buyer).rpc('make_offer', { _listing_id: own, _amount: 900 })).data
const [accepted, pending] = [await offer(), await offer()]
await client.rpc('answer_offer', { _offer_id: accepted, _status: 'accepted' }).throwOnError()
const { data: deal } = await client.from('deals').select('id').single().throwOnError()
const sale = { final_price: 900, transaction_type: 'meetup' }
const { data: purchase } = await clientFor(other)
  .from('verified_sales')
  .insert({
    ...sale,
    listing_id: await makeListing({ seller_id: other }),
    seller_id: other,
    buyer_id: banned,
  })
  .select('id')
  .single()
  .throwOnError()
const image_url = await market.storePhoto()
await asOwner('update profiles set banned = true where id = $1', [banned])

const insert = (table: string, row: object) => client.from(table).insert(row)
const card = { title: 'Mew', category: 'singles', game: 'pokemon', condition: 'near_mint', price: 1 }
const review = { sale_id: purchase.id, reviewer_id: banned, reviewee_id: other, reviewer_role: 'buyer' }

test.each(
  Object.entries({
    list: () => insert('listings', { ...card, seller_id: banned }),
    edit: () => client.from('listings').update({ price: 5 }).eq('id', own),
    'add a photo': () => insert('listing_images', { listing_id: own, image_url }),
    bump: () => client.rpc('bump_listing', { _listing_id: own }),
    reserve: () => client.rpc('reserve_listing', { _id: own, _hours: 1 }),
    'resume a linked price': () => client.rpc('resume_auto_pricing', { _listing_id: own }),
    'join a queue': () => insert('listing_interest', { user_id: banned, listing_id: foreign }),
    report: () => insert('reports', { listing_id: foreign, reporter_id: banned, reason: 'scam' }),
    write: () => insert('messages', { sender_id: banned, recipient_id: buyer, body: 'Hi' }),
    offer: () => client.rpc('make_offer', { _listing_id: foreign, _amount: 1 }),
    counter: () => client.rpc('counter_offer', { _offer_id: pending, _amount: 950 }),
    accept: () => client.rpc('answer_offer', { _offer_id: pending, _status: 'accepted' }),
    'record a sale': () =>
      insert('verified_sales', { ...sale, listing_id: own, seller_id: banned, buyer_id: buyer }),
    'post an update': () => insert('seller_updates', { seller_id: banned, body: 'Hi' }),
    'add to the showcase': () => insert('showcase_items', { user_id: banned, title: 'Mew' }),
    review: () => insert('transaction_reviews', { ...review, stars: 1 }),
  }),
)('a banned member cannot %s', async (_act, attempt) => {
  expect((await attempt()).error?.message).toBe("Your account is suspended, so you can't do this.")
})

test('a banned member reads, finishes what others wait for and deletes what is theirs', async () => {
  for (const [name, input] of [
    ['unreserve_listing', { _id: held }],
    ['answer_offer', { _offer_id: pending, _status: 'rejected' }],
    ['update_deal_state', { _deal_id: deal.id, _action: 'cancel' }],
  ] as const) {
    expect((await client.rpc(name, input)).error).toBeNull()
  }
  for (const change of [
    client.from('messages').update({ read_at: new Date() }).eq('offer_id', pending),
    client.from('verified_sales').update({ buyer_confirmed: true }).eq('id', purchase.id),
    client.from('listings').delete().eq('id', own),
  ]) {
    expect((await change.select('id')).data).toHaveLength(1)
  }
})
