import { expect, test } from 'vitest'
import { GAMES, ONE_PIECE_RARITIES, POKEMON_RARITIES, RARITIES, RIFTBOUND_RARITIES } from '@/data/marketplace'
import { getRaritiesForGame, labelOf } from './labels'

test.each([
  ['mtg', 'Magic: The Gathering'],
  ['yugioh', 'yugioh'],
  [null, ''],
])('the label of %s is "%s"', (value, label) => {
  expect(labelOf(GAMES, value)).toBe(label)
})

test.each([
  ['pokemon', POKEMON_RARITIES],
  ['one_piece', ONE_PIECE_RARITIES],
  ['riftbound', RIFTBOUND_RARITIES],
  ['gundam', RARITIES],
  ['Pokemon', RARITIES],
  ['', RARITIES],
])('%j has its own rarities or the common ones', (game, rarities) => {
  expect(getRaritiesForGame(game)).toBe(rarities)
})
