/*
 * Pins down the exact strings that `describeCard` and `cardHubHref` build for each game, from
 * plain values and without a database.
 */
import { expect, test } from 'vitest'
import { cardHubHref, describeCard } from './card-texts'

// A null rarity leaves no stray separator, and 7980.4 is rounded and grouped to ¥7,980.
test.each([
  ['pokemon', { set_name: 'Base', number: '4/102', rarity: null }, 'Base · 4/102'],
  ['gundam', { rarity: 'LR+ · Parallel', preview_jpy: 7980.4 }, 'X-1 · LR+ · Parallel · ¥7,980'],
  ['riftbound', { printed_number: '001/298', domain: 'Fury', type: 'Unit' }, 'X-1 · 001/298 · Fury · Unit'],
  ['lorcana', { set_name: 'TFC', number: '7', variantKey: 'coldFoil' }, 'TFC · #7 · coldFoil'],
  ['one_piece', { rarity: 'SR', preview_jpy: null }, 'X-1 · SR'],
])('a card of %s is told apart by its details', (game, details, line) => {
  expect(describeCard(game, { code: 'X-1', name: 'Card', ...details })).toBe(line)
})

// Only the One Piece code loses its suffix and is put in lower case. A game without a card page
// gives null.
test.each([
  ['pokemon', 'swsh4-25', '/pokemon/card/swsh4-25'],
  ['gundam', 'GD01-001', '/gundam-db/cards/GD01-001'],
  ['riftbound', 'OGN-296', '/riftbound-db/card/OGN-296'],
  ['lorcana', 'TFC-7', '/lorcana-db/card/TFC-7'],
  ['lorcana', 'TFC-7__cold foil', '/lorcana-db/card/TFC-7?variant=cold%20foil'],
  ['one_piece', 'OP09-093_SR_2', '/card/one_piece/op09-093'],
  ['mtg', 'X', null],
])('the page of the %s card %s is %s', (game, code, href) => {
  expect(cardHubHref(game, code)).toBe(href)
})
