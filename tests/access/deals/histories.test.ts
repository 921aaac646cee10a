import * as fc from 'fast-check'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, admin, moderator, makeListing, asOwner, as } = market
afterAll(() => market.stop())

type Sale = { id: string; buyer_id: string; is_open: boolean; has_copy: boolean }
type Deal = { id: string; buyer_id: string; state: string; awaits: boolean; is_sale_confirmed: boolean; sale_id: string }

async function look(listing: string) {
  const [row] = await asOwner<Record<string, never>>('select * from listings where id = $1', [listing])
  const sales = await asOwner<Sale>(
    `select id, buyer_id, not buyer_confirmed and not buyer_rejected as is_open,
      exists (select from private.sold_copies c where c.sale_id = s.id) as has_copy
    from verified_sales s where listing_id = $1 order by created_at`,
    [listing],
  )
  const deals = await asOwner<Deal>(
    `select id, buyer_id, state, private.awaits_copy(d) as awaits, is_sale_confirmed, sale_id
     from deals d where listing_id = $1 order by created_at`,
    [listing],
  )
  return { row: row!, sales, deals }
}

const answer = (column: string) => async (listing: string, user: string) => {
  const sale = (await look(listing)).sales.find(({ buyer_id, is_open }) => buyer_id === user && is_open)
  if (sale) await as(user, `update verified_sales set ${column} = true where id = $1`, [sale.id])
}
const isOpen = ({ state }: Deal) => !['completed', 'cancelled'].includes(state)
const ACTS: Record<string, (listing: string, user: string) => Promise<unknown>> = {
  sell: (listing, user) =>
    as(
      seller,
      `insert into verified_sales (listing_id, seller_id, buyer_id, final_price, transaction_type)
       values ($1, $2, $3, 900, 'meetup')`,
      [listing, seller, user],
    ),
  confirm: answer('buyer_confirmed'),
  dispute: answer('buyer_rejected'),
  relist: (listing) => as(moderator, `update listings set status = 'approved' where id = $1`, [listing]),
  edit: (listing) => as(seller, `update listings set quantity_available = greatest(quantity_available, 1),
    quantity_total = greatest(quantity_total, greatest(quantity_available, 1) + quantity_sold) where id = $1`, [listing]),
  agree: async (listing, user) => {
    const { rows } = await as(user, 'select make_offer($1, 900) as id', [listing])
    await as(seller, `select answer_offer($1, 'accepted')`, [rows[0]!.id])
  },
  move: async (listing, user) => {
    const deal = (await look(listing)).deals.find((deal) => deal.buyer_id === user && isOpen(deal))
    for (const action of ['set_meetup', 'meetup_confirmed', 'complete']) for (const who of [user, seller])
      if (deal) await as(who, 'select update_deal_state($1, $2)', [deal.id, action]).catch(() => {})
  },
  cancel: async (listing, user) => {
    const deal = (await look(listing)).deals.find((deal) => deal.buyer_id === user && isOpen(deal))
    if (deal) await as(user, `select update_deal_state($1, 'cancel')`, [deal.id])
  },
}

const step = fc.tuple(fc.constantFrom('sell', 'sell', 'confirm', 'dispute', 'relist', 'edit', 'agree', 'agree', 'move', 'cancel'), fc.constantFrom(0, 1, 2))
const tally: Record<string, number> = {}

test('whatever happens, the listing offers the copies that nobody has bought', async () => {
  await fc.assert(
    fc.asyncProperty(fc.integer({ min: 1, max: 4 }), fc.array(step, { maxLength: Number(process.env.LEN ?? 14), minLength: Number(process.env.MIN ?? 0), size: 'max' }), async (copies, steps) => {
      const listing = await makeListing({ quantity_total: copies, quantity_available: copies })
      let before = await look(listing)
      const log: string[] = []
      for (const [act, who] of steps) {
        const user = [buyer, other, admin][who]!
        const refusal = await ACTS[act]!(listing, user).then(() => '', (error) => error.message)
        const key = `${act}: ${refusal}`
        tally[key] = (tally[key] ?? 0) + 1
        const now = await look(listing)
        log.push(`${act} ${who} ${refusal} => ${now.row.status} ${now.row.sale_confirmation_status} ${now.row.quantity_available} ${now.deals.map((d) => [buyer, other, admin].indexOf(d.buyer_id) + d.state + (d.awaits ? ' awaits' : '') + (d.is_sale_confirmed ? ' conf' : ''))}`)
        const story = log.join('\n')
        const { row, sales } = now
        const free = copies - sales.filter(({ has_copy }) => has_copy).length
        const { status, sale_confirmation_status: answer, quantity_available: available, quantity_sold } = row
        expect({ free: free >= 0, sold: quantity_sold }, story).toEqual({ free: true, sold: copies - free })
        if (status === 'approved') expect([available, available! > 0], story).toEqual([free, true])
        else expect([status, free > 0], story).toEqual(['sold', answer === 'rejected'])

        const moved = now.deals.filter(({ id, state }) => before.deals.some((old) => old.id === id && old.state !== state))
        if (act === 'sell') {
          for (const deal of moved) {
            expect([deal.state, deal.buyer_id === user], story).toEqual(['cancelled', false])
          }
          if (moved.length) expect(now.deals.filter((d) => isOpen(d) && d.awaits).length, story).toBeGreaterThanOrEqual(free)
          const waiting = now.deals.filter((d) => isOpen(d) && d.awaits && d.state !== 'delivered' && d.buyer_id !== user).length
          if (!refusal) expect(waiting, story).toBeLessThanOrEqual(free)
        } else if (!['agree', 'move', 'cancel'].includes(act)) expect(moved, story).toEqual([])
        if (act === 'agree' && status === 'approved') {
          const hadOpen = before.deals.find((d) => d.buyer_id === user && isOpen(d) && !d.is_sale_confirmed)
          const claims = before.deals.filter((d) => (isOpen(d) && d.awaits) || (d.state === 'completed' && !d.sale_id)).length
          if (!hadOpen) expect(refusal === '', story).toBe(claims < free)
        }
        before = now
      }
    }),
    { numRuns: Number(process.env.RUNS ?? 50) },
  )
  console.log(tally)
})
