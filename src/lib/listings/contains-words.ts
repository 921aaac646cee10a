import { containsText } from '@/lib/backend/literal-search'
import { separateCodes, shortenGallery } from '@/lib/catalogue/cards/card-code'
import { cardWords } from '@/lib/catalogue/cards/card-search'

type Options = {
  /**
   * Matches words only at their start. So "iono" doesn't find "Minion of", whose title is also saved without
   * its space.
   */
  atStart?: boolean
}

/**
 * Returns a condition for `.or()` for each word of a search: the `search_text` of a listing or sale contains
 * it. Punctuation alone is no word.
 */
export function containsWords(search: string, { atStart }: Options = {}): string[] {
  // "4/102" stays one word, and so does a code at the end: on its own, "01" would find every card of OP01.
  const words = cardWords(separateCodes(shortenGallery(search).replace(/(?<=\d)\s*\/\s*(?=\d)/g, '/')))
    // People also write OP01 as "OP-01".
    .replace(/\b(op|st|eb|prb|gd) (?=\d\d\b)/g, '$1_')
    .split(/(?<!^p|\b(?:op|st|eb|prb|gd)\d\d) | (?!\d+$)/)
    .filter((word) => /[^/]/.test(word))
    .map((word) => word.replace('_', ' '))
  return words.map((word, place) => {
    let forms = [word]
    // People leave out the zeros of a code. "GD150" only looks like a code, so the joined form counts, too.
    if (word.includes(' ')) forms = [' ', ' 0', ' 00', ''].map((gap) => ` ${word.replace(' ', gap)}`)
    // 4/102 must not find 14/102. While nothing follows it, 4/1 may still become 4/102.
    else if (/^\d+\/\d*$/.test(word))
      forms = [` ${word.replace(/^0+/, '')}${place < words.length - 1 ? ' ' : ''}`]
    else if (atStart && /^\d+$/.test(word)) forms = [` ${word}`, ` 0${word}`, ` 00${word}`, `/${word} `]
    // "V MAX" is also written "VMAX", and "PSA10" as two words.
    else if (atStart && !/[a-z]\d/.test(word))
      forms = [` ${word}`, ...(place > 0 ? [words[place - 1] + word] : [])]
    // Leaves out the descriptions, which mention other cards as well.
    const options = { inLowerCase: true, inFirstLine: true }
    return forms.map((form) => containsText('search_text', form, options)).join()
  })
}
