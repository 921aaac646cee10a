import { expect, test } from 'vitest'
import { readGameSlug, readMarketSlug } from './slug-card'

test.each([
  ['one-piece', 'op1-025-roronoa-zoro-op01-025-sr-sr', 'Roronoa Zoro'],
  ['one-piece', 'op09-093-gecko-moria', 'Gecko Moria'],
  ['gundam', 'gd01-24-ii-gd01-024-c', 'Gd01 24'],
  ['one-piece', 'op04-118-vivi', 'Vivi'],
  ['pokemon', 'sv3pt5-25-pikachu-sv3pt5-25-25-common', 'Pikachu'],
  ['pokemon', 'stars-03-charizard-v-swsh9tg-tg03-tg03-30-rare', 'Charizard'],
  ['pokemon', 'baseset-4-charizard', 'Charizard'],
  ['pokemon', 'evolvingskies-215-umbreon-vmax-215-203', 'Umbreon Vmax'],
  ['riftbound', 'origins-301-jinx-loose-cannon-ogn-301-301-298-epic', 'Jinx Loose Cannon'],
])('the %s slug %s names %s', (game, slug, name) => {
  expect(readGameSlug(game, slug).displayName).toBe(name)
})

test.each([
  ['黒炎の支配者-134-108', '黒炎の支配者', '134/108'],
  ['ポケモンカード151-205-165', 'ポケモンカード151', '205/165'],
  ['pokémon go-10-71', 'Pokémon Go', '10/71'],
  ['151-151-165', '151', '151/165'],
])('the key %s names the set %s and the number %s', (slug, setName, cardNumber) => {
  expect(readMarketSlug(encodeURIComponent(slug)).key).toEqual({ setName, cardNumber })
})

test('the slug of a reprint finds the reprint, not another card with the same number', () => {
  const slug = 'celebrationsclassiccollection-15-rocket-s-zapdos-cel25c-15-a3-15-25-rare'
  expect(readGameSlug('pokemon', slug)).toMatchObject({ pokemonId: 'cel25c-15_a3', cardNumber: '15/25' })
})
