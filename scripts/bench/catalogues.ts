import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { load } from './load.ts'
import { storeManyListings } from './many-listings.ts'
import { format, formatTime, measureMedian } from './measure.ts'

const IMPORTS = 'providers/catalogue-imports'
const CARDS = 20_000

type SetCoverage = typeof import('@/lib/providers/catalogue-imports/one-piece/set-coverage.server')
type PokemonAudits = typeof import('@/lib/providers/catalogue-imports/pokemon/pokemon-audits.server')
type PokemonLists = typeof import('@/lib/providers/catalogue-imports/pokemon/pokemon-lists.server')
type NewCards = typeof import('@/lib/providers/reidentify-cards.server')
type Holdings = typeof import('@/lib/collector/portfolio/holdings.server')

/** Measures the first reads of the admins' card tabs, with catalogues as large as the real Pokémon one. */
export async function benchCatalogues(): Promise<string[]> {
  const backend = await startTestBackend()
  Object.assign(process.env, { SUPABASE_URL: backend.url, SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey })
  try {
    await backend.database.exec(`
      insert into dozad_cards (code, name)
      select 'OP' || n / 200 || '-' || n % 200, 'Card ' || n from generate_series(1, ${CARDS}) n;
      insert into pokemon_cards (card_id, name, set_id, number, source, language, normalized_search_text)
      select 'c-' || n, 'Card ' || n, 's' || n / 200, n % 200, 'tcgdex', 'en', 'card ' || n from generate_series(1, ${CARDS}) n;
      analyze`)
    const { readSetCoverage } = await load<SetCoverage>(`${IMPORTS}/one-piece/set-coverage.server`)
    const { auditCatalogue } = await load<PokemonAudits>(`${IMPORTS}/pokemon/pokemon-audits.server`)
    const { findCards } = await load<PokemonLists>(`${IMPORTS}/pokemon/pokemon-lists.server`)

    const sets = await measureMedian(() => readSetCoverage({ supabase: backend.serviceClient }), 5)
    const audit = await measureMedian(() => auditCatalogue('en'), 5)
    const search = await measureMedian(() => findCards({ q: 'card 1234', language: 'en', limit: 60 }), 10)
    return [
      `With ${format(CARDS)} cards: the One Piece set audit ${formatTime(sets)}, the Pokémon audit ${formatTime(audit)}, an admin's search ${formatTime(search)}`,
      await measureMarket(backend),
    ]
  } finally {
    await backend.stop()
  }
}

/** Returns SQL that adds the cards of the Pokémon listings. */
const storeSets = (prefix: string, which: string) => `
  insert into pokemon_cards (card_id, name, set_id, set_name, number, source, language)
  select distinct '${prefix}' || set || '-' || number, 'Card', '${prefix}' || set, 'Set number ' || set, number, 'tcgdex', 'en'
  from generate_series(1, 3000) n, lateral (select n % 120 as set, n % 250 as number) card where ${which}`

/**
 * Gives each One Piece listing one of about 20,000 cards, and a collector 20 cards with three years of daily
 * prices.
 */
const ONE_PIECE = `
  update listings set card_id = 'OP' || to_char(price % 100, 'FM00') || '-' || to_char(price % 199, 'FM000')
  where game = 'one_piece';
  insert into op_portfolio_holdings (user_id, card_code, rarity_section, quantity)
  select (select id from auth.users), 'OP01-' || to_char(n, 'FM000'), 'SR', 1 from generate_series(1, 20) n;
  insert into op_yuyutei_price_history (card_code, rarity_section, price_yen, captured_at)
  select card_code, rarity_section, 400 + day, now() - day * interval '1 day'
  from op_portfolio_holdings, generate_series(1, 1095) day;`

/**
 * Measures what a large marketplace could slow down: a collector's portfolio, and the import of a set whose
 * cards have listings already.
 */
async function measureMarket({ createUser, database, serviceClient }: TestBackend): Promise<string> {
  const { id } = await createUser()
  await storeManyListings(database)
  await database.exec(
    `begin; set local session_replication_role = replica; ${storeSets('set', 'set <> 60')}; ${ONE_PIECE} commit`,
  )
  await database.exec('vacuum analyze')
  const { readSummary } = await load<Holdings>('collector/portfolio/holdings.server')
  const { runCardImport } = await load<NewCards>('providers/reidentify-cards.server')

  const caller = { supabase: serviceClient, userId: id }
  const portfolio = await measureMedian(() => readSummary(caller, Date.now()), 10)
  const importSet = () => database.exec(storeSets('new', 'set = 60'))
  const naming = await measureMedian(() => runCardImport('pokemon', importSet), 1)
  const { rows } = await database.query<{ named: number }>(
    `select count(*) as named from listings where card_id like 'new%'`,
  )
  return `With ${format(100_000)} listings, too: a portfolio of 20 One Piece cards ${formatTime(portfolio)}, an import that names ${rows[0]!.named} listings ${formatTime(naming)}`
}
