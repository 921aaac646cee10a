/*
 * Times the app's market reference lookup against a test backend, first with a small price table
 * and then with a large one. The backend's address and key go into the environment before the
 * lookup module is loaded through Vite. Each game then goes through the same steps: store a few
 * cards, warm up, time single lookups, store the remaining cards, time again, and count concurrent
 * lookups. The games share one database but fill their own price tables.
 */
import { runnerImport } from 'vite'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import type { ReferenceRequest } from '../../src/lib/catalogue/market-reference/reference-request.ts'
import { format, measureRate } from './measure.ts'

/**
 * Only the module's type is taken here, which loads nothing; the module itself comes from
 * `runnerImport`.
 */
type FindReference = typeof import('../../src/lib/catalogue/market-reference/find-reference.server')

/**
 * Must agree with the SQL below, where two variants times five conditions, or the indexes 1 to 10,
 * make ten prices. It only serves to report the table sizes: 200 cards are 2,000 prices.
 */
const PRICES_PER_CARD = 10
const FEW_CARDS = 200
const MANY_CARDS = 20_000
/**
 * Must be even, because `measureTime` uses half of it as an array index.
 */
const LOOKUPS = 100

/** For each game: the id of a made-up card, and SQL that stores the cards $1 to $2 with ten prices each. */
const GAMES: { game: ReferenceRequest['game']; cardId: (card: number) => string; fill: string[] }[] = [
  {
    game: 'pokemon',
    cardId: (card) => `bench-${card}`,
    fill: [
      `insert into pokemon_cards (card_id, name, set_id, source, language)
       select 'bench-' || card, 'Card', 'bench', 'bench', 'en' from generate_series($1::int, $2) card`,
      `insert into pokemon_scrydex_cards (scrydex_id, holvane_card_id)
       select 'bench-' || card, 'bench-' || card from generate_series($1::int, $2) card`,
      `insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price)
       select 'bench-' || card, variant, condition, 'raw', 5 from generate_series($1::int, $2) card,
         unnest('{normal,holofoil}'::text[]) variant, unnest('{NM,LP,MP,HP,DM}'::text[]) condition`,
    ],
  },
  ...(['lorcana', 'riftbound'] as const).map((game) => ({
    game,
    cardId: (card: number) => `bench-${card}`,
    fill: [
      `insert into ${game}_scrydex_cards (scrydex_id, name)
       select 'bench-' || card, 'Card' from generate_series($1::int, $2) card`,
      `insert into ${game}_scrydex_prices (scrydex_card_id, variant_name, condition, price_type, market_usd)
       select 'bench-' || card, variant, condition, 'raw', 5 from generate_series($1::int, $2) card,
         unnest('{normal,foil}'::text[]) variant, unnest('{NM,LP,MP,HP,DM}'::text[]) condition`,
    ],
  })),
  {
    game: 'one_piece',
    // Has to give the same code as the SQL of `fill`, where dividing integers also rounds down:
    // card 1 is OP10-001, card 1234 is OP11-234 and card 20,000 is OP30-000.
    cardId: (card) => `OP${10 + Math.floor(card / 1000)}-${String(card % 1000).padStart(3, '0')}`,
    fill: [
      `insert into dozad_cards (code, name, rarity)
       select 'OP' || 10 + card / 1000 || '-' || lpad((card % 1000)::text, 3, '0'), 'Card', 'SR' from generate_series($1::int, $2) card`,
      `insert into op_yuyutei_prices (card_id, rarity_section, yuyutei_variant_index, price_jpy, source_url)
       select 'OP' || 10 + card / 1000 || '-' || lpad((card % 1000)::text, 3, '0'), 'SR', index, 500, 'bench'
       from generate_series($1::int, $2) card, generate_series(1, 10) index`,
    ],
  },
  {
    game: 'gundam',
    cardId: (card) => `GD-${card}`,
    fill: [
      `insert into gundam_yuyutei_prices (card_code, rarity_section, yuyutei_variant_index, price_jpy, source_url)
       select 'GD-' || card, 'LR', index, 500, 'bench'
       from generate_series($1::int, $2) card, generate_series(1, 10) index`,
    ],
  },
]

/** Measures how fast market references are found, and how much a full table slows this down. */
export async function benchMarketReferences(): Promise<string[]> {
  const backend = await startTestBackend()
  process.env.SUPABASE_URL = backend.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
  const { module } = await runnerImport<FindReference>(
    './src/lib/catalogue/market-reference/find-reference.server.ts',
    { resolve: { tsconfigPaths: true } },
  )

  // Stores the cards `first` to `last`, both included. The statements run in the order of `fill`,
  // which puts cards before their prices.
  const store = (fill: string[], first: number, last: number) =>
    backend.database.asOwner(async (query) => {
      for (const sql of fill) await query(sql, [first, last])
      // Without fresh statistics, Postgres could still plan for the table size from before the
      // insert.
      await query('analyze')
    })
  /** Returns a function that looks up another card each time, spread over the whole table. */
  const lookUp = (game: ReferenceRequest['game'], cardId: (card: number) => string, cards: number) => {
    // Concurrent runs share this counter, but it increases before anything is awaited, so no two
    // get the same number. 7919 has no common factor with 200 or 20,000, so every card has its
    // turn before one repeats: among 20,000 the order starts with 1, 7920, 15839 and 3758.
    let lookup = 0
    return async () => {
      const reference = await module.findMarketReference({
        game,
        cardId: cardId(1 + ((lookup++ * 7919) % cards)),
      })
      // Stops the benchmark when a lookup finds no price, since the time of a miss would say
      // nothing about finding one.
      if (reference.source_amount === null) throw new Error(`No price for ${game} ${reference.card_id}`)
    }
  }

  try {
    const lines: string[] = []
    for (const { game, cardId, fill } of GAMES) {
      await store(fill, 1, FEW_CARDS)
      // This pass only warms up, and its time is dropped.
      await measureTime(lookUp(game, cardId, FEW_CARDS))
      const few = await measureTime(lookUp(game, cardId, FEW_CARDS))
      // Starts after the cards that are already stored, so none is inserted twice and the total
      // becomes `MANY_CARDS`.
      await store(fill, FEW_CARDS + 1, MANY_CARDS)
      const many = await measureTime(lookUp(game, cardId, MANY_CARDS))
      const rate = await measureRate(lookUp(game, cardId, MANY_CARDS), 8, 1)
      const [from, to] = [FEW_CARDS, MANY_CARDS].map((cards) => format(cards * PRICES_PER_CARD))
      lines.push(
        `Market references of ${game}: ${format(rate)} a second; one takes ${few.toFixed(1)} ms among ${from} prices, ${many.toFixed(1)} ms among ${to}`,
      )
    }
    return lines
  } finally {
    await backend.stop()
  }
}

/** Returns the median time of a lookup in milliseconds. */
async function measureTime(run: () => Promise<void>): Promise<number> {
  const times: number[] = []
  for (let lookup = 0; lookup < LOOKUPS; lookup++) {
    const start = performance.now()
    await run()
    times.push(performance.now() - start)
  }
  // Takes the 51st of 100 sorted times, so a few slow outliers don't move the result.
  return times.sort((a, b) => a - b)[LOOKUPS / 2]!
}
