import { startMock } from '../../../local-backend/providers/mock-provider'
import { yuyuteiMock } from '../../../local-backend/providers/yuyutei/yuyutei'
import { listen } from '../../../local-backend/testing/listen'
import { startPushService, trustNewCertificate } from '../../../local-backend/testing/push-service'
import { expect, test } from '../page'
import { killHard, makeInstallation, type RunningSystem } from './installation'

// Each `begin…` function starts some work, which a kill then interrupts, and returns a check to run after the
// restart. One test covers all four, since creating the database takes most of the time.
type Check = (system: RunningSystem) => Promise<void>

const TICK = '/api/public/hooks/yuyutei-auto-sync'
const LONG_AGO = '2020-01-01'

async function startOutsideWorld() {
  const certificate = await trustNewCertificate()
  const mail = { isSilent: true, offered: 0, accepted: [] as string[] }
  const [shop, pushService, mailService] = await Promise.all([
    startMock(yuyuteiMock),
    startPushService(certificate),
    listen(async (request) => {
      mail.offered++
      if (mail.isSilent) return new Promise<Response>(() => {})
      mail.accepted.push((await request.json()).to)
      return Response.json({})
    }),
  ])
  const env = { ...shop.settings, BRENVIK_SEND_URL: mailService.url }
  const close = () => Promise.all([shop.stop(), pushService.close(), mailService.close()])
  return { certificate, shop, pushService, mail, env, close }
}

type World = Awaited<ReturnType<typeof startOutsideWorld>>

async function beginMailRun({ visitor }: RunningSystem, { mail }: World): Promise<Check> {
  const emails = ['taken@mail.test', 'waiting@mail.test']
  for (const email of emails) {
    expect((await visitor.auth.signUp({ email, password: 'crash-Pass-1' })).error).toBeNull()
  }
  await expect.poll(() => mail.offered).toBeGreaterThan(0)

  return async ({ service, schedule }) => {
    // Skips the half minute for which the mails of the killed run stay hidden.
    await service.from('email_queue').update({ visible_at: LONG_AGO }).gt('read_ct', 0).throwOnError()
    await schedule('/brenvik/email/queue/process')
    await expect.poll(async () => (await service.from('email_queue').select()).data).toEqual([])
    expect([...new Set(mail.accepted)].sort()).toEqual(emails)
  }
}

async function beginFanout(system: RunningSystem, { pushService }: World) {
  const user_id = await system.addVerifiedMember()
  const browser = pushService.subscribe('no answer')
  const pushed = () => browser.received.map(({ message }) => message.title)
  const notify = (title: string) =>
    system.service.from('notifications').insert({ user_id, type: 'listing_approved', title }).throwOnError()
  await system.service
    .from('push_subscriptions')
    .insert({ user_id, ...browser.subscription })
    .throwOnError()
  await notify('Under way')
  await expect.poll(pushed).toEqual(['Under way'])

  const check: Check = async ({ service }) => {
    await expect.poll(pushed).toEqual(['Under way', 'Waiting'])
    expect(
      (await service.from('notifications').select().match({ user_id, type: 'listing_approved' })).data,
    ).toHaveLength(2)
  }
  return { notify, check }
}

async function beginSync({ service, schedule }: RunningSystem, { shop }: World): Promise<Check> {
  const sets = ['op01', 'op02'].map((code) => ({
    set_code: code.toUpperCase(),
    yuyutei_url: `https://yuyu-tei.jp/sell/opc/s/${code}`,
  }))
  await service.from('op_yuyutei_sets').insert(sets).throwOnError()
  await service.from('op_yuyutei_settings').update({ auto_sync_interval: '6h' }).eq('id', true).throwOnError()
  await shop.addFault({ when: ['op02'], line: 'silent' })
  const tick = schedule(TICK).catch(() => 'cut off')
  await expect.poll(() => shop.listRequests('op02')).toHaveLength(1)

  return async ({ service, schedule }) => {
    const countPrices = async () => (await service.from('op_yuyutei_prices').select('id')).data?.length
    expect(await tick).toBe('cut off')
    expect(await countPrices()).toBe(30)
    expect(await schedule(TICK)).toEqual({ ran: false, reason: 'already_running' })
    // Skips the half hour after which a lock counts as stale.
    await service.from('op_yuyutei_settings').update({ auto_sync_started_at: LONG_AGO }).eq('id', true)
    expect(await schedule(TICK)).toMatchObject({ ran: true, setsSynced: 2 })
    expect(await countPrices()).toBe(60)
  }
}

async function beginBidding({ service, addVerifiedMember, clientFor }: RunningSystem): Promise<Check> {
  const card = { title: 'Lugia V', game: 'pokemon', category: 'singles', condition: 'near_mint' }
  const terms = { seller_id: await addVerifiedMember(), starting_bid: 100, ends_at: '2999-01-01' }
  const { data: auction } = await service
    .from('auctions')
    .insert({ ...card, ...terms, language: 'english' })
    .select('id')
    .single()
    .throwOnError()
  const bidder_id = await addVerifiedMember()
  const bid = (client: typeof service, amount: number) =>
    client.from('bids').insert({ auction_id: auction.id, bidder_id, amount })

  const acknowledged: number[] = []
  async function bidUntilRefused() {
    const client = clientFor(bidder_id)
    // Stays below a thousand bids, since the query below returns at most a thousand rows.
    for (let amount = 100; acknowledged.length < 900; amount += 100) {
      if ((await bid(client, amount)).error) return
      acknowledged.push(amount)
    }
  }
  const bidding = bidUntilRefused()
  await expect.poll(() => acknowledged.length).toBeGreaterThan(10)

  return async ({ service, clientFor }) => {
    await bidding
    const { data: bids } = await service.from('bids').select('amount').order('amount').throwOnError()
    const amounts = bids.map(({ amount }) => amount)
    // One more bid may be stored: the kill can come between the write and its response.
    expect(amounts.slice(0, acknowledged.length)).toEqual(acknowledged)
    const { data: books } = await service.from('auctions').select('current_bid, bid_count').single()
    expect(books).toEqual({ current_bid: amounts.at(-1), bid_count: amounts.length })
    expect((await bid(clientFor(bidder_id), amounts.at(-1) + 100)).error).toBeNull()
  }
}

test('kill -9 during a mail run, a fan-out, a sync and bidding loses nothing and blocks nothing', async () => {
  const world = await startOutsideWorld()
  const installation = await makeInstallation(world.env, world.certificate.cert)
  try {
    const system = await installation.start()
    const checkMail = await beginMailRun(system, world)
    const fanout = await beginFanout(system, world)
    const checkSync = await beginSync(system, world)
    await killHard(system.app)
    await fanout.notify('Waiting')
    const checkBids = await beginBidding(system)
    await killHard(system.backend)

    world.mail.isSilent = false
    const restarted = await installation.start()
    for (const check of [checkBids, checkMail, fanout.check, checkSync]) await check(restarted)
  } finally {
    await installation.remove()
    await world.close()
  }
})
