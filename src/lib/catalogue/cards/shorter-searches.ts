import { DROPPED_PRINT_WORDS } from '@/data/title-hints'
import { gamesAndLanguagesNamed } from '@/lib/listings/named-in-search'
import { readCardCode, separateCodes } from './card-code'
import { cardWords } from './card-search'

const listWords = (text: string) => new Set(cardWords(text).split(' '))
/** Words that say nothing about the card itself. */
const EXTRA_WORDS = listWords(
  `${DROPPED_PRINT_WORDS.join(' ')} rr signed cold foil 1st ed edition shadowless graded slab raw near mint nm lp
    tcg card`,
)
/** Extra words that catalogues store, too, as the card's rarity or type. */
const STORED_WORDS = listWords(
  'leader promo super secret special illustration ultra hyper double rainbow gold sec sr sir sar ir ar rr ur hr',
)
/** Phrases for a print. Their words are also parts of names, such as "Team Rocket" and "Ultra Ball". */
const PRINT_PHRASES = /\b(?:tag.?team|master.?ball)\b/gi
const GRADER_AND_GRADE = /\b(?:psa|bgs|cgc|sgc)\s*\d*(?:\.5)?/gi
const PRINTED_NUMBER = /[a-z]*\d+\s*\/\s*[a-z]*\d+/i

/**
 * Returns what to search for, one after the other, if no card contains all words of a text. That is the card's
 * code, if there is one. Otherwise, it is the text without words for prints, grades, games and languages, then
 * also without rarities, then without phrases such as "tag team", and finally the printed number alone. So
 * "op5-119 SEC" finds OP05-119, "Shanks SEC Manga" finds the SEC of Shanks, and "Moonbreon 215/203" finds card
 * 215/203.
 */
export function shorterSearches(text: string): string[] {
  const code = readCardCode(text)
  const isExtra = (word: string) => EXTRA_WORDS.has(word) || gamesAndLanguagesNamed(text, word).length > 0
  const withRarity = dropWords(
    separateCodes(text.replace(GRADER_AND_GRADE, '')),
    (word) => !STORED_WORDS.has(word) && isExtra(word),
  )
  const name = dropWords(withRarity, isExtra)
  const number = PRINTED_NUMBER.exec(name)?.[0] ?? ''
  const searches = code ? [code] : [withRarity, name, name.replace(PRINT_PHRASES, '').trim(), number]
  return [...new Set(searches)].filter((search) => search.length > 1 && cardWords(search) !== cardWords(text))
}

/** Leaves out words, also beside a bracket or hyphen, as in "Luffy(Manga)". Codes and numbers stay whole. */
const dropWords = (text: string, isDropped: (word: string) => boolean) =>
  text
    .split(/[\s,;()]+|-(?=[a-z])/i)
    .filter((part) => !cardWords(part).split(' ').every(isDropped))
    .join(' ')
    .trim()

/** Searches for a text and, while no card is found, for each of its shorter searches. */
export async function searchUntilFound<Card>(
  text: string,
  search: (text: string) => Promise<Card[]>,
): Promise<Card[]> {
  let cards = await search(text)
  for (const shorter of shorterSearches(text)) if (cards.length === 0) cards = await search(shorter)
  return cards
}
