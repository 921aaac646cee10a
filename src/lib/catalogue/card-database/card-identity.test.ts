/*
 * Checks the links and searches that lead from a card to its listings and to the sell wizard,
 * including the fallbacks for ids that would find too much or nothing.
 */
import { expect, test } from 'vitest'
import { listingsHref, listingsSearch, sellHref } from './card-identity'

test('the sell link contains only known details, in the form that the sell wizard uses', () => {
  expect(
    sellHref({
      game: 'pokemon',
      code: 'sv2a_ja-6',
      listing: { code: 'jp-SV2a-006', setName: '151', number: '006/165' },
      name: 'A & B',
      setCode: 'sv2a_ja',
      cardNumber: '006',
      rarity: '',
    }),
  ).toBe(
    '/sell?prefillGame=pokemon&prefillCode=jp-SV2a-006&prefillName=A+%26+B&prefillSet=151&prefillNumber=006%2F165',
  )
})

// The id is cut at its first underscore: OP05-119_SEC_2 becomes OP05-119, while _x becomes empty,
// so q is dropped. For Pokémon, sv2a_ja-205 leaves sv2a without a hyphen, so name and number are
// used.
test.each([
  [{ code: 'OP05-119_SEC_2', cardNumber: '119' }, '&q=OP05-119'],
  [{ code: 'sv2a_ja-6', listing: { code: 'jp-SV2a-006' } }, '&q=jp-SV2a-006'],
  [{ code: '_x' }, ''],
  [{ game: 'pokemon' as const, code: 'sv2a_ja-205', cardNumber: '205' }, '&q=Luffy+205'],
])('the listings of %o are searched with "%s"', (given, query) => {
  // The spread comes last so that a case can replace the default game.
  const card = { game: 'one_piece' as const, name: 'Luffy', ...given }
  expect(listingsHref(card)).toBe(`/browse?game=${card.game}${query}`)
})

test.each([
  ['base1-4', 'base1-4'],
  ['basep-4', 'basep-4'],
  ['prophecy-4', 'Nami'],
  ['me-4', 'Nami'],
  ['sealed:romance dawn:booster_box', 'Nami'],
  [undefined, 'Nami'],
])('the listings of card id %s are searched with "%s"', (cardId, q) => {
  expect(listingsSearch('one_piece', cardId, 'Nami')).toEqual({ game: 'one_piece', q })
})
