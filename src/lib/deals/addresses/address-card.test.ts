import { expect, test } from 'vitest'
import { formatAddressCardText, formatAddressLines, mapSearchUrl } from './address-card'

const card = {
  label: 'Home',
  full_name: 'Vor Izeri',
  contact_number: '0917 000 0000',
  address_line: 'Unit #5',
  city: 'Pasig',
  province: null,
  postal_code: '1600',
}

test('a card reads as four lines, two lines and a map search', () => {
  expect(formatAddressCardText(card)).toBe(
    'Shipping Details (Home)\nName: Vor Izeri\nContact: 0917 000 0000\nAddress: Unit #5, Pasig, 1600',
  )
  expect(formatAddressLines(card)).toBe('Unit #5\nPasig, 1600')
  expect(mapSearchUrl(card)).toMatch(/\?api=1&query=Unit%20%235%2C%20Pasig%2C%201600$/)
})

test('what is missing leaves no bracket, comma or "null" behind', () => {
  const bare = { ...card, label: '', full_name: null, city: '', postal_code: null }
  expect(formatAddressCardText(bare)).toBe(
    'Shipping Details\nName: \nContact: 0917 000 0000\nAddress: Unit #5',
  )
  expect(formatAddressLines(bare)).toBe('Unit #5')
  expect(mapSearchUrl({ ...bare, address_line: null })).toBeNull()
})
