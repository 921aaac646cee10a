/*
 * Checks which detail fields an item asks for, and what each step of the form reports as missing.
 * The first table goes through `askedFields` by category and game. The second puts a few answers
 * on top of the empty form and compares the names that `findMissing` returns, including their
 * order.
 */
import { expect, test } from 'vitest'
import type { ListingPhoto } from '@/lib/listings/photos/listing-photos'
import { askedFields, findMissing } from './sell-fields'
import { EMPTY_SELL_FORM, type SellForm } from './sell-form'

const common = ['condition']
const grading = ['gradingCompany', 'grade', 'certNumber', 'slabCondition']

// Singles and slabs of a game with official cards ask for `card` in place of `title`. Such singles
// also skip set name, number and rarity, which the picked card provides.
test.each([
  ['singles', 'pokemon', [...common, 'card', 'language'], ['foilType']],
  ['singles', 'mtg', [...common, 'title', 'language', 'setName', 'rarity'], ['cardNumber', 'foilType']],
  ['slabs', 'lorcana', [...common, 'card', 'language', ...grading], ['labelType']],
  ['slabs', 'others', [...common, 'title', 'language', ...grading], ['labelType']],
  [
    'sealed',
    'pokemon',
    [...common, 'title', 'language', 'setName', 'sealedProductType', 'sealCondition'],
    [],
  ],
  ['accessories', 'pokemon', [...common, 'title'], []],
])('the required and optional fields for %s of %s', (category, game, required, optional) => {
  const asked = Object.entries(askedFields({ category, game }))
  const withNeed = (need: string) => asked.filter(([, it]) => it === need).map(([field]) => field)
  // Both sides are sorted because the order of the fields doesn't matter here.
  expect(withNeed('required').sort()).toEqual(required.sort())
  expect(withNeed('optional').sort()).toEqual(optional.sort())
})

const front = { role: 'front' } as ListingPhoto
const back = { role: 'back' } as ListingPhoto
/**
 * The price is valid, so only the floor can be missing in the rows that use this.
 */
const live = { pricingMode: 'market_linked', updateMode: 'live_auto_update', price: '100' } as const

// The empty form already has a condition and a language, so the details rows lack only a title or
// a card. A title of one space counts as blank.
test.each<[Parameters<typeof findMissing>[0], Partial<SellForm>, ListingPhoto[], string[]]>([
  ['photos', {}, [], ['front photo']],
  ['photos', {}, [front], []],
  ['photos', { category: 'slabs' }, [front], ['back photo']],
  ['photos', { category: 'slabs' }, [front, back], []],
  ['category', {}, [], ['category']],
  ['game', { game: 'tarot' }, [], ['game']],
  ['details', { category: 'accessories', title: ' ' }, [], ['title']],
  ['details', { category: 'singles', game: 'gundam' }, [], ['card']],
  [
    'details',
    { category: 'singles', game: 'gundam', card: { code: 'GD01-001', name: 'Gundam', game: 'gundam' } },
    [],
    [],
  ],
  ['price', { price: '0' }, [], ['price']],
  ['price', { price: '1e12' }, [], ['price']],
  ['price', { price: '24500.50' }, [], []],
  ['price', { ...live, minFloor: '0' }, [], ['minimum price floor']],
  ['price', { ...live, minFloor: '50' }, [], []],
  ['review', {}, [], []],
])('the step %s with %j names what is missing', (step, answers, photos, missing) => {
  // The first photo doubles as the thumbnail, so no row with photos reports a missing thumbnail.
  const pictures = { photos, thumbnail: photos[0] }
  expect(findMissing(step, { ...EMPTY_SELL_FORM, ...answers }, pictures)).toEqual(missing)
})
