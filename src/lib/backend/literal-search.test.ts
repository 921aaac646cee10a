import { expect, test } from 'vitest'
import { containsText } from './literal-search'

test.each([
  ['Mew', {}, 'name.ilike."%Mew%"'],
  ['Mew', { inLowerCase: true }, 'name.like."%mew%"'],
  ['-25', { atEnd: true }, 'name.ilike."%-25"'],
  ['100%_\\', {}, String.raw`name.ilike."%100\\%\\_\\\\%"`],
  ["Lillie's", {}, `or(name.ilike."%Lillie's%",name.ilike."%Lillie’s%")`],
  ['a"b', {}, String.raw`name.ilike."%a\"b%"`],
  ['*1', { atEnd: true }, String.raw`name.imatch."\\*1$"`],
])('a search for %j with the options %j becomes %s', (text, options, condition) => {
  expect(containsText('name', text, options)).toBe(condition)
})
