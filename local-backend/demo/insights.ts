import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'
import type { Database } from '../database/database.ts'

const source = fileURLToPath(new URL('../../src', import.meta.url))

/** Imports one of the app's modules through Vite, since Node can't resolve `@/` imports. */
async function importRules(name: string) {
  const config = { resolve: { alias: { '@': source } } }
  // biome-ignore lint/suspicious/noExplicitAny: the app's types are out of this project's reach
  return (await runnerImport<any>(`${source}/lib/collector/insights/${name}.ts`, config)).module
}

/**
 * Adds both snapshots of the grading insights, ranked by the app's own rules. Their data is read by SQL,
 * because the backend isn't listening yet.
 */
export async function addDemoInsights(database: Database) {
  const [{ toSettings, UPSIDE_CATEGORIES }, prices, { rankUpside }, { withCardDetails, CARD_COLUMNS }] =
    await Promise.all(['upside-settings', 'best-prices', 'rank-upside', 'upside-result'].map(importRules))
  async function read<Row>(select: string) {
    const { rows } = await database.query<{ found: Row }>(
      `select to_jsonb(found) as found from (${select}) as found`,
    )
    return rows.map(({ found }) => found)
  }

  const now = Date.now()
  const settings = toSettings((await read('select * from insight_grading_upside_settings'))[0], now)
  const [dollar] = await read<{ rate: number }>(
    `select rate from holvane_fx_rates where base_currency = 'USD'`,
  )
  const cards = await read(`select ${CARD_COLUMNS} from pokemon_scrydex_cards`)
  const inDollars = `select * from pokemon_scrydex_prices where currency = 'USD' and market_price > 0`
  const maps = prices.emptyPriceMaps()
  prices.keepBestRaw(maps, await read(`${inDollars} and price_type = 'raw'`))
  prices.keepBestPsa10(maps, await read(`${inDollars} and company = 'PSA' and grade = '10'`))

  for (const category of UPSIDE_CATEGORIES) {
    const fx = dollar!.rate
    const { results, scanned, eligible, exclusion } = rankUpside(maps, { category, settings, fx, now })
    const { rows } = await database.query<{ id: string }>(
      'insert into insight_grading_upside_runs (category, fx_rate, settings_snapshot) values ($1, $2, $3) returning id',
      [category, fx, { ...settings, _category: category, thresholds: settings[category] }],
    )
    await database.query('select publish_grading_upside_run($1, $2::text::jsonb, $3, $4, $5)', [
      rows[0]!.id,
      JSON.stringify(withCardDetails(results, cards)),
      scanned,
      eligible,
      exclusion,
    ])
  }
}
