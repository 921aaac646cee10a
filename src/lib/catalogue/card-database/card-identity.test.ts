import { expect, test } from 'vitest'
import { listingsHref, sellHref } from './card-identity'

test('the sell link holds only what the card has, under the code that the market reference knows', () => {
  expect(
    sellHref({
      game: 'pokemon',
      code: 'sv2a_ja-6',
      listingCode: 'jp-SV2a-006',
      name: 'A & B',
      setCode: '',
      setName: '151',
    }),
  ).toBe('/sell?prefillGame=pokemon&prefillCode=jp-SV2a-006&prefillName=A+%26+B&prefillSet=151')
})

test.each([
  [{ code: 'OP05-119_SEC_2' }, '&q=OP05-119'],
  [{ code: 'OP05-119_SEC_2', cardNumber: '119' }, '&q=119'],
  [{ code: '_x' }, ''],
])('the listings of %o are searched with "%s"', (card, query) => {
  expect(listingsHref({ game: 'one_piece', name: 'Luffy', ...card })).toBe(`/browse?game=one_piece${query}`)
})
