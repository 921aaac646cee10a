/*
 * Checks that viewDeck takes isOnePiece from the deck's format: the address is 'one-piece' in each
 * case, yet PKM still gives false.
 */
import { expect, test } from 'vitest'
import type { EcoDeckDetail } from '@/lib/catalogue/ecosystem/deck-detail'
import { viewDeck } from './deck-view'

test.each([
  ['OP', true],
  ['ST', true],
  ['Mixed', true],
  ['PKM', false],
])('a deck of format %s is a One Piece deck: %s', (format, isOnePiece) => {
  const deck = { format, cards: [] as unknown, unknownCodes: [] as unknown } as EcoDeckDetail
  expect(viewDeck(deck, 'one-piece').isOnePiece).toBe(isOnePiece)
})
