import { runnerImport } from 'vite'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format } from './measure.ts'

type Snapshots = typeof import('../../src/lib/collector/insights/snapshots.server')

const PRICES_PER_CARD = 10
const CARD_COUNTS = [5000, 10_000, 20_000]

/** Eight raw prices and two graded ones for each of the cards $1 to $2. */
const FILL = `
  insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, company, grade, market_price, last_synced_at)
  select 'bench-' || card, variant, condition, price_type, company, grade, price + card % 100, now()
  from generate_series($1::int, $2) card, unnest('{normal,holofoil}'::text[]) variant,
    (values ('NM', 'raw', '', '', 20), ('LP', 'raw', '', '', 15), ('MP', 'raw', '', '', 10), ('HP', 'raw', '', '', 5),
      ('', 'graded', 'PSA', '10', 1000)) as prices (condition, price_type, company, grade, price)`

/** Measures whether the time to generate both snapshots grows no faster than the number of prices. */
export async function benchInsights(): Promise<string[]> {
  const backend = await startTestBackend()
  process.env.SUPABASE_URL = backend.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
  const { module } = await runnerImport<Snapshots>('./src/lib/collector/insights/snapshots.server.ts', {
    resolve: { tsconfigPaths: true },
  })

  try {
    await backend.database.exec(`
      insert into holvane_fx_rates (base_currency, quote_currency, rate) values ('USD', 'PHP', 56);
      update insight_grading_upside_settings set scope = 'all_time' where id`)
    const times: string[] = []
    let stored = 0
    for (const cards of CARD_COUNTS) {
      await backend.database.asOwner(async (query) => {
        await query(FILL, [stored + 1, cards])
        await query('analyze')
      })
      stored = cards
      const start = performance.now()
      const { premium } = await module.generateSnapshots('both', Date.now())
      if (premium?.scanned !== cards) throw new Error(`Scanned ${premium?.scanned} of ${cards} cards`)
      times.push(`${format(performance.now() - start)} ms over ${format(cards * PRICES_PER_CARD)} prices`)
    }
    return [`Generating both grading snapshots: ${times.join(', ')}`]
  } finally {
    await backend.stop()
  }
}
