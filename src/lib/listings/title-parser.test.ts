import { expect, test } from 'vitest'
import { parseTitle, type TitleSuggestion } from './title-parser'
import { buildCanonicalTitle, summarizeSuggestion } from './title-texts'

const SPECIAL = 'Special Illustration Rare'

const TITLES: [title: string, suggestion: TitleSuggestion, summary: string, canonical: string | null][] = [
  [
    'Manga Shanks OP01 JP',
    { game: 'one_piece', setCode: 'OP01', language: 'japanese', rarity: 'Manga Rare', category: 'singles' },
    'One Piece • Manga Rare • Japanese • OP01',
    'Shanks — Manga Rare · OP01 (JP)',
  ],
  [
    'Pikachu ex SIR 4/102 jp',
    { game: 'pokemon', cardNumber: '4/102', language: 'japanese', rarity: SPECIAL, category: 'singles' },
    'Pokémon • Special Illustration Rare • Japanese • #4/102',
    'Pikachu EX — Special Illustration Rare · #4/102 (JP)',
  ],
  [
    'Charizard SAR Obsidian Flames',
    { game: 'pokemon', setName: 'Obsidian Flames', rarity: SPECIAL, category: 'singles' },
    'Pokémon • Special Illustration Rare • Obsidian Flames',
    'Charizard Obsidian Flames — Special Illustration Rare · Obsidian Flames',
  ],
  ['Space Cowboy Holo', { foilType: 'holo' }, '', 'Space Cowboy'],
  ['PSA 10 Charizard Base Set', { game: 'pokemon', category: 'slabs' }, 'Pokémon', null],
  ['charizard ex', { game: 'pokemon' }, 'Pokémon', null],
  ['Ultra Pro Eevee deck box', { game: 'pokemon' }, 'Pokémon', null],
  [
    'Pokémon Mew 151/198',
    { game: 'pokemon', cardNumber: '151/198', category: 'singles' },
    'Pokémon • #151/198',
    'Pokémon Mew — #151/198',
  ],
  [
    'Charizard Hyper Rare',
    { game: 'pokemon', rarity: 'Mega Hyper Rare', foilType: 'rainbow', category: 'singles' },
    'Pokémon • Mega Hyper Rare',
    'Charizard Rare — Mega Hyper Rare',
  ],
  ['Black Lotus MTG sr', { game: 'mtg' }, 'Magic', 'Black Lotus Mtg'],
  [
    'Pokemon 151 ETB',
    { game: 'pokemon', setName: '151', category: 'sealed' },
    'Pokémon • 151',
    'Pokemon 151 Etb — 151',
  ],
  [
    'Luffy OP05-119 Alt Art',
    {
      game: 'one_piece',
      setCode: 'OP05',
      rarity: 'Special Card',
      foilType: 'alternate_art',
      category: 'singles',
    },
    'One Piece • Special Card • OP05',
    'Luffy -119 — Special Card · OP05',
  ],
  ['Zoro 日本語', { game: 'one_piece', language: 'japanese' }, 'One Piece • Japanese', 'Zoro 日本語 (JP)'],
  [
    'Shanks OP01日本',
    { game: 'one_piece', setCode: 'OP01', category: 'singles' },
    'One Piece • OP01',
    'Shanks 日本 — OP01',
  ],
  [
    'pokemon terastal mega-dream',
    { game: 'pokemon', setName: 'Terastal Festival' },
    'Pokémon • Terastal Festival',
    'Pokemon Terastal Mega-dream — Terastal Festival',
  ],
  ['', {}, '', null],
  ['  ', {}, '', null],
]

test.each(TITLES)('%j', (title, suggestion, summary, canonical) => {
  const parsed = parseTitle(title)
  expect(parsed).toStrictEqual(suggestion)
  expect(summarizeSuggestion(parsed)).toBe(summary)
  expect(buildCanonicalTitle(title, parsed)).toBe(canonical)
  // An accepted proposal leads to no further proposal.
  if (canonical) expect(buildCanonicalTitle(canonical, parseTitle(canonical))).toBeNull()
})

test.each<[title: string, part: TitleSuggestion]>([
  ['Umbreon EVS 004 / 102', { setName: 'Evolving Skies', cardNumber: '004/102' }],
  ['Lugia tef-jp', { setName: 'Terastal Festival', language: 'japanese' }],
  ['Pikachu S-Chinese', { language: 'chinese_simplified' }],
  ['Elsa asia-en Secret Rare', { language: 'asian_english', rarity: 'Secret Rare' }],
  ['Luffy bgs9.5', { category: 'slabs' }],
  ['ST10 Starter Deck Box', { category: 'sealed' }],
  ['Pokémon ex Battle Deck Box', { category: 'sealed' }],
  ['Glaceon, Pokémon', { game: 'pokemon' }],
  ['Zoroark', { game: 'pokemon' }],
  ['ACE SPEC', { game: 'pokemon' }],
  ['Zoros', { game: 'one_piece' }],
  ['Charmander SV151', { game: 'pokemon', setName: '151' }],
  ['Pokémon MEW 199/165', { setName: '151' }],
  ['Blastoise ex 200/165 MEW', { setName: '151' }],
  ['LF Mew ex 151/165', { game: 'pokemon', setName: '151' }],
])('the title %j also contains %o', (title, part) => {
  expect(parseTitle(title)).toMatchObject(part)
})

test.each(['constructor', '1234/102', 'OP05119', '__proto__ toString'])('%j contains no details', (title) => {
  expect(parseTitle(title)).toStrictEqual({})
})
