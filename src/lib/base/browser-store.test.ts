import { afterEach, expect, test, vi } from 'vitest'
import { stubBrowserStorage } from '../../../tests/browser-storage.ts'
import { browserList, browserMap, browserStore } from './browser-store'

afterEach(() => vi.unstubAllGlobals())

const isNumber = (value: unknown) => typeof value === 'number'
const count = browserStore('count', () => 1, isNumber)

test.each(['', '{broken', '"two"', 'null'])('%j reads as the fallback', (text) => {
  stubBrowserStorage().items.set('count', text)
  expect(count.read()).toBe(1)
})

test('nothing is stored on the server, and a write to a full storage fails', () => {
  count.write(2)
  expect(count.read()).toBe(1)
  stubBrowserStorage().isFull = true
  expect(() => count.write(2)).toThrow()
  expect(count.tryWrite(2)).toBe(false)
})

test('an invalid item does not discard the others, and any text can be a key', () => {
  const { items } = stubBrowserStorage()
  items.set('list', '[1, null, 2]').set('map', '{"__proto__": 1, "spoilt": null}')
  expect(browserList('list', isNumber).read()).toEqual([1, 2])

  const map = browserMap<number>('map', isNumber)
  expect(map.read().get('constructor')).toBeUndefined()
  map.write(map.read().set('constructor', 2))
  expect(items.get('map')).toBe('{"__proto__":1,"constructor":2}')
})
