import { setTimeout as sleep } from 'node:timers/promises'
import { runnerImport } from 'vite'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, measureMedian } from './measure.ts'

type Reads = typeof import('./card-database-reads')

const FEW_CARDS = 5000
const MANY_CARDS = 40_000
const OTHER_ROWS = 10_000

/** Stores the cards $1 to $2, in sets of 200 and with ten prices each. */
const POKEMON = [
  `insert into pokemon_scrydex_expansions (expansion_id, name, language_code, release_date)
   select distinct 'set' || card / 200, 'Set ' || card / 200, 'EN', date '2000-01-01' + card / 200
   from generate_series($1::int, $2) card`,
  `insert into pokemon_scrydex_cards (scrydex_id, name, number, expansion_id, expansion_sort_order, raw_payload)
   select 'card' || card, case when card = 77 then 'Zygarde' else 'Pikachu ' || md5(card::text) end, card % 200,
     'set' || card / 200, card % 200, jsonb_build_object('text', repeat(md5(card::text), 30))
   from generate_series($1::int, $2) card`,
  `insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price)
   select 'card' || card, variant, condition, 'raw', 5 from generate_series($1::int, $2) card,
     unnest('{normal,holofoil}'::text[]) variant, unnest('{NM,LP,MP,HP,DM}'::text[]) condition`,
]

const OTHERS = [
  ...['lorcana', 'op_en', 'riftbound'].flatMap((game) => [
    `insert into ${game}_scrydex_expansions (expansion_id, name)
     select distinct 'S' || card / 200, 'Set' from generate_series($1::int, $2) card`,
    `insert into ${game}_scrydex_cards (scrydex_id, name, expansion_id, variants)
     select 'card' || card, 'Card', 'S' || card / 200, '[{"name": "normal"}]' from generate_series($1::int, $2) card`,
  ]),
  `insert into op_yuyutei_prices (card_id, set_code, rarity_section, price_jpy, source_url)
   select 'OP-' || card, 'OP' || card / 200, 'SR', 500, 'bench' from generate_series($1::int, $2) card`,
  `insert into gundam_yuyutei_prices (card_code, set_code, rarity_section, price_jpy, source_url)
   select 'GD-' || card, 'GD' || card / 200, 'LR', 500, 'bench' from generate_series($1::int, $2) card`,
]

/** Measures whether the Pokémon card database stays fast as it grows, and how fast other set lists load. */
export async function benchCardDatabases(): Promise<string[]> {
  const backend = await startTestBackend()
  process.env.SUPABASE_URL = backend.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
  const { module } = await runnerImport<Reads>('./scripts/bench/card-database-reads.ts', {
    resolve: { tsconfigPaths: true },
  })

  const store = (fill: string[], first: number, last: number) =>
    backend.database.asOwner(async (query) => {
      for (const sql of fill) await query(sql, [first, last])
      await query('analyze')
      // Waits until connections that went stale during the inserts have closed.
      await sleep(100)
    })

  try {
    await store(POKEMON, 0, FEW_CARDS - 1)
    await measureEach(module.POKEMON_READS)
    const few = await measureEach(module.POKEMON_READS)
    await store(POKEMON, FEW_CARDS, MANY_CARDS - 1)
    const many = await measureEach(module.POKEMON_READS)
    await store(OTHERS, 0, OTHER_ROWS - 1)
    return [
      `Among ${format(FEW_CARDS)} Pokémon cards: ${few}`,
      `Among ${format(MANY_CARDS)} Pokémon cards: ${many}`,
      `The other set lists, over ${format(OTHER_ROWS)} rows each: ${await measureEach(module.SET_LISTS)}`,
    ]
  } finally {
    await backend.stop()
  }
}

async function measureEach(reads: Record<string, () => Promise<unknown>>): Promise<string> {
  const times: string[] = []
  for (const [name, read] of Object.entries(reads))
    times.push(`${name} ${(await measureMedian(read)).toFixed(1)} ms`)
  return times.join(', ')
}
