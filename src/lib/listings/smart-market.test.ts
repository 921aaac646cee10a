import { expect, test } from 'vitest'
import {
  formatPriceRange,
  isMarketActive,
  isStrongReference,
  resolveCardReference,
  summarizeMarket,
} from './smart-market'

const active = (price: number) => ({ price, status: 'approved', sale_confirmation_status: null })
const sale = (price: number) => ({ price, status: 'sold', sale_confirmation_status: 'verified' })

test('a field of the form wins over the title, also when it is empty', () => {
  const suggestion = { game: 'one_piece', setCode: 'OP05', cardNumber: '4/102' } as const
  const fromTitle = resolveCardReference(suggestion, { game: '' })
  expect(fromTitle).toEqual({ game: 'one_piece', setName: 'OP05', cardNumber: '4/102' })
  expect(isStrongReference(fromTitle)).toBe(true)
  expect(isStrongReference(resolveCardReference(suggestion, { setName: ' ' }))).toBe(false)
})

test('the market is summed up from priced listings and the 25 newest sales', () => {
  const sales = Array.from({ length: 30 }, (_, index) => sale(1000 + index))
  expect(summarizeMarket([...sales, active(500), active(900), active(0)])).toEqual({
    activeCount: 2,
    activeMin: 500,
    activeMax: 900,
    verifiedCount: 25,
    verifiedMin: 1000,
    verifiedMax: 1024,
  })
  expect(summarizeMarket([])).toMatchObject({ activeCount: 0, activeMin: null, verifiedMax: null })
})

test('five listings or three sales make an active market, in games with card pages', () => {
  const listings = summarizeMarket(Array(5).fill(active(500)))
  expect(isMarketActive('pokemon', listings)).toBe(true)
  expect(isMarketActive('mtg', listings)).toBe(false)
  expect(isMarketActive('pokemon', summarizeMarket(Array(4).fill(active(500))))).toBe(false)
  expect(isMarketActive('one_piece', summarizeMarket(Array(3).fill(sale(500))))).toBe(true)
})

test('one price needs no range', () => {
  expect(formatPriceRange(500, 900)).toBe('₱500 – ₱900')
  expect(formatPriceRange(1200, 1200)).toBe('₱1,200')
})
