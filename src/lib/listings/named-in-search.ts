import { GAMES, LANGUAGES } from '@/data/marketplace'
import { LANGUAGE_ALIASES } from '@/data/title-hints'
import { cardWords } from '@/lib/catalogue/cards/card-search'

/** Words for languages in a search. A title's "Japan" may be part of a product's name, so titles have fewer. */
const SEARCHED_ALIASES = [...LANGUAGE_ALIASES, ['jap', 'japanese'], ['japan', 'japanese']] as const

const CHOICES = [...GAMES, ...LANGUAGES].map(({ value, label }) => {
  const aliases = SEARCHED_ALIASES.flatMap(([alias, language]) => (language === value ? [alias] : []))
  // People shorten "Magic: The Gathering" to "Magic", and "Chinese (Simplified)" to "Chinese".
  return {
    value,
    names: [value, label, label.replace(/:.*| \(.*/, ''), label.replaceAll(' ', ''), ...aliases].map(
      cardWords,
    ),
  }
})

/**
 * Returns the games and languages that a search names with one of its words: `one_piece` for both "one" and
 * "piece" in "one piece luffy". Listings and sales have them in columns, and rarely repeat them in their
 * texts.
 */
export function gamesAndLanguagesNamed(search: string, word: string): string[] {
  const text = ` ${cardWords(search)} `
  const isNamed = (name: string) => name.split(' ').includes(word) && text.includes(` ${name} `)
  return CHOICES.filter(({ names }) => names.some(isNamed)).map(({ value }) => value)
}

/** Returns a condition for `.or()`: the row has this game or language. */
export const hasGameOrLanguage = (value: string) => `game.eq.${value},language.eq.${value}`
