import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'

const CATALOGUES = {
  pokemon: 'pokemon_cards',
  lorcana: 'lorcana_scrydex_cards',
  riftbound: 'riftbound_scrydex_cards',
} as const

/**
 * The tables whose rows get card ids. Sales come first, since they are compared with the listings before
 * those change.
 */
const NAMED = ['verified_sales', 'listings', 'auctions', 'card_watches'] as const

type Game = keyof typeof CATALOGUES

/**
 * Runs an import. If it added cards, matching listings, auctions, sales and watches then get the new cards'
 * ids. This happens even if the import failed, since the next run wouldn't see those cards as new.
 */
export async function runCardImport<Result>(game: Game, runImport: () => Promise<Result>): Promise<Result> {
  const before = await countCards(game)
  try {
    return await runImport()
  } finally {
    if ((await countCards(game)) > before) {
      await reidentifyCards(game).catch((error: Error) =>
        console.error(`[providers] earlier ${game} listings got no card ids: ${error.message}`),
      )
    }
  }
}

async function reidentifyCards(game: Game) {
  for (const _table of NAMED) {
    let _after: string | undefined
    do {
      const next = supabaseAdmin.rpc('reidentify_cards', { _game: game, _table, _after })
      _after = (await next.throwOnError()).data
    } while (_after)
  }
}

/** Returns `NaN` if the count fails, since that must not stop the import. */
async function countCards(game: Game) {
  const { count, error } = await supabaseAdmin
    .from(CATALOGUES[game])
    .select('*', { count: 'exact', head: true })
  if (error) console.error(`[providers] the ${game} cards could not be counted: ${error.message}`)
  return count ?? Number.NaN
}
