import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { startMock } from '../../../../local-backend/providers/mock-provider.ts'
import { drawShopPage, type ShopTile } from '../../../../local-backend/providers/yuyutei/shop-page.ts'
import { yuyuteiMock } from '../../../../local-backend/providers/yuyutei/yuyutei.ts'
import { startTestBackend } from '../../../../local-backend/testing/start-test-backend.ts'

/** Starts a backend and a mock shop for one test file. Every test starts with no sets, prices or cards. */
export async function startShop() {
  const [backend, shop] = await Promise.all([startTestBackend(), startMock(yuyuteiMock)])
  Object.assign(process.env, shop.settings, {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
  })
  const sql = async <Row = Record<string, unknown>>(text: string) =>
    (await backend.database.asOwner((query) => query(text))).rows as Row[]
  const tables = await sql<{ tablename: string }>(
    `select tablename from pg_tables where tablename like '%yuyutei%'`,
  )
  const [admin] = await sql<{ id: string }>(
    `insert into auth.users (email, email_confirmed_at) values ('admin@holvane.test', now()) returning id`,
  )

  beforeEach(async () => {
    shop.reset()
    vi.spyOn(console, 'info').mockImplementation(() => {})
    await sql(`truncate dozad_cards, ${tables.map((table) => table.tablename).join()} cascade`)
    await sql('insert into op_yuyutei_settings default values')
    await sql('insert into gundam_yuyutei_settings default values')
  })
  afterEach(() => vi.restoreAllMocks())
  afterAll(() => Promise.all([backend.stop(), shop.stop()]))

  return {
    shop,
    sql,
    adminId: admin!.id,
    count: async (from: string) => Number((await sql(`select count(*) from ${from}`))[0]!.count),
    /** Makes the shop return these tiles with the next page. */
    answerWith: (tiles: ShopTile[]) => shop.addFault({ when: [], answer: { body: drawShopPage(tiles) } }),
    /** Runs `act` while the service role lacks a right, such as "select on dozad_cards". */
    async without<Result>(right: string, act: () => Promise<Result>) {
      vi.spyOn(console, 'error').mockImplementation(() => {})
      await sql(`revoke ${right} from service_role`)
      try {
        return await act()
      } finally {
        await sql(`grant ${right} to service_role`)
      }
    },
  }
}
