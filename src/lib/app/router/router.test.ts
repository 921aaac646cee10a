/*
 * Checks how text from an address becomes values a route can use, and how it is written back. The
 * strict cases send the output of `parseSearch` through `check`, so they cover the parser and the
 * validator together.
 */
import { expect, test } from 'vitest'
import { safeDecodedFrom } from './same-site-path'
import { parseSearch, stringifySearch } from './search-text'
import { parseCommaList, sanitizeSearchEnum } from './search-values'
import { strict, strictSearch } from './strict-search'

// "/.//evil.test" gets past the pattern and is refused because its resolved path is "//evil.test".
// "/a%" is refused because decoding throws, although a value with a leading slash is otherwise
// returned undecoded.
test.each([
  ['/pokemon-db/sets/sv1?sort=price-desc', '/pokemon-db/sets/sv1?sort=price-desc'],
  ['/browse?q=salt%20%26%20pepper%23', '/browse?q=salt%20%26%20pepper%23'],
  ['%2Fpokemon-db%3Ftab%3Dsearch', '/pokemon-db?tab=search'],
  ['https://evil.test/', undefined],
  ['//evil.test', undefined],
  ['/\\evil.test', undefined],
  ['/\t/evil.test', undefined],
  ['/.//evil.test', undefined],
  ['/a/%2e%2e/\\evil.test', undefined],
  ['%2F%2Fevil.test', undefined],
  ['pokemon-db', undefined],
  ['/a%', undefined],
  ['', undefined],
  [undefined, undefined],
])('the "from" parameter %j leads back to %j', (raw, path) => {
  expect(safeDecodedFrom(raw)).toBe(path)
})

test('search parameters may be called "constructor" or "__proto__"', () => {
  // The parser collects in a `Map`: on a plain object, the inherited `constructor` would look like
  // an earlier value.
  expect(stringifySearch(parseSearch('?constructor=a&__proto__=b'))).toBe('?constructor=a&__proto__=b')
})

test('search values are still text after a round trip through the URL', () => {
  const search = { q: '151', exact: 'false', tags: ['a', 'b'], note: 'a&b=c #%', empty: undefined }
  expect(parseSearch(stringifySearch(search))).toEqual({
    q: '151',
    exact: 'false',
    tags: ['a', 'b'],
    note: 'a&b=c #%',
  })
})

test('unknown values become the fallback, and comma-separated lists drop empty items', () => {
  expect(sanitizeSearchEnum('New', ['new', 'old'], 'old')).toBe('old')
  expect(parseCommaList('a,,b,')).toEqual(['a', 'b'])
  expect(parseCommaList(7)).toEqual([])
})

const check = strictSearch({
  q: strict.text({ max: 3 }),
  language: strict.text({ keepsEmpty: true }),
  variant: strict.text({ min: 1 }),
  min: strict.number(),
  urgent: strict.boolean(),
  view: strict.oneOf(['active', 'sold']),
  rarity: strict.commaList(),
})

// `toEqual` ignores keys that are `undefined`, so the empty `q` and `min` needn't be listed.
test.each([
  ['?q=151&min=0&urgent=false&view=sold', { q: '151', min: 0, urgent: false, view: 'sold' }],
  ['?q=&min=&language=&other=1', { language: '' }],
  ['?q=%00&rarity=SR,,SEC', { rarity: 'SR,SEC' }],
])('a strict check reads %s, and accepts its own result', (address, search) => {
  expect(check(parseSearch(address))).toEqual(search)
  // This pass gets typed values, such as the number 0 and `false`, instead of text.
  expect(check(search)).toEqual(search)
})

// A repeated `q` arrives as an array, which isn't text. An empty `view` is refused because it is
// no choice, while an empty `min` counts as absent.
test.each(['q=1234', 'q=a&q=b', 'variant=', 'min=abc', 'urgent=1', 'view=grid', 'view='])(
  'a strict check refuses %s',
  (address) => {
    expect(() => check(parseSearch(address))).toThrow(`invalid value for "${address.split('=')[0]}"`)
  },
)
