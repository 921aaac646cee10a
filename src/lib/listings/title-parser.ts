import type { Category } from '@/data/marketplace'
import {
  FOIL_ALIASES,
  GAME_KEYWORDS,
  LANGUAGE_ALIASES,
  ONE_PIECE_RARITY_ALIASES,
  POKEMON_RARITY_ALIASES,
  POKEMON_SET_HINTS,
  POKEMON_SET_PHRASES,
  SEALED_WORDS,
  type TitleGame,
  type TitleLanguage,
} from '@/data/title-hints'
import { getRaritiesForGame } from '@/lib/listings/labels'

/** What a free-text title says about a card. Contains only the fields that were recognised. */
export type TitleSuggestion = {
  game?: TitleGame
  /** One Piece only. */
  setCode?: string
  /** Pokémon only. */
  setName?: string
  cardNumber?: string
  language?: TitleLanguage
  rarity?: string
  foilType?: string
  category?: Exclude<Category, 'accessories'>
}

export const ONE_PIECE_SET_CODE = /\b(?:OP|ST|EB|PRB)\d{2}\b/i
export const CARD_NUMBER = /\b(\d{1,3})\s*\/\s*(\d{1,3})\b/
/**
 * What looks like the set 151: a card numbered 151/198, but not 151/165, and the Pokémon Mew. "MEW" is the code
 * of that set only beside one of its numbers, as in "MEW 199" and "199/165 MEW".
 */
const NO_SET = new RegExp(
  `(?!151/165)${CARD_NUMBER.source}|(?<!/165.*)\\bmew\\b(?! \\d{3}\\b(?!/)|.*/165)`,
  'g',
)

/** Products whose names contain words that mean something else for a card or a deck. */
const MISLEADING_PRODUCTS = /\bultra[ -]?(pro|premium)\b|(?<!(starter|battle|structure|theme) )\bdeck ?box/g
const GRADED = /\b(?:psa|bgs|cgc|sgc|ace)\s*\d/i
const SEALED = new RegExp(`\\b(?:${SEALED_WORDS.join('|')})\\b`, 'i')
/**
 * Short keywords must be whole words, since "Glaceon" contains "ace", and "Zoroark" contains "zoro". "ACE SPEC"
 * is a Pokémon rarity.
 */
const GAME_PATTERNS = GAME_KEYWORDS.map(([game, keywords]) => {
  const parts = keywords.map((keyword) => keyword.replace(/^[a-z]{3,4}$/, '(?<![a-z])$&s?(?![a-z]| spec\\b)'))
  return [game, new RegExp(parts.join('|'))] as const
})

export function parseTitle(raw: string | null | undefined): TitleSuggestion {
  const title = raw?.trim()
  if (!title) return {}

  const lower = title.toLowerCase()
  const words = lower.replace(NO_SET, ' ')
  const game = detectGame(words)
  const setCode = ONE_PIECE_SET_CODE.exec(title)?.[0].toUpperCase()
  const number = CARD_NUMBER.exec(title)
  const cardNumber = number ? `${number[1]}/${number[2]}` : undefined
  const plain = lower.replace(MISLEADING_PRODUCTS, ' ')
  const rarity = findAlias(plain, rarityAliases(game))

  return withoutUndefined({
    game,
    setCode,
    setName: game === 'pokemon' ? detectPokemonSet(words) : undefined,
    cardNumber,
    language: detectLanguage(lower),
    rarity,
    foilType: findAlias(lower, FOILS),
    category: detectCategory(plain, Boolean(rarity || cardNumber || setCode)),
  })
}

function detectGame(lower: string): TitleGame | undefined {
  if (ONE_PIECE_SET_CODE.test(lower)) return 'one_piece'
  return GAME_PATTERNS.find(([, keywords]) => keywords.test(lower))?.[0]
}

/** Finds the set's name. Full names are more reliable than abbreviations, so they are searched first. */
function detectPokemonSet(lower: string): string | undefined {
  const phrase = POKEMON_SET_PHRASES.find((words) => lower.includes(words))
  if (phrase) return phrase.replace(/\b[a-z]/g, (letter) => letter.toUpperCase())

  for (const [hint, name] of POKEMON_SET_HINTS) {
    if (hint.length > 3 && lower.includes(hint)) return name
  }
  const token = lower.split(/[\s,/\-_.]+/).find((word) => POKEMON_SET_HINTS.has(word))
  return token && POKEMON_SET_HINTS.get(token)
}

function detectLanguage(lower: string): TitleLanguage | undefined {
  for (const word of lower.split(/[\s,/_.]+/)) {
    for (const part of [word, ...word.split('-')]) {
      const language = LANGUAGE_ALIASES.get(part)
      if (language) return language
    }
  }
  return undefined
}

function detectCategory(lower: string, hasCardFacts: boolean): TitleSuggestion['category'] {
  if (GRADED.test(lower)) return 'slabs'
  if (SEALED.test(lower)) return 'sealed'
  return hasCardFacts ? 'singles' : undefined
}

type AliasPattern = { value: string; pattern: RegExp }

const POKEMON_KEYS = keysOf(POKEMON_RARITY_ALIASES)
const ONE_PIECE_KEYS = keysOf(ONE_PIECE_RARITY_ALIASES)

const POKEMON_ALIASES = toPatterns(POKEMON_KEYS, getRaritiesForGame('pokemon'))
const ONE_PIECE_ALIASES = toPatterns(ONE_PIECE_KEYS, getRaritiesForGame('one_piece'))
/** Aliases for the other games. A key that is in both tables has its One Piece meaning. */
const OTHER_ALIASES = toPatterns(new Map([...POKEMON_KEYS, ...ONE_PIECE_KEYS]), getRaritiesForGame(null))
const FOILS = toPatterns(keysOf(FOIL_ALIASES))

function rarityAliases(game: TitleGame | undefined): AliasPattern[] {
  if (game === 'pokemon') return POKEMON_ALIASES
  return game === 'one_piece' ? ONE_PIECE_ALIASES : OTHER_ALIASES
}

function keysOf(aliases: readonly (readonly [string, readonly string[]])[]): Map<string, string> {
  return new Map(aliases.flatMap(([value, keys]) => keys.map((key) => [key, value] as const)))
}

/**
 * Returns a pattern for each key, the longest first, so that "secret rare" is not read as "rare". Single
 * letters are left out as too ambiguous.
 */
function toPatterns(keys: Map<string, string>, allowed?: readonly string[]): AliasPattern[] {
  return [...keys]
    .filter(([key, value]) => key.length > 1 && (!allowed || allowed.includes(value)))
    .sort(([a], [b]) => b.length - a.length)
    .map(([key, value]) => ({ value, pattern: new RegExp(`\\b${key}\\b`) }))
}

function findAlias(lower: string, aliases: AliasPattern[]): string | undefined {
  return aliases.find(({ pattern }) => pattern.test(lower))?.value
}

function withoutUndefined(suggestion: { [Key in keyof TitleSuggestion]: TitleSuggestion[Key] | undefined }) {
  return Object.fromEntries(
    Object.entries(suggestion).filter(([, value]) => value !== undefined),
  ) as TitleSuggestion
}
