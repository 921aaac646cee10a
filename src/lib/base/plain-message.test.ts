import { afterEach, describe, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { parseInput } from './parse-input'
import { plainMessage } from './plain-message'

afterEach(() => vi.unstubAllGlobals())

describe('a raw failure becomes a sentence', () => {
  test.each([
    ['TypeError: Failed to fetch', "Holvane can't be reached. Check your connection and try again."],
    [
      'Failed to fetch dynamically imported module: https://holvane.test/assets/a-1f.js',
      'This part of the app could not be loaded. Check your connection or refresh the page.',
    ],
    [
      'Image upload failed: getaddrinfo ENOTFOUND backend.test',
      "Image upload failed: Holvane can't be reached. Check your connection and try again.",
    ],
    [
      'insert or update on table "offers" violates foreign key constraint "offers_listing_id_fkey"',
      'Listing no longer exists. Refresh the page.',
    ],
    [
      'new row for relation "listings" violates check constraint "listings_final_price_check"',
      'Final price is not valid.',
    ],
    [
      'null value in column "transaction_type" of relation "verified_sales" violates not-null constraint',
      'Transaction type is missing.',
    ],
    [
      '<html>\r\n<head><title>502 Bad Gateway</title>',
      "Holvane isn't responding. Please try again in a moment.",
    ],
    [
      'Could not query the database for the schema cache. Retrying.',
      "Holvane isn't responding. Please try again in a moment.",
    ],
    ['deadlock detected', 'This took too long. Please try again.'],
    ['integer out of range', 'A number is too big.'],
    ['Unauthorized: No authorization header provided', 'Your session has ended. Please sign in again.'],
    ['Auth session missing!', 'Your session has ended. Please sign in again.'],
    ['The network connection was lost.', "Holvane can't be reached. Check your connection and try again."],
    ['You have already reviewed this transaction.', 'You have already reviewed this transaction.'],
    ['[Test] is no JSON', '[Test] is no JSON'],
  ])('%s', (raw, plain) => expect(plainMessage(raw)).toBe(plain))
})

test('a validation error names its field, whether the app threw it or it came as JSON', () => {
  const schema = z.object({ holding: z.object({ costBasisPhp: z.number().max(100_000_000) }) })
  const sentence = 'Cost basis can be at most 100,000,000.'
  const input = { holding: { costBasisPhp: 1e9 } }
  expect(() => parseInput(schema)(input)).toThrow(sentence)
  expect(plainMessage(JSON.stringify(schema.safeParse(input).error?.issues))).toBe(sentence)
  expect(() => parseInput(z.string().min(1, 'Name your deck'))('')).toThrow('Name your deck')
})

test('staff consoles show the original error message', () => {
  vi.stubGlobal('window', { location: { pathname: '/admin/scrydex' } })
  expect(plainMessage('fetch failed')).toBe('fetch failed')
})
