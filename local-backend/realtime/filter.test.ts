import { expect, test } from 'vitest'
import { matches, parseFilter } from './filter.ts'

test.each([
  ['status=eq.live', ['live'], ['sold', null]],
  ['status=neq.sold', ['live'], ['sold', null]],
  ['status=in.(live,"a, \\"b\\"")', ['live', 'a, "b"'], ['a']],
  ['status=gte.b', ['b', 'c'], ['a', null]],
  ['status=lt.b', ['a'], ['b']],
])('%s', (text, inside, outside) => {
  const filter = parseFilter(text)
  expect(inside.filter((status) => !matches(filter, { status }))).toEqual([])
  expect(outside.filter((status) => matches(filter, { status }))).toEqual([])
})

test.each(['status', 'status=like.a', 'status=eq.', 'status=eq.a,other=eq.b', 'a b=eq.c'])(
  '%s is refused rather than read wrongly',
  (text) => expect(() => parseFilter(text)).toThrow('not supported'),
)
