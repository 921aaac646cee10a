import { randomUUID } from 'node:crypto'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller: banned, buyer, other, makeListing, asOwner, clientFor } = market
afterAll(() => market.stop())

// What the member has open when they are banned: listings, offers, a deal, a purchase and posts.
const client = clientFor(banned)
const own = await makeListing()
const held = await makeListing({ status: 'reserved', reserved_until: '2099-01-01' })
const foreign = await makeListing({ seller_id: other })
const offer = async () => (await clientFor(buyer).rpc('make_offer', { _listing_id: own, _amount: 900 })).data
await client.rpc('answer_offer', { _offer_id: await offer(), _status: 'accepted' }).throwOnError()
const pending = await offer()
const { data: purchaseOffer } = await client.rpc('make_offer', { _listing_id: foreign, _amount: 900 })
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
const storeOwn = async (table: string, row: object) =>
  (await market.serviceClient.from(table).insert(row).select('id').single().throwOnError()).data.id
const wish = { user_id: banned, title: 'LF Mew', game: 'pokemon', category: 'single' }
const [openWish, foundWish] = [
  await storeOwn('lf_posts', wish),
  await storeOwn('lf_posts', { ...wish, status: 'found' }),
]
const share = await storeOwn('portfolio_shares', {
  user_id: banned,
  share_token: 'a'.repeat(24),
  is_active: false,
})
const grail = await storeOwn('showcase_items', { user_id: banned, title: 'Mew' })
await asOwner('update profiles set banned = true where id = $1', [banned])

const insert = (table: string, row: object) => client.from(table).insert(row)
const update = (table: string, id: string, change: object) => client.from(table).update(change).eq('id', id)
const nobody = randomUUID()
const card = { title: 'Mew', category: 'singles', game: 'pokemon', condition: 'near_mint', price: 1 }
const review = { sale_id: purchase.id, reviewer_id: banned, reviewee_id: other, reviewer_role: 'buyer' }

test.each(
  Object.entries({
    list: () => insert('listings', { ...card, seller_id: banned }),
    edit: () => update('listings', own, { price: 5 }),
    'edit the profile': () => update('profiles', banned, { bio: 'Message me elsewhere' }),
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
    'pin to the showcase': () => update('showcase_items', grail, { is_featured: true }),
    'switch a share on': () => update('portfolio_shares', share, { is_active: true }),
    'reopen an LF post': () => update('lf_posts', foundWish, { status: 'open' }),
    'end an LF post again': () => update('lf_posts', foundWish, { status: 'closed' }),
    'ask for verification': () => insert('seller_verifications', { user_id: banned }),
    'report an event': () => insert('event_reports', { event_id: nobody, reporter_id: banned, reason: 'x' }),
    'report a card': () => client.rpc('report_missing_cards', { codes: ['OP99-001'] }),
    'count as a saver': () => insert('wishlists', { user_id: banned, listing_id: foreign }),
    'count as a saver of a post': () => insert('lf_saves', { user_id: banned, lf_post_id: nobody }),
    'count as a watcher': () => insert('auction_watches', { user_id: banned, auction_id: nobody }),
    'count as a watcher of a card': () => insert('card_watches', { user_id: banned, card_key: 'x' }),
    'count as a follower': () => insert('seller_follows', { user_id: banned, seller_id: other }),
    'count as a follower of a breaker': () =>
      insert('breaker_follows', { user_id: banned, breaker_id: other }),
    review: () => insert('transaction_reviews', { ...review, stars: 1 }),
  }),
)('a banned member cannot %s', async (_act, attempt) => {
  expect((await attempt()).error?.message).toBe("Your account is suspended, so you can't do this.")
})

test('nobody makes a deal with a banned member', async () => {
  const sold = await clientFor(other).rpc('make_offer', { _listing_id: own, _amount: 900 })
  expect(sold.error?.message).toBe('This listing is no longer available.')
  const bought = { _offer_id: purchaseOffer, _status: 'accepted' }
  expect((await clientFor(other).rpc('answer_offer', bought)).error?.message).toBe(
    "This buyer's account is suspended.",
  )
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
    update('lf_posts', openWish, { status: 'closed' }),
    update('portfolio_shares', share, { is_active: false }),
  ]) {
    expect((await change.select('id')).data).toHaveLength(1)
  }
})
