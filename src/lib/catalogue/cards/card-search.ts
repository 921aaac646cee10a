// The rule of private.card_words and private.read_card_search for cards that a page has already loaded. It is stricter
// with a number alone: the database puts the best matches first, a page shows them all in its own order.

const SIGNS = new Map(
  Object.entries({
    '&': 'and',
    '♀': 'female',
    '♂': 'male',
    '★': 'gold star',
    '◇': 'prism star',
    δ: 'delta species',
  }),
)
const PUNCTUATION = /[\s\u0021-\u002e\u003a-\u0060\u007b-\u00bf\u2000-\u2bff\u3000-\u303f\u30fb]+/g

/** The words of a text, without accents, punctuation and capitals: "Farfetch’d & Mr. Mime" is "farfetchd and mr mime". */
export function cardWords(text: string): string {
  return text
    .normalize('NFKD')
    .replace(/[\u0300-\u036f'‘’`]/g, '')
    .toLowerCase()
    .replace(/[&♀♂★◇δ]/g, (sign) => ` ${SIGNS.get(sign)} `)
    .replace(PUNCTUATION, ' ')
    .trim()
}

const joinWords = (text: string) => cardWords(text).replaceAll(' ', '')

/** Where cards know only their number, the size of their set is what was typed: 42 is 42/204. */
export const withTypedSize = (number: string | null, typed: string) =>
  (number ?? '') + (/\/\s*\d*/.exec(typed)?.[0].replace(/\s/g, '') ?? '')

/** The set in the id of a card: "sv12-" of sv12-3, "swsh12tg-" of swsh12tg-TG05, "OP01-" of OP01-016. */
const SET_IN_ID = /^([a-z]\w*-|[A-Z]\w*-(?=\d))/

/** Whether each word that somebody typed stands in one of the texts. */
export function holdsCardWords(texts: readonly (string | null | undefined)[], typed: string): boolean {
  // A number alone is no part of a set: 12 is neither "sv1-2" nor any card of sv12, and 298 none of a set of 298.
  const number = /^\d{1,3}$/.exec(cardWords(typed))?.[0]
  if (number)
    return texts.some((text) =>
      cardWords((text ?? '').replace(SET_IN_ID, '').replace(/\/\S+/g, '')).includes(number),
    )

  const wanted = typed.replace(/\s*\/\s*/g, '/').replace(/([a-z]\d+)\/[a-z]+\d*/gi, '$1')
  const words = wanted
    .split(/[\s,;()|]+/)
    .map(joinWords)
    .filter(Boolean)
  if (words.length === 0) return texts.some((text) => text?.toLowerCase().includes(typed.toLowerCase()))
  const joined = texts.map((text) => joinWords(text ?? ''))
  // 004/102 is 4/102, and neither 14/102 nor 4/1020. As long as nothing follows it, 4/1 may become 4/102.
  const end = (word: string) => (wanted.endsWith(word) ? '' : '\\D')
  const stands = (word: string, text: string) =>
    /^\d+\/\d*$/.test(word)
      ? ` ${text} `.search(`\\D0*${word.replace(/^0+(?=\d)/, '')}${end(word)}`) >= 0
      : text.includes(word)
  return words.every((word) => joined.some((text) => stands(word, text)))
}
