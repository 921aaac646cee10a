import { containsText } from '@/lib/backend/literal-search'
import { GRADE, gradesToFind, separateCodes, shortenGallery } from '@/lib/catalogue/cards/card-code'
import { cardWords } from '@/lib/catalogue/cards/card-search'
import { gamesAndLanguagesNamed, hasGameOrLanguage } from './named-in-search'

type Options = {
  /**
   * Matches only the start of words. Otherwise, "iono" would find "Minion of", which is also saved as
   * "minionof".
   */
  atStart?: boolean
}

/**
 * Returns a condition for `.or()` for each word of a search. It is true if the `search_text` of a listing or
 * sale contains the word, or if the word names its game or language. Slashes alone don't count as words.
 */
export function containsWords(search: string, { atStart }: Options = {}): string[] {
  // Keeps "4/102" as one word. Does the same with a code at the end, such as "OP01 01": on its own, "01"
  // would find every card of OP01.
  const others = shortenGallery(search.replace(GRADE, ' ')).replace(/(?<=\d)\s*\/\s*(?=\d)/g, '/')
  const words = cardWords(separateCodes(others))
    .split(/(?<!^p|\b(?:op|st|eb|prb|gd)\d\d) | (?!\d+$)/)
    .filter((word) => /[^/]/.test(word))
  const inText = (forms: string[]) =>
    // Searches only the first line: the description after it may mention other cards.
    forms.map((form) => containsText('search_text', form, { inLowerCase: true, inFirstLine: true }))
  const conditions = words.map((word, place) => {
    let forms = [word]
    // People leave out the leading zeros of a code. "GD150" only looks like a code, so it is also searched
    // without the space.
    if (word.includes(' ')) forms = [' ', ' 0', ' 00', ''].map((gap) => ` ${word.replace(' ', gap)}`)
    // "ST10" must not find "Best 10 cards".
    else if (/^(?:op|st|eb|prb|gd)\d\d$/.test(word)) forms = [` ${word}`, `/${word}`]
    // 4/102 must not find 14/102. The last word may be incomplete: 4/1 can still become 4/102.
    else if (/^\d+\/\d*$/.test(word))
      forms = [` ${word.replace(/^0+/, '')}${place < words.length - 1 ? ' ' : ''}`]
    else if (atStart && /^\d+$/.test(word)) forms = [` ${word}`, ` 0${word}`, ` 00${word}`, `/${word} `]
    // "V MAX" is also written "VMAX", and "ACE10" as two words.
    else if (atStart && !/[a-z]\d/.test(word))
      forms = [` ${word}`, ...(place > 0 ? [words[place - 1] + word] : [])]
    return [...inText(forms), ...gamesAndLanguagesNamed(search, word).map(hasGameOrLanguage)].join()
  })
  return [...conditions, ...gradesToFind(search).map((forms) => inText(forms).join())]
}
