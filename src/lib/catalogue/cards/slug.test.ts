import { expect, test } from 'vitest'
import { gameLabel, parseCardSlug, parseSlug, prettyFromSlug } from './slug'

test.each([
  ['charizard-ex-sv3-125-197', 'SV3', '125/197', 'Charizard Ex'],
  ['pikachu-25', undefined, '25', 'Pikachu'],
  ['mew-5', undefined, undefined, 'Mew'],
  ['op01-001-luffy', 'OP01', '001', 'Luffy'],
  ['op01-001', 'OP01', '001', 'Op01 001'],
  ['sv3-charizard-op01-001', 'SV3', '001', 'Charizard Op01'],
  ['123', undefined, '123', '123'],
  ['pikachu%20ex,SV3 125', 'SV3', '125', 'Pikachu Ex'],
  ['100%-luffy', undefined, '100', 'Luffy'],
  ['!?', undefined, undefined, ''],
])('the market hub reads %s', (slug, setCode, cardNumber, displayName) => {
  expect(parseSlug(slug)).toMatchObject({ setCode, cardNumber, displayName })
})

test.each([
  ['monkey-d-luffy-op01-001', 'OP01', '001', 'Monkey Luffy'],
  ['op05-luffy-119', 'OP05', '119', 'Luffy'],
  ['luffy-5', undefined, '5', 'Luffy'],
  ['sv3-charizard-op01-001', 'OP01', '001', 'Sv3 Charizard'],
  ['25-luffy-op01', 'OP01', '25', 'Luffy'],
  ['op01-001', 'OP01', '001', 'Op01 001'],
])('the hub of a game reads %s', (slug, setCode, cardNumber, displayName) => {
  expect(parseCardSlug(slug)).toMatchObject({ setCode, cardNumber, displayName })
})

test.each([
  ['red-luffy-op01', 'Red Luffy OP01'],
  ['st01a-deck', 'St01a Deck'],
  ['red%20luffy', 'Red luffy'],
  ['50%-aggro', '50% Aggro'],
  ['3f2b8c1e-9a4d-4f6b-8e21-0c5d7a9b1e3f', 'Public Deck'],
])('the deck %s is called %s', (slug, name) => {
  expect(prettyFromSlug(slug)).toBe(name)
})

test('games are labelled with their usual names', () => {
  expect(['one_piece', 'Pokemon', 'op'].map(gameLabel)).toEqual(['One Piece', 'Pokémon', 'op'])
})
