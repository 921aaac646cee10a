/*
 * Pins how typed card numbers are parsed, how printed numbers are written, and how a loaded card
 * is matched against the search text.
 */
import { expect, test } from 'vitest'
import { cardMatchesNumberQuery, formatPrintedNumber, parseCardNumberQuery } from './pokemon-card-number'

test.each([
  ['25/102', ['25', '025'], ['102']],
  ['#4 / 7', ['4', '04', '004'], ['7', '07', '007']],
  ['025', ['25', '025'], []],
  ['004', ['4', '004', '04'], []],
  ['SV1-25', ['25', '025'], []],
  ['12345', ['1234'], []],
  ['1 2', ['1', '01', '001'], []],
  ['pikachu', [], []],
  ['tg05', [], []],
  [' ', [], []],
  ['#-', [], []],
])('%j is the number %j of a set of %j', (query, numberForms, setTotalForms) => {
  // The two flags follow from the lists: a text is like a number when it has number forms, and in
  // collector format when it has set forms too. "12345" yields 1234, since at most four digits are
  // read.
  expect(parseCardNumberQuery(query)).toMatchObject({
    numberForms,
    setTotalForms,
    isNumberLike: numberForms.length > 0,
    isCollectorFormat: setTotalForms.length > 0,
  })
})

test.each([
  ['Base', '4', '4/70'],
  ['Crown Zenith Galarian Gallery', 'GG44', 'GG44/GG70'],
  ['Generations', 'RC25', 'RC25'],
  ['Scarlet & Violet Black Star Promos', '85', '85'],
])('the number of a card of %s, %s, is shown as %s', (set_name, number, printed) => {
  expect(formatPrintedNumber({ set_name, number }, 70)).toBe(printed)
})

test.each(['flabebe', 'フラベベ', '#86/102', 'sv6-86'])('a loaded Japanese card is found by %j', (typed) => {
  // The id contains "_ja", so "sv6-86" isn't part of it, but the number 86 still equals that of
  // "086".
  const card = { name: 'フラベベ', name_en: 'Flabébé', scrydex_id: 'sv6_ja-86', number: '086' }
  expect(cardMatchesNumberQuery(card, parseCardNumberQuery(typed), typed)).toBe(true)
})
