import type { Tables } from '@/lib/backend/database-types'
import { readAll, readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { readUrl } from '@/lib/catalogue/cards/provider-images'
import { normalizeLangForQuery } from './pokemon-language'
import { isPocketExpansion } from './pokemon-pocket'

/** Sets for which the provider sends the game's logo instead of one of their own. */
const GENERIC_LOGO_EXPANSIONS = ['base1', 'miscp']

const SET_COLUMNS = `expansion_id, name, name_en, series, language_code, release_date, expected_card_count,
  synced_card_count, cards_with_prices, last_card_sync_at, logo, symbol` as const

type SetFilter = { language?: string; series?: string; includeEmpty: boolean; ids?: string[] }
type SetSearch = Omit<SetFilter, 'ids'> & { search?: string; limit: number; offset: number }

export async function fetchPokemonSets({ search, limit, offset, ...filter }: SetSearch) {
  if (!search) {
    const { rows, total } = await readCounted(() => selectSets(SET_COLUMNS, filter), { limit, offset })
    return { total, sets: rows.map(toSetSummary) }
  }
  const names = await readAll(() => selectSets('expansion_id, name, name_en', filter))
  // Applies the rules of all card searches: "pokemon go" is Pokémon GO, and "base set" is Base.
  const found = names.filter((set) =>
    containsCardWords([set.name?.replace(/^Base$/, 'Base Set'), set.name_en], search),
  )
  // Only the ids of one page, since the length of a URL is limited.
  const ids = found.slice(offset, offset + limit).map((set) => set.expansion_id!)
  const rows = await readAll(() => selectSets(SET_COLUMNS, { ...filter, ids }))
  return { total: found.length, sets: rows.map(toSetSummary) }
}

function selectSets<Columns extends string>(
  columns: Columns,
  { language, series, includeEmpty, ids }: SetFilter,
) {
  const languageCode = normalizeLangForQuery(language)
  const read = supabaseAdmin.from('pokemon_public_sets').select(columns, { count: 'exact' })
  if (languageCode) read.eq('language_code', languageCode)
  if (series) read.eq('series', series)
  if (!includeEmpty) read.eq('has_cards', true)
  if (ids) read.in('expansion_id', ids)
  return read
    .eq('mentions_pocket', false)
    .order('release_date', { ascending: false, nullsFirst: false })
    .order('expansion_id')
}

export async function fetchPokemonSet(expansionId: string) {
  const { data } = await supabaseAdmin
    .from('pokemon_public_sets')
    .select(SET_COLUMNS)
    .eq('expansion_id', expansionId)
    .maybeSingle()
    .throwOnError()
  if (!data || isPocketExpansion(data)) return null
  const { total, last_synced_at: _, ...set } = toSetSummary(data)
  return { ...set, card_count: total }
}

function toSetSummary(set: Omit<Tables<'pokemon_public_sets'>, 'has_cards' | 'mentions_pocket'>) {
  return {
    expansion_id: set.expansion_id!,
    name: set.name,
    name_en: set.name_en,
    series: set.series,
    total: set.expected_card_count,
    synced_card_count: set.synced_card_count ?? 0,
    cards_with_prices: set.cards_with_prices ?? 0,
    language: set.language_code,
    release_date: set.release_date,
    last_synced_at: set.last_card_sync_at,
    logo_url: GENERIC_LOGO_EXPANSIONS.includes(set.expansion_id!) ? null : readUrl(set.logo),
    symbol_url: readUrl(set.symbol),
  }
}

export type PokemonSetSummary = ReturnType<typeof toSetSummary>
export type PokemonSetDetail = NonNullable<Awaited<ReturnType<typeof fetchPokemonSet>>>
