/*
 * Pins down how typed card codes become catalogue keys, and how a catalogue row becomes a card.
 * Both functions depend on their argument alone, so nothing is mocked.
 */
import { expect, test } from 'vitest'
import { type DozadCardColumns, dozadCardToNormalized, normalizeCardCode } from './dozad-cards'

// "OP13002" shows the greedy match: the set takes three digits and leaves two. "P-001" and "OP1-1"
// are too short for the pattern and pass through as typed. So does "OP01-001_P1", because an
// underscore is a word character and leaves no word boundary after the number.
test.each([
  ['op05-117', 'OP05-117'],
  ['OP05 117', 'OP05-117'],
  ['OP05 - 117', 'OP05-117'],
  ['OP05–117', 'OP05-117'],
  ['OP05-117 Luffy', 'OP05-117'],
  ['EB01-01', 'EB01-01'],
  ['OP1-1', 'OP1-1'],
  ['P-001', 'P-001'],
  ['OP01-001_P1', 'OP01-001_P1'],
  ['foo bar', 'FOO-BAR'],
  ['OP13002', 'OP130-02'],
  ['  ', ''],
  [null, ''],
])('the catalogue key of %j is %j', (typed, key) => {
  expect(normalizeCardCode(typed)).toBe(key)
})

test('a catalogue row becomes a card, with our own copy of the image first', () => {
  const row: DozadCardColumns = {
    code: 'OP01-001',
    name: 'Roronoa Zoro',
    set_code: 'OP01',
    type: 'Leader',
    cost: null,
    color: 'Red',
    counter: null,
    power: 5000,
    rarity: 'L',
    traits: ['Straw Hat Crew', 'Supernovas'],
    effect: null,
    image_url: 'https://cards.example/zoro.png',
    holvane_image_url: 'https://ours.example/zoro.webp',
  }
  expect(dozadCardToNormalized(row)).toMatchObject({
    cardCode: 'OP01-001',
    family: 'Straw Hat Crew / Supernovas',
    image: 'https://ours.example/zoro.webp',
    imageUrl: 'https://ours.example/zoro.webp',
  })
  // Joining no traits gives an empty string, which must come out as `null`.
  expect(dozadCardToNormalized({ ...row, traits: [], holvane_image_url: null })).toMatchObject({
    family: null,
    image: 'https://cards.example/zoro.png',
    imageUrl: 'https://cards.example/zoro.png',
    holvaneImageUrl: null,
  })
})
