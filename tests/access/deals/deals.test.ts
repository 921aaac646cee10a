import { afterAll, expect, test } from 'vitest'
import { actionsFor } from '@/lib/deals/lifecycle/deal-actions'
import type { Deal } from '@/lib/deals/lifecycle/deal-states'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, admin, asOwner, clientFor } = market
afterAll(() => market.stop())

/** Each button's action, and the state that it leads to. */
const BUTTONS: Record<string, [action: string, state: string]> = {
  'Suggest Meetup': ['set_meetup', 'meetup_planned'],
  'Plan Meetup': ['set_meetup', 'meetup_planned'],
  'Update Meetup': ['set_meetup', 'meetup_planned'],
  'Send Tracking': ['tracking_sent', 'shipped'],
  'Mark Paid': ['mark_paid', 'awaiting_payment'],
  'Confirm Payment Received': ['confirm_payment', 'paid'],
  'Confirm Meetup Done': ['meetup_confirmed', 'delivered'],
  'Mark Delivered': ['mark_delivered', 'delivered'],
  'Complete Deal': ['complete', 'delivered'],
  Cancel: ['cancel', 'cancelled'],
}
const ALL_ACTIONS = new Set([...Object.values(BUTTONS).map(([action]) => action), 'set_transaction_type'])

async function makeDeal(columns: Partial<Deal>) {
  const row = { buyer_id: buyer, seller_id: seller, ...columns }
  const names = Object.keys(row).join(', ')
  const [deal] = await asOwner<Deal>(
    `insert into deals (${names}) select ${names} from jsonb_populate_record(null::deals, $1) returning *`,
    [row],
  )
  return deal!
}
const act = (user: string | null, { id }: Deal, _action: string, _payload: unknown = {}) =>
  clientFor(user).rpc('update_deal_state', { _deal_id: id, _action, _payload })
const read = async ({ id }: Deal) => (await asOwner<Deal>('select * from deals where id = $1', [id]))[0]!

test.each<[Partial<Deal>, buyer: string, seller: string]>([
  [{ state: 'offer_accepted' }, 'Suggest Meetup, Cancel', 'Send Tracking, Plan Meetup, Cancel'],
  [{ state: 'offer_accepted', transaction_type: 'meetup' }, 'Update Meetup, Cancel', 'Update Meetup, Cancel'],
  [{ state: 'counter_sent', transaction_type: 'shipping' }, 'Mark Paid, Cancel', 'Send Tracking, Cancel'],
  [{ state: 'awaiting_payment' }, 'Cancel', 'Confirm Payment Received, Cancel'],
  [{ state: 'paid', transaction_type: 'shipping' }, 'Cancel', 'Send Tracking, Cancel'],
  [{ state: 'paid', is_sale_confirmed: true }, '', 'Send Tracking'],
  [{ state: 'meetup_planned' }, 'Confirm Meetup Done, Cancel', 'Confirm Meetup Done, Cancel'],
  [{ state: 'shipped' }, 'Mark Delivered, Cancel', 'Cancel'],
  [{ state: 'delivered' }, 'Complete Deal, Cancel', 'Complete Deal, Cancel'],
  [{ state: 'offer_pending' }, 'Cancel', 'Cancel'],
  [{ state: 'completed' }, '', ''],
  [{ state: 'cancelled' }, '', ''],
])('with %o, the page offers exactly what the database accepts', async (columns, ofBuyer, ofSeller) => {
  for (const [user, labels] of [
    [buyer, ofBuyer],
    [seller, ofSeller],
    [other, ''],
  ] as const) {
    let deal = await makeDeal(columns)
    const offered = actionsFor(deal, user)
    expect(offered.map(({ label }) => label).join(', ')).toBe(labels)

    const accepted: [string, string][] = []
    for (const action of ALL_ACTIONS) {
      if ((await act(user, deal, action)).error) continue
      accepted.push([action, (await read(deal)).state])
      deal = await makeDeal(columns)
    }
    expect(accepted.sort()).toEqual(offered.map(({ label }) => BUTTONS[label]).sort())
    for (const { label, action } of offered) expect(action).toBe(BUTTONS[label]?.[0])
  }
})

test('a deal is complete once each side has said so', async () => {
  const deal = await makeDeal({ state: 'delivered' })
  await act(buyer, deal, 'complete').throwOnError()
  expect(actionsFor(await read(deal), buyer).map(({ label }) => label)).toEqual(['Cancel'])
  expect((await act(buyer, deal, 'complete')).error?.message).toContain("isn't possible now")
  await act(seller, deal, 'complete').throwOnError()
  expect((await read(deal)).state).toBe('completed')
})

test('a step stores only its own fields, and refuses a text that is too long', async () => {
  const deal = await makeDeal({})
  for (const user of [admin, null]) expect((await act(user, deal, 'cancel')).error?.code).toBe('42501')
  expect((await act(seller, deal, 'cancel', { reason: 'x'.repeat(501) })).error?.message).toContain(
    'at most 500',
  )

  const payload = { tracking_number: 'A1', tracking_carrier: { forged: true }, reason: 'Not of this step' }
  await act(seller, deal, 'tracking_sent', payload).throwOnError()
  await act(buyer, deal, 'cancel', { reason: 'Lost' }).throwOnError()
  expect(await read(deal)).toMatchObject({
    transaction_type: 'shipping',
    tracking_number: 'A1',
    cancel_reason: 'Lost',
  })
  expect(await asOwner('select meta from deal_events where deal_id = $1 order by id', [deal.id])).toEqual([
    { meta: { tracking_number: 'A1' } },
    { meta: { reason: 'Lost' } },
  ])
})
