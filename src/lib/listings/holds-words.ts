import { holdsText } from '@/lib/backend/literal-search'
import { separateCodes, shortenGallery } from '@/lib/catalogue/cards/card-code'
import { cardWords } from '@/lib/catalogue/cards/card-search'

type Options = {
  /** "iono" begins a word, and does not stand in "Minion of", whose title is also kept written together. */
  atStart?: boolean
}

/**
 * For each word of a search one condition for `.or()`: the `search_text` of a listing or a sale holds it. Signs alone
 * are no words.
 */
export function holdsWords(search: string, { atStart }: Options = {}): string[] {
  // "4/102" stays one word, and so does a code at the end: each card of OP01 holds "01".
  const words = cardWords(separateCodes(shortenGallery(search).replace(/(?<=\d)\s*\/\s*(?=\d)/g, '/')))
    // People also write OP01 as "OP-01".
    .replace(/\b(op|st|eb|prb|gd) (?=\d\d\b)/g, '$1_')
    .split(/(?<!^p|\b(?:op|st|eb|prb|gd)\d\d) | (?!\d+$)/)
    .filter((word) => /[^/]/.test(word))
    .map((word) => word.replace('_', ' '))
  return words.map((word, place) => {
    let forms = [word]
    // People leave out the zeros of a code, and "GD150" is none.
    if (word.includes(' ')) forms = [' ', ' 0', ' 00', ''].map((gap) => ` ${word.replace(' ', gap)}`)
    // 4/102 is not 14/102. As long as nothing follows it, 4/1 may become 4/102.
    else if (/^\d+\/\d*$/.test(word))
      forms = [` ${word.replace(/^0+/, '')}${place < words.length - 1 ? ' ' : ''}`]
    else if (atStart && /^\d+$/.test(word)) forms = [` ${word}`, ` 0${word}`, ` 00${word}`, `/${word} `]
    // "V MAX" is also written "VMAX", and "PSA10" as two words.
    else if (atStart && !/[a-z]\d/.test(word))
      forms = [` ${word}`, ...(place > 0 ? [words[place - 1] + word] : [])]
    // Without the descriptions, which mention other cards as well.
    const options = { inLowerCase: true, inFirstLine: true }
    return forms.map((form) => holdsText('search_text', form, options)).join()
  })
}
