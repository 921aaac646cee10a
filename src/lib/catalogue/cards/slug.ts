import { capitalize } from '@/lib/base/capitalize'
/** Details of a card, parsed from the slug in the URL of its page. */
export type ParsedCardSlug = {
  /** Upper case, such as "OP01" or "SWSH12A". */
  setCode?: string
  /** "125", or "125/197" from the market hub's URLs. */
  cardNumber?: string
  nameTokens: string[]
  displayName: string
  slug: string
}

const SET_CODE_RE = /^[a-z]{2,5}\d{1,3}[a-z]?$/
const NUMBER_RE = /^\d{1,4}$/
/** Matches "66a" and "h1", which count as card numbers only if the size of the set follows: "66a-298". */
const LETTERED_NUMBER_RE = /^(?:\d{1,4}[a-z]|[a-z]\d{1,4})$/

/**
 * Parses the slug of /card/$slug. It uses the first set code and the first number, wherever they are.
 * "125-197" means 125/197, while a single digit on its own is ignored.
 */
export function parseSlug(rawSlug: string): ParsedCardSlug {
  const { slug, tokens } = tokenize(rawSlug)
  const rest: string[] = []
  let setCode: string | undefined
  let cardNumber: string | undefined
  for (let i = 0; i < tokens.length; i++) {
    const token = tokens[i]!
    const next = tokens[i + 1] ?? ''
    if (!setCode && SET_CODE_RE.test(token)) setCode = token.toUpperCase()
    else if (
      !cardNumber &&
      NUMBER_RE.test(next) &&
      (NUMBER_RE.test(token) || LETTERED_NUMBER_RE.test(token))
    ) {
      cardNumber = `${token}/${next}`
      i++
    } else if (!cardNumber && NUMBER_RE.test(token) && token.length > 1) cardNumber = token
    else rest.push(token)
  }
  return { setCode, cardNumber, slug, ...nameOf(rest, tokens) }
}

/**
 * Parses the slug of /card/$game/$slug. A set code directly followed by a number, such as "op01-001", takes
 * precedence over other set codes and numbers.
 */
export function parseCardSlug(rawSlug: string): ParsedCardSlug {
  const { slug, tokens } = tokenize(rawSlug)
  const isSetCode = (token: string) => SET_CODE_RE.test(token)
  const isNumber = (token: string) => NUMBER_RE.test(token)

  const pair = tokens.findIndex((token, i) => isSetCode(token) && isNumber(tokens[i + 1] ?? ''))
  const setAt = pair >= 0 ? pair : tokens.findIndex(isSetCode)
  const behindSet = setAt >= 0 ? tokens.findIndex((token, i) => i > setAt && isNumber(token)) : -1
  const numberAt = behindSet >= 0 ? behindSet : tokens.findIndex(isNumber)

  const rest = tokens.filter((_, i) => i !== setAt && i !== numberAt)
  return {
    setCode: tokens[setAt]?.toUpperCase(),
    cardNumber: tokens[numberAt],
    slug,
    ...nameOf(rest, tokens),
  }
}

/** Returns the slug for /card/$game/$slug: "op09-093-gecko-moria" for OP09-093 and "Gecko Moria". */
export function cardSlug(code: string, name: string | null | undefined): string {
  return `${code.toLowerCase()}-${slugify(name || 'card')}`
}

export function slugify(text: string): string {
  return text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}

/**
 * Returns the name of a public deck from its slug. A slug that is the deck's id contains no readable name.
 */
export function prettyFromSlug(slug: string): string {
  if (/^[\da-f-]{20,}$/i.test(slug)) return 'Public Deck'
  return decode(slug)
    .split('-')
    .filter(Boolean)
    .map((word) => (/^[a-z]{2,5}\d{1,3}$/i.test(word) ? word.toUpperCase() : capitalize(word)))
    .join(' ')
}

export function gameLabel(game: string): string {
  if (/^one/i.test(game)) return 'One Piece'
  if (/^pok/i.test(game)) return 'Pokémon'
  return game
}

function tokenize(rawSlug: string) {
  const slug = decode(rawSlug).toLowerCase()
  return { slug, tokens: slug.split(/[^a-z0-9]+/).filter(Boolean) }
}

export function nameOf(rest: string[], tokens: string[]) {
  const nameTokens = rest.filter((token) => token.length > 1 && !/^\d+$/.test(token))
  return { nameTokens, displayName: (nameTokens.length ? nameTokens : tokens).map(capitalize).join(' ') }
}

/**
 * Decodes a slug. If its escapes are invalid, as can happen in a URL typed by hand, it is returned unchanged.
 */
function decode(slug: string) {
  try {
    return decodeURIComponent(slug)
  } catch {
    return slug
  }
}
