import { GAMES } from '@/data/marketplace'
import { labelOf } from '@/lib/listings/labels'
import { gameLabel, nameOf, type ParsedCardSlug, parseCardSlug, parseSlug } from './slug'

// Slugs are written from a listing's set, number and title, and those repeat each other: the sell wizard's OP01-001
// arrives as "op1-001-roronoa-zoro-op01-001" or "op-01-op01-001". These readers find the card in all that.

export type SlugCard = ParsedCardSlug & {
  /** The code printed on a One Piece or Gundam card: "OP01-001", "P-001". */
  code?: string
  /** The catalogue id of a Pokémon card, which the sell wizard writes into the title: "base1-4". */
  pokemonId?: string
  /** Of a card key, which names the set where other slugs name the card: "base set-4-102". */
  key?: { setName: string; cardNumber: string }
}

const PRINTED_SET = '(?:op|st|eb|prb|gd)'
const PRINTED_CODE = new RegExp(`\\b(${PRINTED_SET}\\d{1,2}|p)[- ](\\d{1,4})(?![a-z\\d])`)
/** The set said again, or the suffix of a printing. */
const PART_OF_A_CODE = new RegExp(`^(?:${PRINTED_SET}\\d*|p\\d)$`)

/** "base1-4 4/102": the id, then the same number with the size of its set. */
const PICKED_POKEMON = /\b([a-z][a-z\d]{1,11})-(\d{1,4})-\2-(\d{1,4})\b/

/** A key keeps the blanks of its set's name, which no other slug has. The set 151 has none, and no letter either. */
const CARD_KEY = /^(.* [^ -]*|\d+(?=-\d+-\d+$))-([a-z]*-?\d[^ ]*)$/

/** /card/$slug */
export function readMarketSlug(slug: string): SlugCard {
  const parsed = parseSlug(slug)
  return readCardKey(parsed) ?? readPickedPokemon(parsed) ?? readPrintedCode(parsed) ?? parsed
}

/** /card/$game/$slug */
export function readGameSlug(game: string, slug: string): SlugCard {
  const parsed = parseCardSlug(slug)
  const stored = gameToInternal(game)
  if (stored === 'one_piece' || stored === 'gundam') return readPrintedCode(parsed) ?? parsed
  return readPickedPokemon(parsed) ?? parsed
}

function readCardKey(parsed: ParsedCardSlug): SlugCard | undefined {
  const [, set, number] = CARD_KEY.exec(parsed.slug) ?? []
  if (!set || !number) return undefined
  const printed = readPrintedCode({ ...parsed, slug: number })
  const setName = set.replace(/(?<=^| )\p{L}/gu, (letter) => letter.toUpperCase())
  const cardNumber = (printed ? number : number.replace('-', '/')).toUpperCase()
  return {
    cardNumber,
    ...printed,
    slug: parsed.slug,
    nameTokens: [],
    displayName: `${setName} ${cardNumber}`,
    key: { setName, cardNumber },
  }
}

function readPrintedCode(parsed: ParsedCardSlug): SlugCard | undefined {
  const [, set, cardNumber] = PRINTED_CODE.exec(parsed.slug) ?? []
  if (!set || !cardNumber) return undefined
  const setCode = padSetCode(set.toUpperCase())
  const words = parsed.nameTokens.filter((word) => !PART_OF_A_CODE.test(word))
  return {
    ...parsed,
    ...nameOf(words, [setCode.toLowerCase(), cardNumber]),
    setCode,
    cardNumber,
    code: `${setCode}-${cardNumber.padStart(3, '0')}`,
  }
}

function readPickedPokemon(parsed: ParsedCardSlug): SlugCard | undefined {
  const found = PICKED_POKEMON.exec(parsed.slug)
  if (!found) return undefined
  const [, set = '', number = '', total] = found
  // The name ends at the id. Before it may stand the set and the number.
  const before = parsed.slug.slice(0, found.index).split(/[^a-z\d]+/)
  return {
    ...parsed,
    ...nameOf(before.slice(before.indexOf(number) + 1), [set, number]),
    setCode: set.toUpperCase(),
    cardNumber: `${number}/${total}`,
    pokemonId: `${set}-${number}`,
  }
}

/** A watch's key becomes a slug again, so it names the set as listings do: a Pokémon set by its name, not its id. */
export function watchedSetOf({ setCode, pokemonId }: SlugCard, listedSet: string | null | undefined) {
  return (pokemonId && listedSet) || setCode || null
}

/** One Piece and Gundam both have an ST01-001, an EB01-001 and a P-001. */
export const isCodeOfTwoGames = ({ code = '' }: SlugCard) => /^(?:ST|EB|P-)/.test(code)

/** OP1 is OP01. Unpadded it would also be found in OP10 to OP16. */
export const padSetCode = (setCode: string) => setCode.replace(/^([A-Z]+)(?=\d$)/, (letters) => `${letters}0`)

/** The game as listings store it, from the way an address writes it. */
export function gameToInternal(segment: string): string {
  const game = segment.toLowerCase()
  if (['one-piece', 'onepiece', 'op'].includes(game)) return 'one_piece'
  return game === 'pkm' ? 'pokemon' : game
}

export function labelGameSegment(segment: string): string {
  const label = gameLabel(segment)
  return label === segment ? labelOf(GAMES, gameToInternal(segment)) : label
}
