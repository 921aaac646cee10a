/*
 * Pins down how a listing's set name and card number become the slugs in its links, first for each
 * helper and then for the combined result.
 */
import { expect, test } from 'vitest'
import { extractCardNumberForSlug, findCardLinks, normalizeSetCodeForSlug } from './card-links'

// Leading zeros go only when the whole code is letters, digits and at most one more letter, so
// `swsh12pt5` keeps its form.
test.each([
  ['OP-01', 'op1'],
  ['SV08', 'sv8'],
  ['ST10', 'st10'],
  ['OP05a', 'op5a'],
  ['swsh12pt5', 'swsh12pt5'],
  ['Evolving Skies', 'evolvingskies'],
  ['ワンピース', ''],
  [null, ''],
])('set %s is %s', (name, code) => {
  expect(normalizeSetCodeForSlug(name)).toBe(code)
})

// The digits after the last hyphen win: 067, not the 108 before it.
test.each([
  ['OP01-001', '001'],
  ['001/165', '001'],
  [' ST10-005_p1 ', '005'],
  ['SFN/S108-067SP', '067'],
  ['promo', ''],
  [null, ''],
])('number %s is %s', (text, number) => {
  expect(extractCardNumberForSlug(text)).toBe(number)
})

test('a card leads to its hub, its market and its decks', () => {
  const listing = {
    title: 'Monkey.D.Luffy (Parallel)',
    game: 'one_piece',
    set_name: 'OP-01',
    card_number: 'OP01-001',
  }
  expect(findCardLinks(listing)).toMatchObject({
    card: { game: 'one-piece', slug: 'op1-001-monkey-d-luffy-parallel' },
    market: { params: { game: 'one_piece', slug: 'op1-001' }, search: { set: 'OP-01', num: 'OP01-001' } },
    decks: { game: 'one_piece', card: 'OP1-001' },
  })
  // The code comes from the number here, because the set name holds none.
  expect(findCardLinks({ ...listing, set_name: 'Romance Dawn' })?.card.slug).toMatch(/^op1-001-/)
  expect(findCardLinks({ ...listing, set_name: '—', card_number: '001' })).toBeNull()
})
