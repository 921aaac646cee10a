import { expect, test } from 'vitest'
import { safeDecodedFrom } from './same-site-path'
import { parseSearch, stringifySearch } from './search-text'
import { parseCommaList, sanitizeSearchEnum } from './search-values'

test.each([
  ['/pokemon-db/sets/sv1?sort=price-desc', '/pokemon-db/sets/sv1?sort=price-desc'],
  ['/browse?q=salt%20%26%20pepper%23', '/browse?q=salt%20%26%20pepper%23'],
  ['%2Fpokemon-db%3Ftab%3Dsearch', '/pokemon-db?tab=search'],
  ['https://evil.test/', undefined],
  ['//evil.test', undefined],
  ['/\\evil.test', undefined],
  ['/\t/evil.test', undefined],
  ['%2F%2Fevil.test', undefined],
  ['pokemon-db', undefined],
  ['/a%', undefined],
  ['', undefined],
  [undefined, undefined],
])('from %j leads back to %j', (raw, path) => {
  expect(safeDecodedFrom(raw)).toBe(path)
})

test('search values stay text on the way into the address and back', () => {
  const search = { q: '151', exact: 'false', tags: ['a', 'b'], note: 'a&b=c #%', empty: undefined }
  expect(parseSearch(stringifySearch(search))).toEqual({
    q: '151',
    exact: 'false',
    tags: ['a', 'b'],
    note: 'a&b=c #%',
  })
})

test('values outside a set fall back, comma lists drop their gaps', () => {
  expect(sanitizeSearchEnum('New', ['new', 'old'], 'old')).toBe('old')
  expect(parseCommaList('a,,b,')).toEqual(['a', 'b'])
  expect(parseCommaList(7)).toEqual([])
})
