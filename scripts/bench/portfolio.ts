import { runnerImport } from 'vite'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, formatTime, measureMedian } from './measure.ts'

const SIZES = [5, 50, 500]
const POINTS_PER_CARD = 40

const PRICES = `
  insert into op_yuyutei_prices (card_id, rarity_section, price_jpy, source_url)
  select 'OP01-' || n, 'SR', 500, 'shop' from generate_series(1, 2000) n;
  insert into op_yuyutei_price_history (card_code, rarity_section, price_yen, captured_at)
  select card_id, 'SR', 400 + day, now() - day * interval '1 day'
  from op_yuyutei_prices, generate_series(1, ${POINTS_PER_CARD}) day;
  analyze;`

/** Measures whether a large collection takes no more requests than a small one. */
export async function benchPortfolio(): Promise<string[]> {
  const backend = await startTestBackend()
  const realFetch = globalThis.fetch
  let requests = 0
  globalThis.fetch = (...request) => {
    requests++
    return realFetch(...request)
  }

  async function describe(read: () => Promise<unknown>) {
    requests = 0
    await read()
    const count = requests
    return `${count} ${count === 1 ? 'request' : 'requests'}, ${formatTime(await measureMedian(read, 10))}`
  }

  try {
    Object.assign(process.env, {
      SUPABASE_URL: backend.url,
      SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
    })
    const { module } = await runnerImport<typeof import('./portfolio-reads')>(
      './scripts/bench/portfolio-reads.ts',
      {
        resolve: { tsconfigPaths: true },
      },
    )
    await backend.database.exec(PRICES)

    const lines: string[] = []
    for (const size of SIZES) {
      const { id } = await backend.createUser()
      await backend.database.query(
        `insert into op_portfolio_holdings (user_id, card_code, rarity_section, quantity)
         select $1, 'OP01-' || n, 'SR', 1 from generate_series(1, $2::integer) n`,
        [id, size],
      )
      const { summary, visit } = await module.prepareReads(id)
      const collection = `${size} holdings with ${format(size * POINTS_PER_CARD)} prices`
      lines.push(
        `${collection}: the summary ${await describe(summary)}; a visit to the share ${await describe(visit)}`,
      )
    }
    return lines
  } finally {
    globalThis.fetch = realFetch
    await backend.stop()
  }
}
