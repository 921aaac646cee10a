/*
 * Checks how a new listing's form fills itself in from the title, a picked card or a link, and
 * what `toListingRow` then stores. The form functions return a form that the next call takes, so
 * many cases chain them to imitate a seller's steps. What runs through them is precedence:
 * `handSet` and `fromTitle` travel with the form and decide whether a later suggestion may replace
 * a value.
 */
import { expect, test } from 'vitest'
import {
  applySuggestion,
  clearCard,
  EMPTY_SELL_FORM,
  pickCard,
  prefillCard,
  type SellForm,
  setByHand,
} from './sell-form'
import { toListingRow } from './sell-row'

/**
 * There is no `number` or `set_name`, so the card number comes from the code and the set name from
 * `set_code`.
 */
const moria = { code: 'OP09-093', name: 'Gecko Moria', set_code: 'OP09', rarity: 'SR', language: 'japanese' }

test('the title fills in what is empty, and what the seller has set stays', () => {
  const suggestion = { language: 'japanese', game: 'one_piece', rarity: 'Manga Rare' } as const
  // The rarity was not set by hand, but a filled field is enough to keep it. The language is
  // replaced although it is filled, because "english" is only the form's default.
  const filled = applySuggestion({ ...EMPTY_SELL_FORM, rarity: 'Promo' }, suggestion)
  expect(filled).toMatchObject({ language: 'japanese', game: 'one_piece', rarity: 'Promo' })
  expect(applySuggestion(filled, {})).toEqual(filled)

  // "4/1" is remembered in `fromTitle`. As the field still equals it, the longer "4/102" may take
  // its place.
  const halfTyped = applySuggestion(EMPTY_SELL_FORM, { cardNumber: '4/1' })
  expect(applySuggestion(halfTyped, { cardNumber: '4/102' }).cardNumber).toBe('4/102')
  const corrected = setByHand(halfTyped, 'cardNumber', '5/102')
  expect(applySuggestion(corrected, { cardNumber: '4/102' }).cardNumber).toBe('5/102')
  // The set name was there before the title said the same, so it is not recorded in `fromTitle`. A
  // later title therefore can't replace it.
  const named = applySuggestion({ ...EMPTY_SELL_FORM, setName: '151' }, { setName: '151' })
  expect(applySuggestion(named, { setName: 'Evolving Skies' }).setName).toBe('151')
  // Only set and number follow the title; a finish that it filled in stays.
  const foil = applySuggestion(EMPTY_SELL_FORM, { foilType: 'foil' })
  expect(applySuggestion(foil, { foilType: 'full_art' }).foilType).toBe('foil')

  // An emptied rarity that was set by hand is an answer too, so the suggestion must not fill it
  // again.
  const chosen = setByHand(setByHand(EMPTY_SELL_FORM, 'language', 'english'), 'rarity', '')
  expect(applySuggestion(chosen, suggestion)).toMatchObject({ language: 'english', rarity: '' })
})

test('picking a card fills in its details, and clearing it leaves the other fields', () => {
  // The finish belongs to the previous card and is reset, while the label type is left alone. The
  // code serves as card number as well, but appears only once in the title.
  const picked = pickCard({ ...EMPTY_SELL_FORM, foilType: 'foil', labelType: 'Black Label' }, moria)
  expect(picked).toMatchObject({
    title: 'Gecko Moria OP09-093 SR',
    setName: 'OP09',
    cardNumber: 'OP09-093',
    rarity: 'SR',
    language: 'japanese',
    foilType: '',
    labelType: 'Black Label',
  })
  expect(clearCard(picked)).toMatchObject({
    card: null,
    title: '',
    setName: '',
    rarity: '',
    language: 'japanese',
  })

  // The catalogue's spelling is compared in lower case with the value and short form of each
  // language. "JA" is first turned into "jp", and a language without a match becomes "other".
  const languageOf = (form: SellForm, language: string) => pickCard(form, { ...moria, language }).language
  const spellings = {
    french: 'other',
    EN: 'english',
    English: 'english',
    Japanese: 'japanese',
    JA: 'japanese',
  }
  for (const [spelt, language] of Object.entries(spellings))
    expect(languageOf(EMPTY_SELL_FORM, spelt)).toBe(language)
  expect(languageOf(setByHand(EMPTY_SELL_FORM, 'language', 'korean'), 'japanese')).toBe('korean')
})

// A suffix is dropped if each part is "1" or occurs in a rarity that isn't plain. "SR #2" contains
// both "SR" and "2", so `_SR_2` goes; the plain "SR" explains nothing, so the same suffix stays.
// Anything after a double underscore is cut first. The last code doesn't have the One Piece format
// and stays whole, but the card's own number wins as card number.
test.each([
  [{ ...moria, code: 'OP09-093_SR_2', rarity: 'SR #2' }, 'Gecko Moria OP09-093 SR #2', 'OP09-093'],
  [{ ...moria, code: 'OP09-093_P-SR_1', rarity: 'P-SR' }, 'Gecko Moria OP09-093 P-SR', 'OP09-093'],
  [{ ...moria, code: 'OP09-093_SP', rarity: 'SP' }, 'Gecko Moria OP09-093 SP', 'OP09-093'],
  [{ ...moria, code: 'OP09-093_SR' }, 'Gecko Moria OP09-093_SR SR', 'OP09-093_SR'],
  [{ ...moria, code: 'OP09-093_SR_2' }, 'Gecko Moria OP09-093_SR_2 SR', 'OP09-093_SR_2'],
  [{ ...moria, code: 'OP09-093__altArt' }, 'Gecko Moria OP09-093 SR', 'OP09-093'],
  [{ ...moria, code: 'OP09-093_P1' }, 'Gecko Moria OP09-093_P1 SR', 'OP09-093_P1'],
  [{ code: 'cel25c-4_A', name: 'Charizard', number: '4/25' }, 'Charizard cel25c-4_A 4/25', '4/25'],
])('the title of $code has its suffix only if that says something new', (card, title, cardNumber) => {
  expect(pickCard(EMPTY_SELL_FORM, card)).toMatchObject({ title, cardNumber })
})

test('a link fills in its card once, and only when it names game and code', () => {
  // Without a name in the link, the code stands in for it, and the title doesn't repeat it.
  const link = { prefillGame: 'pokemon', prefillCode: 'base1-4', prefillSet: 'Base', prefillNumber: '4/102' }
  const filled = prefillCard(EMPTY_SELL_FORM, link)
  expect(filled).toMatchObject({
    category: 'singles',
    game: 'pokemon',
    setName: 'Base',
    title: 'base1-4 4/102',
  })
  // `toBe` demands the very same object: a form that already has a card or game is returned
  // untouched.
  expect(prefillCard(filled, { ...link, prefillCode: 'base1-5' })).toBe(filled)
  expect(prefillCard(EMPTY_SELL_FORM, { prefillGame: 'pokemon' })).toBe(EMPTY_SELL_FORM)
})

test('the row holds only what belongs to the category', () => {
  const everything = {
    ...pickCard(EMPTY_SELL_FORM, moria),
    game: 'one_piece',
    price: '950',
    quantity: '1500',
    gradingCompany: 'PSA',
    sealedProductType: 'tin',
    terms: { ...EMPTY_SELL_FORM.terms, shipping_notes: ' ₱150 ', meetup_locations: ['Cebu'] },
  }
  const rowOf = (category: string) => toListingRow({ ...everything, category }, 'me')
  // Spread first in each expectation, so a category lists just its own columns and all others here
  // must be null.
  const none = {
    set_name: null,
    card_number: null,
    rarity: null,
    grading_company: null,
    sealed_product_type: null,
  }
  expect(rowOf('singles')).toMatchObject({
    ...none,
    set_name: 'OP09',
    card_number: 'OP09-093',
    rarity: 'SR',
    price: 950,
    quantity_total: 999,
    shipping_notes: '₱150',
    meetup_locations: [],
  })
  expect(rowOf('slabs')).toMatchObject({ ...none, grading_company: 'PSA' })
  expect(rowOf('sealed')).toMatchObject({ ...none, set_name: 'OP09', sealed_product_type: 'tin' })
  expect(rowOf('accessories')).toMatchObject(none)
})

test('a picked card is stored with the game that it was picked for', () => {
  // `pickCard` copies the form's game into the card, so the game must be set before the call.
  // Changing it afterwards leaves `picked_game` as it was.
  const form = { ...pickCard({ ...EMPTY_SELL_FORM, game: 'one_piece' }, moria), category: 'slabs' }
  const picked = { picked_card: 'OP09-093', picked_game: 'one_piece' }
  expect(toListingRow(form, 'me')).toMatchObject(picked)
  expect(toListingRow({ ...form, game: 'pokemon' }, 'me')).toMatchObject(picked)
  expect(toListingRow({ ...form, category: 'sealed' }, 'me')).toMatchObject({ picked_card: null })
})

test('a reference counts only for the game it was looked up for', () => {
  const reference = { game: 'one_piece', card_id: 'OP09-093', php: 400 } as SellForm['reference']
  // The card is picked while the form has no game, so each case below supplies one.
  const form = { ...pickCard(EMPTY_SELL_FORM, moria), category: 'singles', reference }
  const isKept = (answers: Partial<SellForm>) =>
    toListingRow({ ...form, ...answers }, 'me').market_reference_enabled
  expect(isKept({ game: 'one_piece' })).toBe(true)
  expect(isKept({ game: 'one_piece', isReferenceAttached: false })).toBe(false)
  expect(isKept({ game: 'mtg' })).toBe(false)
})
