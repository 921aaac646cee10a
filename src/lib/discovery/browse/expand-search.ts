import { NICKNAMES, SHORTHAND, STOPWORDS } from '@/data/search-forms'
import { POKEMON_SET_HINTS } from '@/data/title-hints'
import { containsText } from '@/lib/backend/literal-search'
import { gradesToFind, separateCodes, shortenGallery } from '@/lib/catalogue/cards/card-code'
import { cardWords } from '@/lib/catalogue/cards/card-search'
import { findSetTitle } from '@/lib/catalogue/one-piece/set-codes'
import { gamesAndLanguagesNamed, hasGameOrLanguage } from '@/lib/listings/named-in-search'

export type ExpandedSearch = {
  /** The search as typed, trimmed and in lower case. */
  raw: string
  /** One label for each group of forms. */
  tokens: string[]
  /** A listing matches when each group has a form that occurs in its `search_text`. */
  perTokenForms: string[][]
}

// Includes quotes, because people put phrases in quotes but listings contain none.
const SEPARATORS = /[\s,/\-_.()"“”]+/
/**
 * Matches a card's id, which its page uses in links to this search: "base1-4", "OP01-016", "P-001" or
 * "TFC-42".
 */
const CARD_ID =
  /(?<![^\s,/()"“”])((?:jp-)?(?:[a-z]{3}|[a-z]+\d[a-z\d]*|(?:base|n|b)?p))-([a-z]*)0*([1-9]\d*[a-z]?(?:_[a-z]\d?)?)(?![^\s,/()"“”])/g
const SET_CODE = /\b(?:(?:op|st|eb)\d{2}|prb\d{2})\b/

/** The search field's limit. A URL may contain thousands of words, which would take seconds to expand. */
const MAX_LENGTH = 200

/** Returns whether the search takes a text for a card's id: "base1-4", but not "prophecy-4". */
export const isCardId = (text: string) => text.toLowerCase().replace(CARD_ID, '') === ''

/** Expands a search by other names for its words: "moonbreon" also finds "Umbreon VMAX". */
export function expandSearch(text: string | undefined): ExpandedSearch {
  const raw = (text ?? '').slice(0, MAX_LENGTH).trim().toLowerCase()
  let rest = separateCodes(shortenGallery(raw))
  const nicknames: string[][] = []
  for (const forms of NICKNAMES) {
    if (!rest.includes(forms[0])) continue
    nicknames.push([...forms])
    rest = rest.replace(forms[0], ' ')
  }
  const ids = [...rest.matchAll(CARD_ID)]
  rest = rest.replace(CARD_ID, ' ')
  const words = rest
    .split(SEPARATORS)
    .map(toSearchText)
    // Ignores emojis and other signs, unless there is nothing else.
    .filter((word) => word.length > 1 && !STOPWORDS.has(word) && (cardWords(word) || !cardWords(raw)))
  // "mew" is the code of the set 151 in "mew 199", but the Pokémon in "mew ex" and "mew 151".
  const isSet = (word: string) => word !== 'mew' || /mew (?!151)\d/.test(raw)
  const groups = [
    ...words.map((word) => [word, ...(SHORTHAND.get(word) ?? []), ...(isSet(word) ? nameSet(word) : [])]),
    ...nicknames,
    ...ids.flatMap(([, set = '', letters = '', number = '']) => nameCard(set, letters, number)),
  ]
  const labels = groups.map(([label]) => label!)

  // A set code counts twice, so that listings of that set come first.
  const setCode = SET_CODE.exec(raw)?.[0]
  if (setCode) {
    groups.push([setCode, ...nameSet(setCode)])
    labels.push(setCode.toUpperCase())
  }
  return { raw, tokens: labels, perTokenForms: groups.map((forms) => forms.map(toSearchText)) }
}

/**
 * Returns the ways in which listings write a card's id. They are whole words, so that base1-4 doesn't find
 * base1-44. Includes numbers with leading zeros, which people often leave out.
 */
function nameCard(set: string, letters: string, number: string): string[][] {
  const numbers = [number, `0${number}`, `00${number}`].map((padded) => `${letters}${padded}`)
  // "EVS-215" and "box-1" look like card ids of Lorcana and Riftbound, but may just be two words. So the two
  // parts are searched separately.
  if (/^[a-z]{3}$/.test(set))
    return [[set, ...nameSet(set)], numbers.flatMap((text) => [` ${text} `, ` ${text}/`])]
  return [numbers.map((text) => ` ${cardWords(`${set} ${text}`)} `)]
}

/**
 * Converts a form to the spelling of `search_text`. Punctuation alone stays as it is, so that it finds
 * nothing instead of everything.
 */
const toSearchText = (form: string) => (form.startsWith(' ') ? form : cardWords(form) || form)

function nameSet(word: string): string[] {
  const name = POKEMON_SET_HINTS.get(word)?.toLowerCase()
  return name && name !== word ? [name] : []
}

/**
 * Returns the forms that find a short term only where a word starts, or "ace" would find "surface". A term of
 * two letters has to be a whole word, since "art" starts with "ar", too. Two letters alone are often the start
 * of a name, though: "tr" becomes "trafalgar".
 */
function asWord(form: string, search: string): string[] {
  if (form.length > 3 || !SHORTHAND.has(form)) return [form]
  return form.length === 3 || form === search
    ? [` ${form}`, `/${form}`]
    : [` ${form} `, ` ${form}/`, `/${form} `]
}

/**
 * Returns groups of alternative forms. A listing must match one form from each. A word that names a game or
 * language also gets a form such as "=japanese", which stands for the value of either column. No typed word
 * starts with "=". These forms can have at most 20 characters, since saved searches split longer ones.
 */
export function formsToFind({ raw, perTokenForms }: ExpandedSearch): string[][] {
  // A single digit doesn't count as a word, so 4/102 gets its own group: "102" alone would find too much.
  const numbers = raw.matchAll(/(?<![\w/])(\d)\s*\/\s*(\d{2,3})(?!\w)/g)
  const groups = perTokenForms.map((forms) => {
    const word = forms[0]!
    // The titles of many sealed boxes contain their set's name, but not its code.
    const setTitle = findSetTitle(word)?.toLowerCase()
    return [
      ...forms.flatMap((form) => asWord(form, raw)),
      ...(setTitle ? [setTitle] : []),
      ...gamesAndLanguagesNamed(raw, word).map((value) => `=${value}`),
    ]
  })
  return [
    ...groups,
    ...Array.from(numbers, ([, number, total]) => [` ${number}/${total}`, ` ${number} ${total}`]),
    // "10" alone would find the PSA 6 of card 4/102, and "psa 9" would find every PSA slab.
    ...gradesToFind(raw),
  ]
}

/** Returns a condition for `.or()` for each group that a listing has to match. */
export function buildOrClauses(search: ExpandedSearch): string[] {
  const toCondition = (form: string) =>
    /^=\w/.test(form)
      ? hasGameOrLanguage(form.slice(1))
      : containsText('search_text', form, { inLowerCase: true })
  const clauses = formsToFind(search).map((forms) => forms.map(toCondition).join(','))
  return [...new Set(clauses)]
}
