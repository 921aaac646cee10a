type Options = {
  /** The column starts with the text. With `atEnd` too, it equals the text. */
  atStart?: boolean
  /** The column ends with the text, instead of containing it anywhere. */
  atEnd?: boolean
  /** The column contains only lower-case text, which makes the comparison much cheaper. */
  inLowerCase?: boolean
  /** Ignores matches in the column's last line, except for a text with a "*". */
  inFirstLine?: boolean
}

/**
 * Returns a condition for `.or()`: the column contains the text, in any letter case. `%`, `_`, `*`,
 * backslashes, commas, brackets and quotes in it are matched literally. Join several conditions with commas.
 */
export function containsText(column: string, text: string, options: Options = {}): string {
  // iPhones type ’ for an apostrophe, and other devices '.
  const otherSpelling = text.replace(/['’]/g, (sign) => (sign === "'" ? '’' : "'"))
  if (otherSpelling === text) return containsSpelling(column, text, options)
  return `or(${[text, otherSpelling].map((spelling) => containsSpelling(column, spelling, options))})`
}

function containsSpelling(
  column: string,
  text: string,
  { atStart, atEnd, inLowerCase, inFirstLine }: Options,
): string {
  const wanted = inLowerCase ? text.toLowerCase() : text
  // The API reads "*" as "%" and has no escape for it, so only a regular expression can search for a "*".
  const [operator, pattern] = wanted.includes('*')
    ? ['match', (atStart ? '^' : '') + escapeForRegex(wanted) + (atEnd ? '$' : '')]
    : ['like', `${atStart ? '' : '%'}${escapeForLike(wanted)}${atEnd ? '' : '%'}${inFirstLine ? '\n%' : ''}`]
  return `${column}.${inLowerCase ? '' : 'i'}${operator}.${quoteForFilter(pattern)}`
}

/** Quotes a value for `.or()`, where a bare comma or bracket would end it. */
export function quoteForFilter(value: string): string {
  return `"${value.replaceAll(/["\\]/g, '\\$&')}"`
}

const escapeForLike = (text: string) => text.replaceAll(/[%_\\]/g, '\\$&')
const escapeForRegex = (text: string) => text.replaceAll(/[\\^$.|?*+()[\]{}]/g, '\\$&')
