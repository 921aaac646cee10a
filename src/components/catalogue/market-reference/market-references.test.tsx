/*
 * Checks the buyers' block and the seller's form by rendering them to an HTML string, with no
 * browser or DOM, so the tests cover the first render and no typing or clicking.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { EMPTY_REFS } from '@/lib/catalogue/market-reference/reference-links'
import { MarketReferencesDisplay } from './MarketReferencesDisplay'
import { MarketReferencesForm } from './MarketReferencesForm'

/**
 * One link and one note make a count of 2. The line break in the note shows that it reaches the
 * markup unchanged.
 */
const refs = { ...EMPTY_REFS, ref_ebay_url: 'https://www.ebay.com/itm/1', ref_custom_note: 'two\nlines' }

test('buyers see the links and the note, and linked sites receive no referrer', () => {
  const html = renderToStaticMarkup(<MarketReferencesDisplay refs={refs} />)
  expect(html).toContain('Market References (2)')
  expect(html).toContain('two\nlines')
  expect(html).toContain(
    '<a href="https://www.ebay.com/itm/1" target="_blank" rel="noopener noreferrer nofollow"',
  )
})

test('a listing without references shows no block', () => {
  // The note is null here, not empty text, and the component must still return nothing at all,
  // hence the exact match with an empty string.
  expect(
    renderToStaticMarkup(<MarketReferencesDisplay refs={{ ...EMPTY_REFS, ref_custom_note: null }} />),
  ).toBe('')
})

test.each([
  [EMPTY_REFS, 'Add external links for buyer reference'],
  [{ ...EMPTY_REFS, ref_custom_note: 'one' }, '1 reference added'],
  [refs, '2 references added'],
])('the form says how many references it holds', (value, summary) => {
  expect(renderToStaticMarkup(<MarketReferencesForm value={value} onChange={() => {}} />)).toContain(summary)
})
