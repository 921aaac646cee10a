import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { DAY } from '@/lib/base/time-units'
import {
  type PokemonFx,
  type PokemonPriceHistoryRow,
  type PokemonPublicCard,
  type PokemonPublicPrice,
  projectCard,
  SAFE_CARD_COLS,
} from './pokemon-card'
import { readFx } from './pokemon-fx.server'
import { isPocketExpansion } from './pokemon-pocket'

export type PokemonCardDetail = {
  card: PokemonPublicCard | null
  /** Set and number of the card in our own catalogue, as listings write them. */
  own: { set_name: string | null; number: string | null; printed_total: number | null } | null
  raw_prices: PokemonPublicPrice[]
  graded_prices: PokemonPublicPrice[]
  history: PokemonPriceHistoryRow[]
  fx: PokemonFx
}

const PRICE_COLUMNS = `scrydex_card_id, holvane_card_id, variant, condition, type:price_type, company, grade,
  is_perfect, is_signed, is_error, low_price, market_price, currency` as const

/**
 * For `.match()`: leaves out signed and misprinted copies, which pages don't label as such. Perfect grades
 * are included, since pages do label them.
 */
const UNMARKED_COPY = { is_signed: false, is_error: false }

const NO_CARD: PokemonCardDetail = {
  card: null,
  own: null,
  raw_prices: [],
  graded_prices: [],
  history: [],
  fx: { rate: null, source: null, synced_at: null, jpyToPhp: null, jpyToPhpSource: 'fallback' },
}

export async function fetchPokemonCardDetail(
  scrydexId: string,
  historyDays: number,
): Promise<PokemonCardDetail> {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_cards')
    .select(`${SAFE_CARD_COLS}, own:pokemon_cards(set_name, number, printed_total)`)
    .eq('scrydex_id', scrydexId)
    .maybeSingle()
    .throwOnError()
  if (!data || isPocketExpansion(data)) return NO_CARD
  const { own, ...card } = data

  const prices = () =>
    supabaseAdmin
      .from('pokemon_scrydex_prices')
      .select(`${PRICE_COLUMNS}, last_synced_at`)
      .match({ scrydex_card_id: scrydexId, ...UNMARKED_COPY })
      .order('variant')
      .order('market_price', { ascending: false, nullsFirst: false })
      .order('id')
      .limit(200)
  // Reads raw and graded prices separately: a famous card has hundreds of graded ones, which would fill the
  // limit.
  const [ungraded, graded, history, fx] = await Promise.all([
    prices().not('price_type', 'ilike', 'graded').throwOnError(),
    prices().ilike('price_type', 'graded').throwOnError(),
    fetchHistory(scrydexId, historyDays),
    readFx(),
  ])
  return {
    card: projectCard(card),
    own,
    raw_prices: ungraded.data,
    graded_prices: graded.data,
    history,
    fx,
  }
}

/** Returns the newest rows, sorted oldest first. */
async function fetchHistory(scrydexId: string, days: number): Promise<PokemonPriceHistoryRow[]> {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_price_history')
    .select(`${PRICE_COLUMNS}, date`)
    .match({ scrydex_card_id: scrydexId, ...UNMARKED_COPY })
    .gte('date', new Date(Date.now() - days * DAY).toISOString().slice(0, 10))
    .order('date', { ascending: false })
    .order('id', { ascending: false })
    .limit(1000)
    .throwOnError()
  return data.reverse().map((row) => ({ ...row, last_synced_at: null }))
}
