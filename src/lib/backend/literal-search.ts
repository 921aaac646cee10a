type Options = {
  /** The text begins the column. With `atEnd` too, it is the whole of it. */
  atStart?: boolean
  /** The text ends the column, in place of standing anywhere in it. */
  atEnd?: boolean
  /** The column holds lower case only, which makes the comparison much cheaper. */
  inLowerCase?: boolean
  /** A further line follows the text. */
  inFirstLine?: boolean
}

/**
 * One condition for `.or()`: the column holds the text, in any letter case. `%`, `_`, `*`, backslashes, commas,
 * brackets and quotes in it are only characters. Several conditions are joined by commas.
 */
export function holdsText(
  column: string,
  text: string,
  { atStart, atEnd, inLowerCase, inFirstLine }: Options = {},
): string {
  const wanted = inLowerCase ? text.toLowerCase() : text
  // In an address "*" stands for "%" and cannot be escaped, so only a regular expression can look for one.
  const [operator, pattern] = wanted.includes('*')
    ? ['match', (atStart ? '^' : '') + escapeForRegex(wanted) + (atEnd ? '$' : '')]
    : ['like', `${atStart ? '' : '%'}${escapeForLike(wanted)}${atEnd ? '' : '%'}${inFirstLine ? '\n%' : ''}`]
  return `${column}.${inLowerCase ? '' : 'i'}${operator}.${quoteForFilter(pattern)}`
}

/** A value inside `.or()`, where a bare comma or bracket would end it. */
export function quoteForFilter(value: string): string {
  return `"${value.replaceAll(/["\\]/g, '\\$&')}"`
}

const escapeForLike = (text: string) => text.replaceAll(/[%_\\]/g, '\\$&')
const escapeForRegex = (text: string) => text.replaceAll(/[\\^$.|?*+()[\]{}]/g, '\\$&')
