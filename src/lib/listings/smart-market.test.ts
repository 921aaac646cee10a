import { expect, test } from 'vitest'
import {
  formatPriceRange,
  isMarketActive,
  isStrongReference,
  resolveCardReference,
  summarizeMarket,
} from './smart-market'

test('a field of the form wins over the title, also when it is empty', () => {
  const suggestion = { game: 'one_piece', setCode: 'OP05', cardNumber: '4/102' } as const
  const fromTitle = resolveCardReference(suggestion, { game: '' })
  expect(fromTitle).toEqual({ game: 'one_piece', setName: 'OP05', cardNumber: '4/102' })
  expect(isStrongReference(fromTitle)).toBe(true)
  expect(isStrongReference(resolveCardReference(suggestion, { setName: ' ' }))).toBe(false)
})

test('the market summary ignores listings without a price', () => {
  expect(summarizeMarket([500, 900, 0], [1000])).toEqual({
    activeCount: 2,
    activeMin: 500,
    activeMax: 900,
    verifiedCount: 1,
    verifiedMin: 1000,
    verifiedMax: 1000,
  })
  expect(summarizeMarket([], [])).toMatchObject({ activeCount: 0, activeMin: null, verifiedMax: null })
})

test('five listings or three sales make an active market, in games with card pages', () => {
  const listings = summarizeMarket(Array(5).fill(500), [])
  expect(isMarketActive('pokemon', listings)).toBe(true)
  expect(isMarketActive('mtg', listings)).toBe(false)
  expect(isMarketActive('pokemon', summarizeMarket(Array(4).fill(500), []))).toBe(false)
  expect(isMarketActive('one_piece', summarizeMarket([], Array(3).fill(500)))).toBe(true)
})

test('one price needs no range', () => {
  expect(formatPriceRange(500, 900)).toBe('₱500 – ₱900')
  expect(formatPriceRange(1200, 1200)).toBe('₱1,200')
})
