import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { load } from './load.ts'
import { format, formatTime, measureMedian } from './measure.ts'

const IMPORTS = 'providers/catalogue-imports'
const CARDS = 20_000

type SetCoverage = typeof import('@/lib/providers/catalogue-imports/one-piece/set-coverage.server')
type PokemonAudits = typeof import('@/lib/providers/catalogue-imports/pokemon/pokemon-audits.server')
type PokemonLists = typeof import('@/lib/providers/catalogue-imports/pokemon/pokemon-lists.server')

/** What the admins' card tabs read when they open, with catalogues as large as the real Pokémon one. */
export async function benchCatalogues(): Promise<string[]> {
  const backend = await startTestBackend()
  Object.assign(process.env, { SUPABASE_URL: backend.url, SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey })
  try {
    await backend.database.exec(`
      insert into dozad_cards (code, name)
      select 'OP' || n / 200 || '-' || n % 200, 'Card ' || n from generate_series(1, ${CARDS}) n;
      insert into pokemon_cards (card_id, name, set_id, source, language, normalized_search_text)
      select 'c-' || n, 'Card ' || n, 's' || n / 200, 'tcgdex', 'en', 'card ' || n from generate_series(1, ${CARDS}) n;
      analyze`)
    const { readSetCoverage } = await load<SetCoverage>(`${IMPORTS}/one-piece/set-coverage.server`)
    const { auditCatalogue } = await load<PokemonAudits>(`${IMPORTS}/pokemon/pokemon-audits.server`)
    const { findCards } = await load<PokemonLists>(`${IMPORTS}/pokemon/pokemon-lists.server`)

    const sets = await measureMedian(() => readSetCoverage({ supabase: backend.serviceClient }), 5)
    const audit = await measureMedian(() => auditCatalogue('en'), 5)
    const search = await measureMedian(() => findCards({ q: 'card 1234', language: 'en', limit: 60 }), 10)
    return [
      `With ${format(CARDS)} cards: the One Piece set audit ${formatTime(sets)}, the Pokémon audit ${formatTime(audit)}, an admin's search ${formatTime(search)}`,
    ]
  } finally {
    await backend.stop()
  }
}
