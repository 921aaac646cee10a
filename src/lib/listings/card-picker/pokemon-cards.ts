import { holdsText, quoteForFilter } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { type CardNumberQuery, parseCardNumberQuery } from '@/lib/catalogue/pokemon/pokemon-card-number'
import { formatPokemonDisplayName } from '@/lib/catalogue/pokemon/pokemon-display'
import type { PickedCard } from './picked-card'

type Language = 'en' | 'jp'
/** The printed size of sets. */
type SetTotals = ReadonlyMap<string, number | null>

export async function findPokemonCards(
  text: string,
  signal: AbortSignal,
  language: Language,
): Promise<PickedCard[]> {
  const query = parseCardNumberQuery(text)
  const cards = query.isCollectorFormat
    ? await readByCollectorNumber(query, language, signal)
    : { found: await readCards(language, matchText(text, query), 16, signal), totals: new Map() }
  return withSetTotals(cards.found, cards.totals, signal)
}

async function readByCollectorNumber(
  { numberForms, setTotal }: CardNumberQuery,
  language: Language,
  signal: AbortSignal,
) {
  const totals = await readSetTotals(`printed_total.eq.${setTotal},total.eq.${setTotal}`, signal)
  const sets = [...totals.keys()].map(quoteForFilter).join(',')
  const condition = `and(number.in.(${numberForms}),or(printed_total.eq.${setTotal},set_id.in.(${sets})))`
  return { found: await readCards(language, condition, 20, signal), totals }
}

/** People type a name, a set, a card's id or just its number. */
function matchText(text: string, { numberForms }: CardNumberQuery): string {
  return [
    holdsText('name', text),
    holdsText('card_id', text),
    holdsText('set_name', text),
    holdsText('normalized_search_text', text, { inLowerCase: true }),
    ...numberForms.flatMap((form) => [
      `number.eq.${form}`,
      holdsText('card_id', `-${form}`, { atEnd: true }),
    ]),
  ].join(',')
}

async function readCards(language: Language, condition: string, limit: number, signal: AbortSignal) {
  const { data } = await supabase
    .from('pokemon_cards')
    .select(
      `card_id, name, language, set_id, set_name, number, printed_total, rarity, holvane_image_url,
      image_small_url, image_large_url, search_aliases, listed_as:pokemon_scrydex_cards(scrydex_id)`,
    )
    .eq('language', language)
    .or(condition)
    .order('name')
    .order('card_id')
    .limit(limit)
    .abortSignal(signal)
    .throwOnError()
  return data
}

async function readSetTotals(condition: string, signal: AbortSignal): Promise<SetTotals> {
  const { data } = await supabase
    .from('pokemon_sets')
    .select('set_id, printed_total, total')
    .or(condition)
    .abortSignal(signal)
    .throwOnError()
  return new Map(data.map((set) => [set.set_id, set.printed_total ?? set.total]))
}

type StoredCard = Awaited<ReturnType<typeof readCards>>[number]

async function withSetTotals(
  cards: StoredCard[],
  known: SetTotals,
  signal: AbortSignal,
): Promise<PickedCard[]> {
  const unknown = cards.filter((card) => card.printed_total === null && !known.has(card.set_id))
  const sets = [...new Set(unknown.map((card) => quoteForFilter(card.set_id)))]
  const more = sets.length > 0 ? await readSetTotals(`set_id.in.(${sets})`, signal) : new Map()
  return cards.map((card) =>
    toPickedCard(card, card.printed_total ?? known.get(card.set_id) ?? more.get(card.set_id) ?? null),
  )
}

function toPickedCard(card: StoredCard, total: number | null): PickedCard {
  const number = card.number && total ? `${card.number}/${total}` : card.number
  return {
    code: card.card_id,
    name: formatPokemonDisplayName(card),
    set_code: card.set_id,
    set_name: card.set_name,
    number,
    printed_number: number,
    rarity: card.rarity,
    image_url: card.holvane_image_url ?? card.image_small_url ?? card.image_large_url,
    scrydex_id: card.listed_as[0]?.scrydex_id,
    language: card.language === 'jp' ? 'japanese' : 'english',
  }
}
