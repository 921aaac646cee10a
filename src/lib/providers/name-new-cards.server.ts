import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'

const CATALOGUES = {
  pokemon: 'pokemon_cards',
  lorcana: 'lorcana_scrydex_cards',
  riftbound: 'riftbound_scrydex_cards',
} as const

/** Sales first: they compare themselves with their listings as those are. */
const NAMED = ['verified_sales', 'listings', 'auctions', 'card_watches'] as const

type Game = keyof typeof CATALOGUES

/**
 * Runs an import. If it adds cards, earlier listings, auctions, sales and watches get their ids. So they do when it fails
 * halfway, since the next run finds those cards stored.
 */
export async function nameNewCards<Result>(game: Game, runImport: () => Promise<Result>): Promise<Result> {
  const before = await countCards(game)
  try {
    return await runImport()
  } finally {
    if ((await countCards(game)) > before) {
      await nameCardsAgain(game).catch((error: Error) =>
        console.error(`[providers] earlier ${game} listings got no card ids: ${error.message}`),
      )
    }
  }
}

async function nameCardsAgain(game: Game) {
  for (const _table of NAMED) {
    let _after: string | undefined
    do {
      const next = supabaseAdmin.rpc('name_cards_again', { _game: game, _table, _after })
      _after = (await next.throwOnError()).data
    } while (_after)
  }
}

/** Not a number when it can't be told: the import matters more. */
async function countCards(game: Game) {
  const { count, error } = await supabaseAdmin
    .from(CATALOGUES[game])
    .select('*', { count: 'exact', head: true })
  if (error) console.error(`[providers] the ${game} cards could not be counted: ${error.message}`)
  return count ?? Number.NaN
}
