import { afterAll, describe, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, moderator, admin, makeListing, asOwner, clientFor } = market
afterAll(() => market.stop())

const make = (user: string | null, _listing_id: string, _amount: unknown = 900, _message?: string) =>
  clientFor(user).rpc('make_offer', { _listing_id, _amount, _message })
const answer = (user: string | null, _offer_id: string, _status: string) =>
  clientFor(user).rpc('answer_offer', { _offer_id, _status })
const counter = (user: string | null, _offer_id: string, _amount: number) =>
  clientFor(user).rpc('counter_offer', { _offer_id, _amount })
const refusal = async (call: PromiseLike<{ error: { message: string } | null }>) =>
  (await call).error?.message
const dealsOf = (listing: string) =>
  asOwner(
    `select state, transaction_type, agreed_price::float,
      array(select event_type from deal_events e where e.deal_id = d.id order by e.id) as events
    from deals d where listing_id = $1 order by created_at`,
    [listing],
  )

test('offer, counter and acceptance each write one message and one notification', async () => {
  const listing = await makeListing()
  const { data: first } = await make(buyer, listing, 99.5, ' Cash\ntoday \n')
  const { data: second } = await counter(seller, first, 1400)
  expect(await refusal(answer(seller, second, 'accepted'))).toBe('Only the other side can answer your offer.')
  expect(await refusal(answer(seller, first, 'accepted'))).toBe('This offer has already been answered.')
  await answer(buyer, second, 'accepted').throwOnError()

  const { data: thread } = await clientFor(buyer)
    .rpc('list_thread', { _peer_id: seller })
    .select('sender_id, body, offer:offers(status, from_role, parent_offer_id)')
    .order('created_at')
  const countered = { status: 'countered', from_role: 'buyer', parent_offer_id: null }
  const accepted = { status: 'accepted', from_role: 'seller', parent_offer_id: first }
  expect(thread).toEqual([
    { sender_id: buyer, body: '💰 Offer: ₱99.50\nCash\ntoday', offer: countered },
    { sender_id: seller, body: '🔄 Counter-offer: ₱1,400', offer: accepted },
    { sender_id: buyer, body: '✅ Offer of ₱1,400 accepted.', offer: accepted },
  ])
  expect(
    await asOwner('select user_id, type from notifications where listing_id = $1 order by created_at', [
      listing,
    ]),
  ).toEqual([
    { user_id: seller, type: 'offer_received' },
    { user_id: buyer, type: 'offer_received' },
    { user_id: seller, type: 'offer_replied' },
  ])
  expect(await market.readListing(listing)).toMatchObject({ status: 'approved' })
})

test('an answer says that the item was changed after the offer', async () => {
  const listing = await makeListing()
  const change = (columns: object) =>
    clientFor(seller).from('listings').update(columns).eq('id', listing).throwOnError()
  const lastMessage = async () => {
    const { data } = await clientFor(buyer).rpc('list_thread', { _peer_id: seller }).order('created_at')
    return data.at(-1).body
  }
  const { data: first } = await make(buyer, listing)
  await change({ price: 950 })
  const { data: second } = await counter(seller, first, 950)
  expect(await lastMessage()).toBe('🔄 Counter-offer: ₱950')
  await change({ condition: 'damaged' })
  const { data: third } = await counter(buyer, second, 925)
  const notice = '\nThe listing was changed after the offer was made.'
  expect(await lastMessage()).toBe(`🔄 Counter-offer: ₱925${notice}`)
  await change({ description: 'Creased' })
  await answer(seller, third, 'accepted').throwOnError()
  expect(await lastMessage()).toBe(`✅ Offer of ₱925 accepted.${notice}`)
})

test("an offer needs another member's visible live listing, and an amount within the limits", async () => {
  const live = await makeListing()
  const shadow = (await market.createUser()).id
  await asOwner('update profiles set shadow_banned = true where id = $1', [shadow])
  for (const columns of [{ status: 'pending' }, { status: 'sold' }, { seller_id: shadow }]) {
    expect(await refusal(make(buyer, await makeListing(columns)))).toBe(
      'This listing is no longer available.',
    )
  }
  for (const amount of [0, 0.004, -1, 100_000_001, 'NaN', null]) {
    expect(await refusal(make(buyer, live, amount))).toContain('An offer must be between')
  }
  expect(await refusal(make(buyer, live, 1, 'x'.repeat(501)))).toContain('at most 500')
  expect(await refusal(make(seller, live))).toContain('your own listing')
  expect(await refusal(make(null, live))).toContain('permission denied')
})

test.each([`update listings set status = 'sold' where id = $1`, 'delete from listings where id = $1'])(
  'a step that is refused leaves the offer open, and after "%s" it can only be rejected',
  async (end) => {
    const listing = await makeListing()
    const { data: offer } = await make(buyer, listing)
    expect(await refusal(counter(seller, offer, 0))).toContain('An offer must be between')
    expect(await refusal(answer(seller, offer, 'countered'))).toContain('either accepted or rejected')
    await asOwner(end, [listing])
    expect(await refusal(counter(buyer, offer, 950))).toContain('no longer available')
    expect(await refusal(answer(seller, offer, 'accepted'))).toContain('no longer available')
    await answer(seller, offer, 'rejected').throwOnError()
    expect(await dealsOf(listing)).toEqual([])
  },
)

test.each([
  [true, false, 'shipping', ['offer_accepted', 'set_transaction_type']],
  [false, true, 'meetup', ['offer_accepted', 'set_transaction_type']],
  [true, true, 'unspecified', ['offer_accepted']],
])(
  'shipping %s and meet-up %s start a deal of the type %s',
  async (shipping_available, meetup_available, transaction_type, events) => {
    const listing = await makeListing({ shipping_available, meetup_available })
    await answer(seller, (await make(buyer, listing)).data, 'accepted').throwOnError()
    expect(await dealsOf(listing)).toEqual([
      { state: 'offer_accepted', transaction_type, agreed_price: 900, events },
    ])
  },
)

test('a further acceptance changes the price until the deal moves, and starts a new one after its end', async () => {
  const listing = await makeListing()
  const agree = async (amount: number) =>
    answer(seller, (await make(buyer, listing, amount)).data, 'accepted')
  await agree(900)
  await agree(800)
  await asOwner(`update deals set state = 'shipped' where listing_id = $1`, [listing])
  expect(await refusal(agree(700))).toContain('already under way')
  await asOwner(`update deals set state = 'cancelled' where listing_id = $1`, [listing])
  await agree(600)
  expect(await dealsOf(listing)).toMatchObject([{ agreed_price: 800 }, { agreed_price: 600 }])
})

test('offers are known to their parties and admins, deals to their parties, and nobody writes either', async () => {
  const listing = await makeListing()
  const { data: offer } = await make(buyer, listing)
  for (const user of [other, admin]) {
    expect(await refusal(answer(user, offer, 'rejected'))).toContain('Only the buyer and the seller')
    expect(await refusal(counter(user, offer, 1))).toContain('Only the buyer and the seller')
  }
  expect(await refusal(answer(null, offer, 'rejected'))).toContain('permission denied')
  expect(await refusal(counter(null, offer, 1))).toContain('permission denied')
  await answer(seller, offer, 'accepted').throwOnError()

  const readers = { offers: [buyer, seller, admin], deals: [buyer, seller], deal_events: [buyer, seller] }
  for (const [table, allowed] of Object.entries(readers)) {
    for (const user of [buyer, seller, other, moderator, admin]) {
      const { data } = await clientFor(user).from(table).select('id').limit(1)
      expect(data, table).toHaveLength(allowed.includes(user) ? 1 : 0)
    }
    expect((await clientFor(null).from(table).select('id')).error?.code).toBe('42501')
    const change = clientFor(buyer).from(table).update({ created_at: new Date() }).not('id', 'is', null)
    expect((await change).error?.code).toBe('42501')
  }
  const forged = { sender_id: buyer, recipient_id: other, body: 'Look', offer_id: offer }
  expect((await clientFor(buyer).from('messages').insert(forged)).error?.code).toBe('42501')
})

test('nobody is promised a copy that another buyer waits for or has', async () => {
  const accept = async (user: string, listing: string) =>
    refusal(answer(seller, (await make(user, listing)).data, 'accepted'))
  const act = (listing: string, state: string) =>
    asOwner('update deals set state = $2 where listing_id = $1 and buyer_id = $3', [listing, state, buyer])

  const single = await makeListing()
  expect(await accept(buyer, single)).toBeUndefined()
  expect(await accept(other, single)).toContain('Your other deals cover every copy of this item.')
  const { data: offer } = await make(other, single)
  const { data: fromSeller } = await counter(seller, offer, 950)
  expect(await refusal(answer(other, fromSeller, 'accepted'))).toContain(
    'promised this item to another buyer',
  )
  await act(single, 'completed')
  expect(await accept(other, single)).toContain('mark the item as sold')
  await act(single, 'cancelled')
  await answer(other, fromSeller, 'accepted').throwOnError()

  const pair = await makeListing({ quantity_total: 2, quantity_available: 2 })
  for (const user of [buyer, other]) expect(await accept(user, pair)).toBeUndefined()
  expect(await accept(admin, pair)).toContain('cover every copy')

  const held = await makeListing()
  const [{ username }] = (await asOwner<{ username: string }>('select username from profiles where id = $1', [
    buyer,
  ])) as [{ username: string }]
  await clientFor(seller).rpc('reserve_listing', { _id: held, _hours: 1, _reserved_for_username: username })
  expect(await accept(other, held)).toBe(
    `This item is reserved for @${username}. Release the reservation first.`,
  )
  expect(await accept(buyer, held)).toBeUndefined()
})

test('a sale ends the deals of those who get no copy, and tells them why', async () => {
  const listing = await makeListing({ quantity_total: 3, quantity_available: 3 })
  for (const user of [buyer, other, moderator]) {
    await answer(seller, (await make(user, listing)).data, 'accepted').throwOnError()
  }
  await asOwner(`update deals set state = 'awaiting_payment' where listing_id = $1 and buyer_id = $2`, [
    listing,
    moderator,
  ])
  // The message also reaches a buyer whom the seller has blocked.
  await market.insert(seller, 'blocked_users', { blocker_id: seller, blocked_id: other })
  await clientFor(seller)
    .from('verified_sales')
    .insert({
      listing_id: listing,
      seller_id: seller,
      buyer_id: admin,
      final_price: 1,
      transaction_type: 'meetup',
    })
    .throwOnError()
  const deals = await asOwner(
    'select buyer_id, state, cancel_reason from deals where listing_id = $1 order by created_at',
    [listing],
  )
  const reason = 'This item was sold to another buyer.'
  expect(deals).toEqual([
    { buyer_id: buyer, state: 'offer_accepted', cancel_reason: null },
    { buyer_id: other, state: 'cancelled', cancel_reason: reason },
    { buyer_id: moderator, state: 'awaiting_payment', cancel_reason: null },
  ])
  const { data: thread } = await clientFor(other).rpc('list_thread', { _peer_id: seller }).limit(1)
  expect(thread).toMatchObject([
    { sender_id: seller, listing_id: listing, body: `❌ Deal cancelled. ${reason}` },
  ])
})

test('repeating an offer is idempotent, and a different one counters it', async () => {
  const [listing, elsewhere] = [await makeListing(), await makeListing()]
  await make(moderator, listing, 950).throwOnError()
  await make(buyer, elsewhere, 950).throwOnError()
  const { data: first } = await make(buyer, listing, 1400, 'Cash')
  expect((await make(buyer, listing, 1400, 'Cash ')).data).toBe(first)
  const { data: second } = await make(buyer, listing, 400, 'Cash')
  expect(await refusal(answer(seller, first, 'accepted'))).toBe('This offer has already been answered.')

  const { data: reply } = await counter(seller, second, 1300)
  expect((await counter(seller, second, 1300)).data).toBe(reply)
  expect(await refusal(counter(seller, second, 1200))).toBe('This offer has already been answered.')
  await make(buyer, listing, 500)
  await counter(buyer, reply, 600)
  expect(
    await asOwner(
      `select o.amount::int, o.status, p.amount::int as countered,
        (select count(*)::int from messages m where m.offer_id = o.id) as messages
      from offers o left join offers p on p.id = o.parent_offer_id
      where o.listing_id in ($1, $2) order by o.created_at`,
      [listing, elsewhere],
    ),
  ).toEqual([
    { amount: 950, status: 'pending', countered: null, messages: 1 },
    { amount: 950, status: 'pending', countered: null, messages: 1 },
    { amount: 1400, status: 'countered', countered: null, messages: 1 },
    { amount: 400, status: 'countered', countered: 1400, messages: 1 },
    { amount: 1300, status: 'countered', countered: 400, messages: 1 },
    { amount: 500, status: 'countered', countered: null, messages: 1 },
    { amount: 600, status: 'pending', countered: 1300, messages: 1 },
  ])
})

describe('a confirmed sale', () => {
  const agree = async (user: string, listing: string) =>
    answer(seller, (await make(user, listing)).data, 'accepted').throwOnError()
  const sell = async (buyer_id: string, listing_id: string) => {
    const sale = { listing_id, seller_id: seller, buyer_id, final_price: 900, transaction_type: 'meetup' }
    return (await clientFor(seller).from('verified_sales').insert(sale).select('id').single().throwOnError())
      .data.id as string
  }
  const confirm = (user: string, sale: string) =>
    clientFor(user).from('verified_sales').update({ buyer_confirmed: true }).eq('id', sale).throwOnError()
  const statesOf = async (user: string) =>
    (await asOwner('select state from deals where buyer_id = $1 order by created_at', [user])).map(
      ({ state }) => state,
    )
  const addBuyer = async () => (await market.createUser()).id

  test('leaves its deal as it is, and nobody can cancel that any more', async () => {
    const listing = await makeListing({ quantity_total: 2, quantity_available: 2 })
    const users = [await addBuyer(), await addBuyer()]
    const sales = []
    for (const user of users) {
      await agree(user, listing)
      sales.push(await sell(user, listing))
    }
    await confirm(users[0]!, sales[0]!)
    // A buyer may confirm after the listing was deleted.
    await clientFor(seller).from('listings').delete().eq('id', listing).throwOnError()
    await confirm(users[1]!, sales[1]!)
    for (const user of users) {
      expect(await statesOf(user)).toEqual(['offer_accepted'])
      const { data: deal } = await clientFor(user).from('deals').select('id').single()
      const act = (who: string, _action: string) =>
        refusal(clientFor(who).rpc('update_deal_state', { _deal_id: deal?.id, _action }))
      for (const who of [user, seller]) expect(await act(who, 'cancel')).toContain("isn't possible now")
      expect(await act(seller, 'tracking_sent')).toBeUndefined()
    }
  })

  test('lets its buyer agree on the next copy, and its other buyers on what is left', async () => {
    const listing = await makeListing({ quantity_total: 3, quantity_available: 3 })
    const [user, next] = [await addBuyer(), await addBuyer()]
    await agree(user, listing)
    const first = await sell(user, listing)
    expect(await refusal(answer(seller, (await make(user, listing)).data, 'accepted'))).toContain(
      'already under way',
    )
    await confirm(user, first)
    await agree(user, listing)
    await agree(next, listing)
    expect(await refusal(answer(seller, (await make(admin, listing)).data, 'accepted'))).toContain(
      'cover every copy',
    )
  })

  test.each([2, 1])(
    "belongs to the buyer's earlier deal, and leaves the next one open (%i on offer)",
    async (left) => {
      const listing = await makeListing({ quantity_total: 2, quantity_available: 2 })
      const user = await addBuyer()
      await agree(user, listing)
      // Some sellers then lower the quantity by hand.
      await asOwner(`update deals set state = 'completed' where buyer_id = $1`, [user])
      await asOwner('update listings set quantity_available = $2 where id = $1', [listing, left])
      await agree(user, listing)
      await confirm(user, await sell(user, listing))
      expect(await statesOf(user)).toEqual(['completed', 'offer_accepted'])
      const [, next] = await asOwner('select id from deals where buyer_id = $1 order by created_at', [user])
      const cancel = clientFor(user).rpc('update_deal_state', { _deal_id: next?.id, _action: 'cancel' })
      expect(await refusal(cancel)).toBeUndefined()
    },
  )
})
