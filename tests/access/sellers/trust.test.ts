import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { admin, asOwner, clientFor } = market
afterAll(() => market.stop())

const visitor = clientFor(null)
const join = async () => (await market.createUser()).id
const statsOf = async (id: string) =>
  (await visitor.from('user_trust_stats').select().eq('user_id', id).single()).data
const badgesOf = async (id: string) =>
  (await visitor.from('user_badges').select('badge_code').eq('user_id', id).order('badge_code')).data?.map(
    (row) => row.badge_code,
  )
const indicatorsOf = async (_user_id: string, caller: string | null = null, _peer_id = caller) =>
  (await clientFor(caller).rpc('get_user_trust_indicators', { _user_id, _peer_id })).data

async function recordSale(seller_id: string, buyer_id: string, transaction_type = 'shipped') {
  const sale = {
    listing_id: await market.makeListing({ seller_id }),
    seller_id,
    buyer_id,
    final_price: 900,
    transaction_type,
  }
  return (await clientFor(seller_id).from('verified_sales').insert(sale).select('id').single().throwOnError())
    .data.id
}
const changeSale = (user: string, id: string, changes: object) =>
  clientFor(user).from('verified_sales').update(changes).eq('id', id).throwOnError()

async function dealAndReview(seller: string, buyer: string, stars: number, tags: string[] = []) {
  const sale_id = await recordSale(seller, buyer)
  await changeSale(buyer, sale_id, { buyer_confirmed: true })
  const review = { sale_id, reviewer_id: buyer, reviewee_id: seller, reviewer_role: 'buyer', stars, tags }
  return (
    await clientFor(buyer).from('transaction_reviews').insert(review).select('id').single().throwOnError()
  ).data.id
}
const changeReview = (user: string, id: string, changes: object) =>
  clientFor(user).from('transaction_reviews').update(changes).eq('id', id).throwOnError()

test('a new account has trust figures, and nobody can write figures or badges', async () => {
  const id = await join()
  for (const client of [clientFor(id), clientFor(admin), visitor]) {
    for (const attempt of [
      client.from('user_trust_stats').update({ purchases_count: 99 }).eq('user_id', id),
      client.from('trust_tallies').update({ sales: 99 }).eq('user_id', id),
      client.from('user_badges').insert({ user_id: id, badge_code: 'many_sales' }),
      client.from('first_contacts').select(),
    ]) {
      expect((await attempt).error).not.toBeNull()
    }
  }
  expect(await statsOf(id)).toMatchObject({
    account_age_days: 0,
    verified_deals: 0,
    avg_rating: null,
    response_rate: null,
    avg_response_minutes: null,
    trust_tier: null,
  })
})

test('a deal counts for both while it is confirmed and not excluded', async () => {
  const [seller, buyer] = [await join(), await join()]
  const standing = async () => [
    (await visitor.rpc('get_user_deal_counts', { _user_id: seller })).data[0].sales_count,
    (await statsOf(buyer)).purchases_count,
    await badgesOf(seller),
    await indicatorsOf(seller),
  ]
  const [counted, uncounted] = [
    [1, 1, ['first_sale'], ['meetup_verified']],
    [0, 0, [], []],
  ]
  await changeSale(buyer, await recordSale(seller, buyer), { buyer_rejected: true })
  const sale = await recordSale(seller, buyer, 'meetup')
  expect(await standing()).toEqual(uncounted)
  await changeSale(buyer, sale, { buyer_confirmed: true })
  expect(await standing()).toEqual(counted)
  await changeSale(admin, sale, { excluded_from_market: true })
  expect(await standing()).toEqual(uncounted)
  await changeSale(admin, sale, { excluded_from_market: false })
  expect(await standing()).toEqual(counted)
})

test('a sale earns nothing before staff have approved its listing', async () => {
  const [seller, buyer] = [await join(), await join()]
  for (const status of ['pending', 'needs_review', 'rejected']) {
    const listing_id = await market.makeListing({ seller_id: seller, status })
    const sale = {
      listing_id,
      seller_id: seller,
      buyer_id: buyer,
      final_price: 1,
      transaction_type: 'meetup',
    }
    const { data } = await market.insert(seller, 'verified_sales', { ...sale, earns_trust: true })
    await changeSale(buyer, data.id, { buyer_confirmed: true })
    const parties = { reviewer_id: buyer, reviewee_id: seller, reviewer_role: 'buyer' }
    const review = () =>
      market.insert(buyer, 'transaction_reviews', { sale_id: data.id, ...parties, stars: 5 })

    expect(await review()).toMatchObject({ data: null, error: { code: '42501' } })
    await changeSale(admin, data.id, { excluded_from_market: false })
    expect(await statsOf(seller)).toMatchObject({ verified_deals: 0, reviews_count: 0 })
    expect(await indicatorsOf(seller, buyer)).toEqual([])

    await clientFor(admin).from('listings').update({ status: 'approved' }).eq('id', listing_id)
    expect((await review()).error).toBeNull()
    expect(await statsOf(seller)).toMatchObject({ verified_deals: 1, reviews_count: 1 })
    await asOwner('update profiles set successful_deals_override = 250 where id = $1', [seller])
    expect(await statsOf(seller)).toMatchObject({ verified_deals: 250, verified_sales_count: 1 })
    await asOwner('update profiles set successful_deals_override = null where id = $1', [seller])
    await asOwner('delete from verified_sales where id = $1', [data.id])
  }
})

test('the rating and the indicators follow edits, hiding and restoring', async () => {
  const [seller, buyer] = [await join(), await join()]
  await dealAndReview(seller, buyer, 5, ['Secure packaging'])
  await dealAndReview(seller, buyer, 5, ['Well packaged', 'Secure packaging'])
  expect(await indicatorsOf(seller)).toEqual([])
  const third = await dealAndReview(seller, buyer, 2)
  expect(await statsOf(seller)).toMatchObject({ reviews_count: 3, avg_rating: 4, trust_tier: 'bronze' })

  await changeReview(buyer, third, { stars: 5, tags: ['Well packaged'] })
  expect([(await statsOf(seller)).avg_rating, await indicatorsOf(seller)]).toEqual([5, ['secure_packaging']])
  await changeReview(admin, third, { hidden: true })
  await changeReview(buyer, third, { stars: 2 })
  expect(await statsOf(seller)).toMatchObject({ reviews_count: 2, avg_rating: 5 })
  expect(await indicatorsOf(seller)).toEqual([])
  await changeReview(admin, third, { hidden: false })
  expect(await statsOf(seller)).toMatchObject({ reviews_count: 3, avg_rating: 4 })
})

test('only two repeat partners see that they are, and their deals outlast a deleted account', async () => {
  const [seller, buyer] = [await join(), await join()]
  for (const _ of [1, 2]) {
    await dealAndReview(seller, buyer, 5)
    await dealAndReview(buyer, seller, 4)
  }
  expect(await indicatorsOf(seller, buyer)).toEqual(['repeat_partner'])
  for (const prober of [admin, null]) expect(await indicatorsOf(seller, prober, buyer)).toEqual([])

  await asOwner('delete from auth.users where id = $1', [buyer])
  expect(await statsOf(seller)).toMatchObject({ verified_deals: 4, reviews_count: 0 })
})

test('the response figures count each member who wrote first, once', async () => {
  const [seller, ana, ben, cara] = [await join(), await join(), await join(), await join()]
  const talk = [
    [ana, seller, 0],
    [ana, seller, 20],
    [seller, ana, 30],
    [seller, ana, 500],
    [ben, seller, 0],
    [seller, cara, 0],
    [cara, seller, 90],
  ]
  for (const message of talk) {
    await asOwner(
      `insert into messages (sender_id, recipient_id, body, created_at)
       values ($1, $2, 'Hi', timestamptz '2026-01-01' + $3 * interval '1 minute')`,
      message,
    )
  }
  // The seller has a day to answer this one.
  await asOwner(`insert into messages (sender_id, recipient_id, body) values ($1, $2, 'Hi')`, [
    await join(),
    seller,
  ])
  expect(await statsOf(seller)).toMatchObject({ response_rate: 0.5, avg_response_minutes: 30 })
  expect(await statsOf(cara)).toMatchObject({ response_rate: 1, avg_response_minutes: 90 })
  expect(await statsOf(ana)).toMatchObject({ response_rate: null })
})

test('an auction is completed when its winner confirms the sale', async () => {
  const [seller, winner] = [await join(), await join()]
  const auctions = await asOwner<{ id: string }>(
    `insert into auctions (seller_id, title, game, category, condition, language, starting_bid, current_bid, highest_bidder_id, ends_at)
     select $1, 'Lugia V', 'pokemon', 'singles', 'near_mint', 'english', 100, 100, $2, now() from generate_series(1, 2) returning id`,
    [seller, winner],
  )
  await visitor.rpc('settle_ended_auctions').throwOnError()
  expect(await statsOf(seller)).toMatchObject({ auctions_completed: 0, auction_completion_rate: 0 })
  const sale = {
    source: 'auction',
    auction_id: auctions[0]!.id,
    seller_id: seller,
    buyer_id: winner,
    transaction_type: 'shipped',
  }
  const { data } = await clientFor(seller)
    .from('verified_sales')
    .insert(sale)
    .select('id')
    .single()
    .throwOnError()
  await changeSale(winner, data.id, { buyer_confirmed: true })
  expect(await statsOf(seller)).toMatchObject({ auctions_completed: 1, auction_completion_rate: 0.5 })
})

test.each([
  [2, 5, null],
  [3, null, 'bronze'],
  [10, 3.99, 'bronze'],
  [10, 4, 'silver'],
  [50, 4.5, 'gold'],
  [200, 4.79, 'gold'],
  [200, 4.8, 'black_label'],
])('%d deals rated %s earn the tier %s', async (deals, rating, tier) => {
  expect(await asOwner('select private.earned_tier($1, $2) as tier', [deals, rating])).toEqual([{ tier }])
})
