/*
 * Converts records from the English repository and the Japanese sources into rows for the tables
 * of sets and cards. The functions read no database and send no requests: ids, names and times
 * come in as arguments. English cards can borrow facts from a known set, while a Japanese card
 * needs the finished row of its set, from which it takes the set's columns, source and update
 * time. Missing values become null, an empty list or an empty record, so a sparse record still
 * yields a complete row.
 */
import type { Json, TablesInsert } from '@/lib/backend/database-types'
import { deriveEnglishAlias } from '@/lib/catalogue/pokemon/pokemon-display'
import { asRecord, type JsonRecord, pickNum, pickText } from '@/lib/providers/lenient-readers'

export type SetRow = TablesInsert<'pokemon_sets'>
export type CardRow = TablesInsert<'pokemon_cards'>

/**
 * The converters use the id without checking it, so it must be known to be a string before a
 * record gets this type.
 */
export type SourceRecord = JsonRecord & { id: string }

/** The details of a set that are repeated in the rows of its cards. */
export type SetFacts = Pick<SetRow, 'series' | 'printed_total'> & { name: string | null }

/** Prefixes the ids of Japanese sets and cards, so that they never clash with English ones. */
export const jpKey = (sourceId: string) => `jp-${sourceId}`

export function buildNormalizedSearchText(parts: (string | null | undefined)[]) {
  // Empty parts are dropped before joining, so they leave no double spaces: ["Pikachu", null,
  // "Base", "58"] gives "pikachu base 58".
  return parts.filter(Boolean).join(' ').toLowerCase()
}

/** Returns a list with the English name of the species in a Japanese card name, if known. */
export function deriveAliases(name: string) {
  const alias = deriveEnglishAlias(name)
  return alias ? [alias] : []
}

/**
 * The id stands in for a missing name. An empty name is kept, because pickText counts "" as a
 * value.
 */
export function toEnglishSet(set: SourceRecord): SetRow {
  const images = asRecord(set.images)
  return {
    set_id: set.id,
    name: pickText(set.name) ?? set.id,
    series: pickText(set.series),
    printed_total: pickNum(set.printedTotal),
    total: pickNum(set.total),
    ptcgo_code: pickText(set.ptcgoCode),
    release_date: pickText(set.releaseDate),
    symbol_url: pickText(images.symbol),
    logo_url: pickText(images.logo),
    legalities: asRecord(set.legalities),
    source: 'pokemon_tcg_github',
    source_set_id: set.id,
    language: 'en',
    source_updated_at: readRepositoryTime(pickText(set.updatedAt) ?? ''),
  }
}

/** Parses a time such as "2022/10/10 15:12:00". The repository gives no time zone, so it is read as UTC. */
function readRepositoryTime(text: string) {
  // The example becomes "2022-10-10T15:12:00Z". Text in another form reaches Date.parse unchanged,
  // and an empty string ends up as null.
  const time = Date.parse(text.replace(/^(\d{4})\/(\d\d)\/(\d\d) (\S+)$/, '$1-$2-$3T$4Z'))
  // The check has to come first, since toISOString throws on an invalid date.
  return Number.isNaN(time) ? null : new Date(time).toISOString()
}

/** `known` fills in for the card's own `set`, which most of the repository's files lack. */
export function normCard(card: SourceRecord, known: SetFacts | undefined, now: string): CardRow {
  // A card without a set gets an empty record here, so the reads below find nothing and move on to
  // `known`.
  const set = asRecord(card.set)
  const images = asRecord(card.images)
  // Without a set of its own, the card's id tells the set: "base1-4" gives "base1". An id without
  // a hyphen is used whole, and split returns at least one element, which is why the "!" holds.
  const setId = pickText(set.id) ?? card.id.split('-')[0]!
  // The card's own value comes first, and `known` counts only if that is null or undefined.
  const setName = pickText(set.name, known?.name)
  const name = pickText(card.name) ?? card.id
  const number = pickText(card.number)
  const rarity = pickText(card.rarity)
  return {
    ...readGameText(card),
    card_id: card.id,
    name,
    set_id: setId,
    set_name: setName,
    set_series: pickText(set.series, known?.series),
    printed_total: pickNum(set.printedTotal, known?.printed_total),
    number,
    rarity,
    image_small_url: pickText(images.small),
    image_large_url: pickText(images.large),
    source: 'pokemon_tcg_github',
    source_set_id: setId,
    source_card_id: card.id,
    language: 'en',
    source_updated_at: now,
    normalized_search_text: buildNormalizedSearchText([name, setName, card.id, number, rarity]),
  }
}

/**
 * A single value that is not in an array is dropped, not wrapped.
 */
const asList = (value: Json | undefined) => (Array.isArray(value) ? value : [])

/**
 * Builds the columns that depend on the card record alone. Called with an empty record, it still
 * returns each column, with null, [] or {} as its value, which is how Japanese rows get the same
 * columns as English ones.
 */
function readGameText(card: JsonRecord) {
  return {
    game: 'pokemon',
    supertype: pickText(card.supertype),
    subtypes: asList(card.subtypes),
    types: asList(card.types),
    hp: pickNum(Number.parseInt(String(card.hp), 10)),
    evolves_from: pickText(card.evolvesFrom),
    evolves_to: asList(card.evolvesTo),
    rules: asList(card.rules),
    abilities: asList(card.abilities),
    attacks: asList(card.attacks),
    weaknesses: asList(card.weaknesses),
    resistances: asList(card.resistances),
    retreat_cost: asList(card.retreatCost),
    converted_retreat_cost: pickNum(card.convertedRetreatCost),
    regulation_mark: pickText(card.regulationMark),
    legalities: asRecord(card.legalities),
    artist: pickText(card.artist),
    flavor_text: pickText(card.flavorText),
    national_pokedex_numbers: asList(card.nationalPokedexNumbers),
  }
}

/**
 * The prefixed id goes into `set_id`, while `source_set_id` keeps the bare one for matching with
 * the source. The update time is the caller's `now`, not a time from the record. Image addresses
 * come without a file extension, so ".png" is appended, but only if there is an address: otherwise
 * the text "undefined.png" would be stored.
 */
export function toJapaneseSet(set: SourceRecord, now: string): SetRow {
  const counts = asRecord(set.cardCount)
  return {
    set_id: jpKey(set.id),
    name: pickText(set.name) ?? set.id,
    series: pickText(asRecord(set.serie).name),
    printed_total: pickNum(counts.official),
    total: pickNum(counts.total),
    ptcgo_code: null,
    release_date: pickText(set.releaseDate),
    symbol_url: set.symbol ? `${set.symbol}.png` : null,
    logo_url: set.logo ? `${set.logo}.png` : null,
    legalities: {},
    source: 'tcgdex',
    source_set_id: set.id,
    language: 'jp',
    source_updated_at: now,
  }
}

/**
 * The common form of a Japanese card, from which toJapaneseCard builds a row. Its id has no "jp-"
 * prefix yet, and absent optional fields become null in the row.
 */
type JapaneseCard = {
  id: string
  name: string
  number?: string | null
  rarity?: string
  image?: string | null
}

/**
 * Unlike the set converters, this one uses "||", so an empty name is replaced by the id as well.
 * It sets no rarity, which therefore ends up as null.
 */
export function fromTcgdex(card: SourceRecord): JapaneseCard {
  return {
    id: card.id,
    name: pickText(card.name) || card.id,
    number: pickText(card.localId),
    image: card.image ? `${card.image}/high.jpg` : null,
  }
}

/** The Japanese sources contain none of the text on a card except its name. */
export function toJapaneseCard(card: JapaneseCard, set: SetRow): CardRow {
  // The aliases go into both their own column and the search text, so the text holds the English
  // species name next to the Japanese one.
  const aliases = deriveAliases(card.name)
  return {
    ...readGameText({}),
    card_id: jpKey(card.id),
    name: card.name,
    set_id: set.set_id,
    set_name: set.name,
    set_series: set.series,
    printed_total: set.printed_total,
    number: card.number ?? null,
    rarity: card.rarity ?? null,
    image_small_url: card.image ?? null,
    image_large_url: card.image ?? null,
    source: set.source,
    source_set_id: set.source_set_id,
    source_card_id: card.id,
    language: 'jp',
    source_updated_at: set.source_updated_at,
    search_aliases: aliases,
    normalized_search_text: buildNormalizedSearchText([
      card.name,
      ...aliases,
      set.name,
      card.id,
      card.number,
    ]),
  }
}
