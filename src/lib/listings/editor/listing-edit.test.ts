/*
 * Checks the rules for saving an edited listing, from the filled form to the columns that are
 * written. The cases share one stored listing and the form made from it, and each overrides only
 * the values it is about. The expected field order and review rules also apply to the database
 * functions named in the code, so a change here concerns those too.
 */
import { expect, test } from 'vitest'
import type { EditedListing } from './edited-listing-queries'
import {
  fillEditForm,
  findNewPlaces,
  listChangedFields,
  needsReview,
  pickChanges,
  toColumns,
} from './listing-edit'

/**
 * The null language matters: the form shows it as English, but an edit of another field must not
 * write it. Of 5 copies, 2 are sold and 2 are available.
 */
const stored = {
  title: 'Charizard',
  price: 1000,
  description: 'Mint',
  category: 'slabs',
  game: 'pokemon',
  condition: 'near_mint',
  language: null,
  location: null,
  shipping_available: true,
  meetup_available: false,
  shipping_notes: null,
  grading_company: 'PSA',
  grade: '10',
  quantity_available: 2,
  quantity_total: 5,
  quantity_sold: 2,
} as EditedListing
/**
 * The links must be null rather than absent. `pickChanges` compares strictly, so an undefined link
 * would differ from the null that an empty field gives, and would be written.
 */
const listing = { ...stored, ...nullReferences() }

function nullReferences() {
  return {
    ref_collectr_url: null,
    ref_ebay_url: null,
    ref_pricecharting_url: null,
    ref_yuyutei_url: null,
    ref_custom_note: null,
  }
}

const untouched = { isVariantChanged: false, arePhotosChanged: false }
const form = fillEditForm(listing)

test('changed fields are named in one order, whatever was changed first', () => {
  // The title is compared without outer spaces and the price as a number, so "1000.00" equals
  // 1000.
  expect(listChangedFields({ ...form, title: ' Charizard ', price: '1000.00' }, listing, untouched)).toEqual(
    [],
  )
  // Every field differs from the stored listing. The quantity does too, but it isn't part of the
  // edit history and must not be named.
  const everything = {
    title: 'Blastoise',
    price: '5',
    description: '',
    category: 'singles',
    game: 'mtg',
    condition: 'damaged',
    language: 'korean',
    location: 'Cebu',
    shipping_available: false,
    meetup_available: true,
    shipping_notes: 'LBC',
    grading_company: 'BGS',
    grade: '9',
    quantity: '7',
    ref_collectr_url: 'a',
    ref_ebay_url: 'b',
    ref_pricecharting_url: 'c',
    ref_yuyutei_url: 'd',
    ref_custom_note: 'e',
  }
  expect(
    listChangedFields(everything, listing, { isVariantChanged: true, arePhotosChanged: true }).join(' '),
  ).toBe(
    'title price description category game condition language location shipping_available meetup_available ' +
      'shipping_notes grading_company grade market_reference_variant ref_collectr_url ref_ebay_url ' +
      'ref_pricecharting_url ref_yuyutei_url ref_custom_note photos',
  )
})

test('an approved listing is reviewed again only for major edits, a rejected one for any', () => {
  const minor = ['price', 'description', 'condition', 'language', 'market_reference_variant'] as const
  // A rejected listing, or one that already needs a review, needs it even after minor edits.
  expect(['approved', 'rejected', 'needs_review'].map((status) => needsReview(status, minor))).toEqual([
    false,
    true,
    true,
  ])
  // One major field among minor ones is enough. A pending listing keeps its status even if the
  // grade changes.
  expect([needsReview('approved', ['price', 'grade']), needsReview('pending', ['grade'])]).toEqual([
    true,
    false,
  ])
})

// With 2 copies sold, 10 available ones need a total of 12. A single available copy leaves the
// stored total of 5 as it is, so that column isn't written.
test.each([
  ['a description alone', { description: ' Played ' }, { description: 'Played' }],
  ['an emptied text', { description: ' ' }, { description: null }],
  ['fewer copies than were listed', { quantity: '1' }, { quantity_available: 1 }],
  ['more copies than were listed', { quantity: '10' }, { quantity_available: 10, quantity_total: 12 }],
  [
    'an item that left its slab',
    { category: 'singles' },
    { category: 'singles', grading_company: null, grade: null },
  ],
])('only changed columns are written for %s', (_, edit, written) => {
  // The whole result is compared, so a column that is written without having changed fails the
  // test.
  expect(pickChanges(toColumns({ ...form, ...edit }, listing), listing)).toEqual(written)
})

test('new photos take the positions of photos removed in the same edit, but no older gaps', () => {
  // Position 3 is a gap from an earlier edit. It stays empty in all cases, because only positions
  // in `removed` are filled again.
  const stored = [1, 2, 4].map((display_order) => ({ display_order }))
  expect(findNewPlaces(stored, [], 2)).toEqual([5, 6])
  // The first new photo takes the removed position 1, and the second follows the last stored
  // photo, at 5.
  expect(findNewPlaces(stored, stored.slice(0, 1), 2)).toEqual([1, 5])
  // Two positions are free for one photo, so only the first is used.
  expect(findNewPlaces(stored, stored.slice(0, 2), 1)).toEqual([1])
})
