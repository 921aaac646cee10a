import { holdsText } from '@/lib/backend/literal-search'
import { separateCodes } from '@/lib/catalogue/cards/card-code'
import { cardWords } from '@/lib/catalogue/cards/card-search'

/**
 * For each word of a search one condition for `.or()`: the `search_text` of a listing or a sale holds it. Signs alone
 * are no words.
 */
export function holdsWords(search: string): string[] {
  // "4/102" stays one word, and so does a code at the end: each card of OP01 holds "01".
  const words = cardWords(separateCodes(search.replace(/(?<=\d)\s*\/\s*(?=\d)/g, '/')))
    .split(/(?<!^p|\b(?:op|st|eb|prb|gd)\d\d) | (?!\d+$)/)
    .filter((word) => /[^/]/.test(word))
  return words.map((word) => {
    // People leave out the zeros of a code, and "GD150" is none. 4/102 is not 14/102.
    const forms = word.includes(' ')
      ? [' ', ' 0', ' 00', ''].map((gap) => word.replace(' ', gap))
      : [word.replace(/^0*(?=\d+\/\d*$)/, ' ')]
    // Without the descriptions, which mention other cards as well.
    const options = { inLowerCase: true, inFirstLine: true }
    return forms.map((form) => holdsText('search_text', form, options)).join()
  })
}
