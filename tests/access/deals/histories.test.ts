import * as fc from 'fast-check'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, moderator, makeListing, asOwner, as } = market
afterAll(() => market.stop())
const buyers = { ana: market.buyer, ben: market.other, cleo: market.admin }

type Sale = { id: string; buyer_id: string; is_answered: boolean; has_copy: boolean }
type Deal = { id: string; buyer_id: string; state: string }

async function look(listing: string) {
  const { status, sale_confirmation_status, quantity_available, quantity_sold } =
    await market.readListing(listing)
  const sales = await asOwner<Sale>(
    `select id, buyer_id, buyer_confirmed or buyer_rejected as is_answered,
      exists (select from private.sold_copies c where c.sale_id = s.id) as has_copy
    from verified_sales s where listing_id = $1 order by created_at`,
    [listing],
  )
  const deals = await asOwner<Deal>(
    'select id, buyer_id, state from deals where listing_id = $1 order by created_at',
    [listing],
  )
  return { listing: { status, sale_confirmation_status, quantity_available, quantity_sold }, sales, deals }
}
type Moment = Awaited<ReturnType<typeof look>>

const isOpen = ({ state }: Deal) => state !== 'completed' && state !== 'cancelled'
const firstSale = ({ sales }: Moment, buyer: string) =>
  sales.find((sale) => sale.buyer_id === buyer && !sale.is_answered)
const firstDeal = ({ deals }: Moment, buyer: string) =>
  deals.find((deal) => deal.buyer_id === buyer && isOpen(deal))

const STEPS: Record<string, (listing: string, buyer: string, now: Moment) => Promise<unknown>> = {
  sell: (listing, buyer) =>
    as(
      seller,
      `insert into verified_sales (listing_id, seller_id, buyer_id, final_price, transaction_type)
       values ($1, $2, $3, 900, 'meetup')`,
      [listing, seller, buyer],
    ),
  confirm: (_, buyer, now) =>
    as(buyer, 'update verified_sales set buyer_confirmed = true where id = $1', [firstSale(now, buyer)?.id]),
  dispute: (_, buyer, now) =>
    as(buyer, 'update verified_sales set buyer_rejected = true where id = $1', [firstSale(now, buyer)?.id]),
  relist: (listing) => as(moderator, `update listings set status = 'approved' where id = $1`, [listing]),
  agree: async (listing, buyer) => {
    const { rows } = await as(buyer, 'select make_offer($1, 900) as id', [listing])
    await as(seller, `select answer_offer($1, 'accepted')`, [rows[0]?.id])
  },
  meet: async (_, buyer, now) => {
    for (const action of ['set_meetup', 'meetup_confirmed', 'complete']) {
      await as(seller, 'select update_deal_state($1, $2)', [firstDeal(now, buyer)?.id, action])
    }
    await as(buyer, `select update_deal_state($1, 'complete')`, [firstDeal(now, buyer)?.id])
  },
  cancel: (_, buyer, now) => as(buyer, `select update_deal_state($1, 'cancel')`, [firstDeal(now, buyer)?.id]),
}

const history = fc.array(
  fc.tuple(
    fc.constantFrom(...Object.keys(STEPS), 'sell', 'agree'),
    fc.constantFrom(...(Object.keys(buyers) as (keyof typeof buyers)[])),
  ),
  { maxLength: 14, size: 'max' },
)

test('any sequence of steps leaves the right copies on offer, and moves only the right deals', async () => {
  await fc.assert(
    fc.asyncProperty(fc.integer({ min: 1, max: 4 }), history, async (copies, steps) => {
      await asOwner('delete from private.hourly_writes')
      const id = await makeListing({
        quantity_total: copies,
        quantity_available: copies,
        meetup_available: true,
      })
      let before = await look(id)
      for (const [step, name] of steps) {
        const buyer = buyers[name]
        // Ignores errors, since many of the random steps aren't possible when their turn comes.
        await STEPS[step]!(id, buyer, before).catch(() => {})
        const now = await look(id)
        const left = copies - now.sales.filter(({ has_copy }) => has_copy).length
        expect(now.listing).toMatchObject({ quantity_available: left, quantity_sold: copies - left })
        const isOnOffer = left > 0 && now.listing.sale_confirmation_status !== 'rejected'
        expect(now.listing.status).toBe(isOnOffer ? 'approved' : 'sold')

        const isAnswer = step === 'confirm' || step === 'dispute'
        if (isAnswer && !firstSale(before, buyer)?.has_copy) expect(now.listing).toEqual(before.listing)

        const moved = now.deals.filter((deal) =>
          before.deals.some(({ id, state }) => id === deal.id && state !== deal.state),
        )
        if (isAnswer || step === 'relist') expect(moved).toEqual([])
        if (step === 'sell' && moved.length > 0) {
          for (const deal of moved)
            expect([deal.state, deal.buyer_id === buyer]).toEqual(['cancelled', false])
          expect(now.deals.filter(isOpen).length).toBeGreaterThanOrEqual(left)
        }
        before = now
      }
    }),
    { numRuns: Number(process.env.RUNS ?? 60) },
  )
})
