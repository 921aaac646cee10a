import { containsText, quoteForFilter } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { findCard } from '@/lib/catalogue/cards/find-card'
import { slugify } from '@/lib/catalogue/cards/slug'
import {
  gameToInternal,
  isCodeOfTwoGames,
  isPrintedSet,
  padSetCode,
  type SlugCard,
} from '@/lib/catalogue/cards/slug-card'

/** Conditions for `.or()`, one call each. A row must meet them all; an empty list matches nothing. */
export type Conditions = string[]

export type CardMatch = {
  /** Matches the card's listings, auctions and sales. */
  rows: Conditions
  /** Prefilter on `search_text`. It matches more than `rows`, but listings have an index for it. */
  narrowing?: Conditions
  /** Matches LF posts by their titles, since they have no card id. */
  titles: Conditions
}

const anyOf = (conditions: string[]) => conditions.join(',')
const allOf = (conditions: Conditions) => `and(${conditions.map((one) => `or(${one})`).join(',')})`
const equals = (column: string, value: string) => `${column}.eq.${quoteForFilter(value)}`
const inTitle = (text: string) => containsText('title', text)
const inSearchText = (text: string) => containsText('search_text', text, { inLowerCase: true })

const cardFilter = (cardId: string, game?: string | null): Conditions => [
  equals('card_id', cardId),
  ...(game ? [equals('game', game)] : []),
]

const longestWords = ({ nameTokens }: SlugCard) =>
  nameTokens.toSorted((a, b) => b.length - a.length).slice(0, 3)

/** Matches the text only at the start of a title or after a gap, so that "4/102" doesn't match "24/102". */
function markInTitle(mark: string): string {
  const afterGap = [' ', '#', '(', '['].map((gap) => inTitle(gap + mark))
  return anyOf([containsText('title', mark, { atStart: true }), ...afterGap])
}

function matchPosts(card: SlugCard): Conditions {
  // Uses only the last two words, since the slug may start with the set's name, which few posts mention.
  if (card.pokemonId) return card.nameTokens.slice(-2).map(inTitle)
  const byName = longestWords(card).map(inTitle)
  if (!card.code) return byName
  // A post that names the code is about the card, however it spells the name.
  return [anyOf([markInTitle(card.code), ...(byName.length > 0 ? [allOf(byName)] : [])])]
}

/** Matches by number and words, for a URL that doesn't identify a single card. */
function matchTexts(card: SlugCard): CardMatch {
  const { cardNumber } = card
  const words = longestWords(card)
  const titles = matchPosts(card)
  // Matches the set only for One Piece and Gundam, whose card ids contain the printed set code. "PSA10"
  // merely looks like one.
  const sets = card.setCode && isPrintedSet(card.setCode) ? [padSetCode(card.setCode)] : []
  const ofSet = sets.map((set) =>
    anyOf([containsText('card_id', `${set}-`, { atStart: true }), containsText('set_name', set)]),
  )
  if (!cardNumber) {
    return {
      rows: [...words.map(inTitle), ...ofSet],
      narrowing: [...words, ...sets].map(inSearchText),
      titles,
    }
  }
  const numberFilter = anyOf([
    containsText('card_number', cardNumber, { atStart: true, atEnd: true }),
    containsText('card_number', `${cardNumber}/`, { atStart: true }),
    ...(cardNumber.includes('/') ? [markInTitle(cardNumber)] : []),
  ])
  // The word may be the set or the name: "prophecy-45" is a card in Prophecy, "pikachu-25" a Pikachu.
  const setFilter = (word: string) => containsText('set_name', word, { atStart: true, atEnd: true })
  const nameFilters = cardNumber.includes('/')
    ? []
    : words.flatMap((word) => [inTitle(word), setFilter(word)])
  // Checks the set in a card key, since other sets may have the same number. Auctions have no set, so a
  // missing one matches, too.
  if (card.key) nameFilters.push(setFilter(card.key.setName), 'set_name.is.null')
  return {
    rows: [numberFilter, ...(nameFilters.length > 0 ? [anyOf(nameFilters)] : []), ...ofSet],
    narrowing: [inSearchText(cardNumber)],
    titles,
  }
}

/** Returns the conditions that match the card of /card/$game/$slug. */
export async function matchGameSlug(segment: string, card: SlugCard): Promise<CardMatch> {
  const game = gameToInternal(segment)
  const listed = card.code ? [] : await findListedCards(card, game)
  // The URL omits letters after a number, so cards 188 and 188a with the same name share it.
  const cardIds = [...new Set(listed.map(({ card_id }) => card_id))]
  if (cardIds.length === 0) {
    const cardId = card.code ?? (await findSlugCard(card, game))
    if (!cardId) return matchTexts(card)
    cardIds.push(cardId)
  }
  const titles = matchPosts(card)
  return {
    rows: [anyOf(cardIds.map((id) => equals('card_id', id))), equals('game', game)],
    titles: isCodeOfTwoGames(card) ? [...titles, equals('game', game)] : titles,
  }
}

/** Returns the conditions that match the card of /card/$slug. */
export async function matchMarketSlug(card: SlugCard): Promise<CardMatch> {
  const titles = matchPosts(card)
  if (card.code) return { rows: cardFilter(card.code), titles }
  const listed = await findListedCards(card)
  // The title may consist only of a name that other cards share.
  const isName = !card.cardNumber && listed.some(({ title }) => slugify(title) === card.slug)
  if (listed.length > 0 && !isName) {
    // Cards of the same set may share a name, and therefore the URL.
    const cards = listed.map(({ card_id, game }) => allOf(cardFilter(card_id, game)))
    return { rows: [anyOf([...new Set(cards)])], titles }
  }
  const cardId = await findSlugCard(card)
  return cardId ? { rows: cardFilter(cardId), titles } : matchTexts(card)
}

/**
 * Returns the cards of the listings that link to this URL. A listing's `card_id` is more precise than the
 * slug.
 */
async function findListedCards({ slug, listed }: SlugCard, game?: string) {
  const read = supabase.rpc('find_listed_card', { _slug: listed?.slug ?? slug })
  if (game) read.eq('game', game)
  return (await read.limit(20).throwOnError()).data
}

async function findSlugCard({ slug, key, listed, setCode, cardNumber, pokemonId }: SlugCard, game?: string) {
  const { setName, cardNumber: number } = key ?? listed ?? { setName: setCode, cardNumber }
  if (!number && !pokemonId) return null
  return findCard({
    game,
    language: pokemonId?.startsWith('jp-') ? 'japanese' : undefined,
    set_name: setName,
    card_number: number,
    title: slug.replaceAll('-', ' '),
  })
}

export function limitToGame(match: CardMatch, game: string): CardMatch {
  const held = (conditions: Conditions) =>
    conditions.length > 0 ? [...conditions, equals('game', game)] : []
  return { ...match, rows: held(match.rows), titles: held(match.titles) }
}

/** Matches the card of /pokemon/card/$cardId. LF posts match if their titles contain all `words`. */
export function matchPokemonCard(cardId: string, words: string[]): CardMatch {
  return {
    rows: cardFilter(cardId, 'pokemon'),
    // A single letter would match almost every title.
    titles: words.join('').length > 1 ? words.map(inTitle) : [],
  }
}
