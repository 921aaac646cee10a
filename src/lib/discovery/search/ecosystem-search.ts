/*
 * Runs one text against One Piece cards, Pokémon cards, shared decks and listings at the same
 * time, and gives the rows a rank for that text. Cards and decks go through `searchByName`, which
 * may try again with a shorter text, while listings have their own second attempt. The reads throw
 * on failure, and `searchEcosystem` alone decides whether a failure leaves a group empty or is
 * passed on.
 */
import { queryOptions } from '@tanstack/react-query'
import { type Game, LANGUAGES } from '@/data/marketplace'
import { containsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { cardWords } from '@/lib/catalogue/cards/card-search'
import { buildOrClauses, expandSearch } from '@/lib/discovery/browse/expand-search'
import { containsWords } from '@/lib/listings/contains-words'
import { LIVE_STATUSES } from '@/lib/listings/listing-card-data'
import { gamesAndLanguagesNamed } from '@/lib/listings/named-in-search'
import { byRank, isSearchable, normCode, rankDecks, rankText } from './search-rules'

export type EcosystemSearchResult = Awaited<ReturnType<typeof searchEcosystem>>

/**
 * Decks are ranked and grouped after reading, so more are read than shown. The deck count of an
 * archetype covers these rows only.
 */
const DECKS_READ = 120

export const ecosystemSearchQuery = (text: string, perGroup: number) =>
  queryOptions({
    queryKey: ['ecosystem-search', text, perGroup],
    queryFn: () => searchEcosystem(text, { perGroup }),
    enabled: isSearchable(text),
  })

/**
 * Searches cards, decks and listings. A group that can't be read stays empty. Throws only if all groups fail.
 */
export async function searchEcosystem(text: string, { perGroup = 8 } = {}) {
  const query = text.trim()
  if (!isSearchable(query)) {
    return { query, cards: [], archetypes: [], decks: [], listings: [], fellBackToListings: false }
  }

  // `allSettled` keeps one failed read from discarding the others. The order of the calls must
  // match the destructuring below.
  const groups = await Promise.allSettled([
    searchByName(query, 'one_piece', (name) => searchOnePieceCards(name, perGroup)),
    // The ids of Japanese cards start with "jp-".
    searchByName(query.replace(/\b(japanese|japan|jap|jpn)\b/i, 'jp'), 'pokemon', (name) =>
      searchPokemonCards(name, perGroup),
    ),
    searchByName(query, 'one_piece', readDecks),
    searchListings(query, perGroup),
  ])
  const [onePiece, pokemon, deckRows, listings] = groups
  // The first test follows from the second, but it tells TypeScript that `listings` has a
  // `reason`.
  if (listings.status === 'rejected' && groups.every(({ status }) => status === 'rejected'))
    throw listings.reason

  // Each game has its own limit, so a `perGroup` of 8 can give 16 cards. On equal rank, One Piece
  // cards stay first.
  const cards = [...rowsOf(onePiece), ...rowsOf(pokemon)].sort(byRank)
  const { archetypes, decks } = rankDecks(rowsOf(deckRows), query, perGroup)
  // Also true if the listings are empty too, or if the reads of cards and decks failed.
  const fellBackToListings = cards.length + decks.length === 0
  return { query, cards, archetypes, decks, listings: rowsOf(listings), fellBackToListings }
}

/**
 * Archetypes aren't counted, because they are built from the same rows as the decks.
 */
export const isEmptyResult = (result: EcosystemSearchResult) =>
  result.cards.length + result.decks.length + result.listings.length === 0

const rowsOf = <Row>(read: PromiseSettledResult<Row[]>) => (read.status === 'fulfilled' ? read.value : [])

/**
 * Searches again if nothing is found, without the words that name this game or a language, and without an
 * archetype's colours. So "Japanese Pikachu" finds Pikachu, and "BY Luffy" finds Luffy, though no card or deck
 * is saved with these words.
 */
async function searchByName<Row>(query: string, game: Game, search: (name: string) => Promise<Row[]>) {
  // The full text goes first, so a name that really contains such a word is found before the word
  // is dropped.
  const rows = await search(query)
  // Only this game is listed, so a word that names another game stays in the text.
  const unsaved: string[] = [game, ...LANGUAGES.map(({ value }) => value)]
  const isSaved = (word: string) =>
    !gamesAndLanguagesNamed(query, cardWords(word)).some((value) => unsaved.includes(value))
  const words = query.split(/\s+/).filter(isSaved)
  // Drops one to three colour letters and a space from the start: "BY Luffy" becomes "Luffy". The
  // second search runs only if the first found nothing, the text has changed and at least two
  // characters are left. Its rows are ranked against the shorter text.
  const name = words.join(' ').replace(/^[rgupby]{1,3} /i, '')
  return rows.length > 0 || name === query || !isSearchable(name) ? rows : search(name)
}

const inAnyOf = (columns: string[], query: string) =>
  columns.map((column) => containsText(column, query)).join(',')

/**
 * Ranks a card by its name. Normalises both texts as the search does, so that "Poke Ball" matches "Poké
 * Ball".
 */
const rankCard = (name: string, query: string) => rankText(cardWords(name), cardWords(query))

async function searchOnePieceCards(query: string, limit: number) {
  // This is `null` for text that isn't a code, and then no card gets the bonus of 100. For "op09
  // 093" it is OP09-093, so that card gets 100, plus 10 for its code as typed, plus the rank of
  // its name.
  const code = normCode(query)
  const { data } = await supabase
    .rpc('search_one_piece_cards', { _text: query })
    .select('code, name, set_code, color, type, image_url, holvane_image_url')
    .limit(limit)
    .throwOnError()
  return data.map(({ holvane_image_url, ...card }) => ({
    ...card,
    kind: 'card' as const,
    image_url: holvane_image_url ?? card.image_url,
    rank:
      (card.code.toUpperCase() === code ? 100 : 0) + rankCard(card.name, query) + rankText(card.code, query),
  }))
}

async function searchPokemonCards(query: string, limit: number) {
  const { data } = await supabase
    .rpc('search_pokemon_cards', { _text: query })
    .select(
      'card_id, name, set_id, set_name, types, supertype, holvane_image_url, image_small_url, image_large_url',
    )
    .limit(limit)
    .throwOnError()
  // Gives the rows the same fields as One Piece cards, so that both can be sorted as one list. An
  // empty or missing list of types becomes `null`. An id equal to the query needs no bonus, as
  // `rankText` already gives it 100.
  return data.map((card) => ({
    kind: 'card' as const,
    code: card.card_id,
    name: card.name,
    set_code: card.set_name ?? card.set_id,
    color: (Array.isArray(card.types) && card.types.join('/')) || null,
    type: card.supertype,
    image_url: card.holvane_image_url ?? card.image_small_url ?? card.image_large_url,
    rank: rankCard(card.name, query) + rankText(card.card_id, query),
  }))
}

async function readDecks(query: string) {
  // The order decides which decks fall within the limit, and `rankDecks` relies on it for ties.
  const { data } = await supabase
    .from('saved_decks')
    .select('id, deck_name, leader_code, leader_name, format, updated_at')
    .in('visibility', ['public', 'featured'])
    .or(inAnyOf(['deck_name', 'leader_name', 'leader_code'], query))
    .order('updated_at', { ascending: false })
    .limit(DECKS_READ)
    .throwOnError()
  return data
}

/**
 * Searches for the typed words. If no listing has them, it searches like the browse page, which ignores words
 * such as "LF" and knows nicknames.
 */
async function searchListings(query: string, limit: number) {
  const listings = await findListings(containsWords(query), query, limit)
  return listings.length > 0 ? listings : findListings(buildOrClauses(expandSearch(query)), query, limit)
}

async function findListings(conditions: string[], query: string, limit: number) {
  // Without this, a search with no conditions would return the latest live listings, whatever was
  // typed.
  if (conditions.length === 0) return []
  const found = supabase
    .from('browse_listings')
    .select('id, title, price, thumbnail_url, image_url, set_code, card_number, game')
    .in('status', LIVE_STATUSES)
  // Each call adds a filter to the same query, and the filters are joined by "and". So a listing
  // must meet every condition, but only one alternative within each.
  for (const condition of conditions) found.or(condition)
  // The limit keeps the newest matches, not the best. `rank` is added to the rows, but they stay
  // in this order.
  const { data } = await found.order('listed_at', { ascending: false }).limit(limit).throwOnError()
  return data.map(({ image_url, ...listing }) => ({
    ...listing,
    kind: 'listing' as const,
    id: listing.id ?? '',
    thumbnail_url: listing.thumbnail_url ?? image_url,
    rank: rankCard(listing.title ?? '', query),
  }))
}
