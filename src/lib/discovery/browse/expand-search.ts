import { NICKNAMES, SHORTHAND, STOPWORDS } from '@/data/search-forms'
import { POKEMON_SET_HINTS } from '@/data/title-hints'
import { holdsText } from '@/lib/backend/literal-search'

export type ExpandedSearch = {
  /** The search as typed, trimmed and in lower case. */
  raw: string
  /** One label for each group of forms. */
  tokens: string[]
  /** A listing matches when each group has a form that occurs in it. */
  perTokenForms: string[][]
}

// Quotes among them: people put phrases into them, listings hold none.
const SEPARATORS = /[\s,/\-_.()"“”]+/
const SET_CODE = /\b(?:(?:op|st|eb)\d{2}|prb\d{2})\b/

/** Widens a search by the other names of what it asks for: "moonbreon" also finds "Umbreon VMAX". */
export function expandSearch(text: string | undefined): ExpandedSearch {
  const raw = (text ?? '').trim().toLowerCase()
  let rest = raw
  const nicknames: string[][] = []
  for (const forms of NICKNAMES) {
    if (!rest.includes(forms[0])) continue
    nicknames.push([...forms])
    rest = rest.replace(forms[0], ' ')
  }
  const words = rest.split(SEPARATORS).filter((word) => word.length > 1 && !STOPWORDS.has(word))
  const groups = [
    ...words.map((word) => [word, ...(SHORTHAND.get(word) ?? []), ...nameSet(word)]),
    ...nicknames,
  ]
  const labels = groups.map(([label]) => label!)

  // A set code counts twice, so that listings of that set come first.
  const setCode = SET_CODE.exec(raw)?.[0]
  if (setCode) {
    groups.push([setCode, ...nameSet(setCode)])
    labels.push(setCode.toUpperCase())
  }
  return { raw, tokens: labels, perTokenForms: groups }
}

function nameSet(word: string): string[] {
  const name = POKEMON_SET_HINTS.get(word)?.toLowerCase()
  return name && name !== word ? [name] : []
}

/** One text for `.or()` for each group that a listing has to match. */
export function buildOrClauses({ perTokenForms }: ExpandedSearch): string[] {
  const clauses = perTokenForms.map((forms) =>
    forms.map((form) => holdsText('search_text', form, { inLowerCase: true })).join(','),
  )
  return [...new Set(clauses)]
}
