import { QueryClient } from '@tanstack/react-query'
import { afterAll, expect, test, vi } from 'vitest'
import { decideApplication, type ReviewedApplication } from '@/lib/community/breaks/breaker-admin-queries'
import { approveSale, excludeSale } from '@/lib/deals/sales/sale-review-queries'
import {
  decideVerification,
  type ReviewedVerification,
} from '@/lib/sellers/verification/verification-review-queries'
import { adminStatsQuery } from '@/lib/staff/console/console-queries'
import { changeListing, listingsToModerateQuery } from '@/lib/staff/moderation/moderation-queries'
import { resolveReport } from '@/lib/staff/moderation/report-queries'
import type { StaffAction } from '@/lib/staff/staff-action'
import { openMarketplace } from '../../marketplace.ts'

const backend = vi.hoisted(() => ({ supabase: {} }))
vi.mock('@/lib/backend/supabase', () => backend)

const market = await openMarketplace()
backend.supabase = market.clientFor(market.admin)
afterAll(() => market.stop())

const { buyer: user_id, seller: seller_id } = market
const links = { government_id_url: 'id', selfie_url: 'me', social_link: 'me' }
const breaker = { breaker_name: 'Rip City', platform: 'tiktok', profile_url: 'https://streams.test' }
const bio = 'Case breaks every Friday night.'
const sale = {
  title: 'Mew',
  game: 'pokemon',
  category: 'singles',
  final_price: 1,
  transaction_type: 'meetup',
}
type Seen = { id: string; status: string }
const reject = ({ id, status }: Seen): StaffAction => ({
  write: () => changeListing({ id, status }, { status: 'rejected' }),
  success: '',
  stale: [],
})

test.each<[string, object, ((seen: never) => StaffAction)[], object]>([
  [
    'breaker_applications',
    { ...breaker, user_id, games: ['mtg'], bio },
    [
      (seen: ReviewedApplication) => decideApplication(seen, 'approved', ''),
      (seen: ReviewedApplication) => decideApplication(seen, 'rejected', ''),
    ],
    { status: 'approved' },
  ],
  [
    'seller_verifications',
    { ...links, user_id, id_type: 'Passport', legal_age_confirmed: true },
    [
      (seen: ReviewedVerification) => decideVerification(seen, 'approved', ''),
      (seen: ReviewedVerification) => decideVerification(seen, 'rejected', ''),
    ],
    { status: 'approved' },
  ],
  [
    'verified_sales',
    { ...sale, seller_id, buyer_id: user_id, buyer_rejected: true },
    [excludeSale, approveSale],
    { admin_status: 'excluded' },
  ],
  ['reports', { reason: 'scam' }, Array(2).fill(({ id }: Seen) => resolveReport(id)), { status: 'resolved' }],
  [
    'listings',
    { title: 'Mew', category: 'singles', game: 'pokemon', condition: 'near_mint', price: 1, seller_id },
    [reject, reject],
    { status: 'rejected' },
  ],
])('of two decisions on the same row of %s, the second is refused', async (table, row, decisions, kept) => {
  const rows = market.serviceClient.from(table)
  const { data: seen } = await rows.insert(row).select().single().throwOnError()
  const [first, second] = decisions.map((decide) => decide(seen as never))
  await first!.write()
  await expect(async () => second!.write()).rejects.toThrow('has changed since you saw it')
  expect((await rows.select().eq('id', seen.id).single()).data).toMatchObject(kept)
})

test("a suspended seller's listings are not shown as pending until the ban is lifted", async () => {
  const id = await market.makeListing({ seller_id: market.other, status: 'pending', is_suspicious: true })
  async function look() {
    const client = new QueryClient()
    const [pending, flagged] = await Promise.all(
      (['pending', 'flagged'] as const).map((tab) => client.fetchQuery(listingsToModerateQuery(tab))),
    )
    const isListed = (rows = pending) => rows!.some((listing) => listing.id === id)
    const { pending: count } = await client.fetchQuery(adminStatsQuery())
    return { pending: isListed(), flagged: isListed(flagged), isCounted: count === pending!.length, count }
  }
  const ban = (banned: boolean) =>
    market.serviceClient.from('profiles').update({ banned }).eq('id', market.other).throwOnError()
  const before = await look()
  expect(before).toMatchObject({ pending: true, flagged: true, isCounted: true })
  await ban(true)
  expect(await look()).toEqual({ pending: false, flagged: true, isCounted: true, count: before.count - 1 })
  await ban(false)
  expect(await look()).toEqual(before)
})
