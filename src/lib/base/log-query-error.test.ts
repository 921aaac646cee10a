/*
 * Replaces `console.error` for all tests here, and clears only the recorded calls between them, so
 * the console stays silent.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { logQueryError } from './log-query-error'

const line = vi.spyOn(console, 'error').mockImplementation(() => {})
afterEach(() => line.mockClear())

test.each([
  { error: new Error('offline'), message: 'offline' },
  { error: 'timed out', message: 'timed out' },
])('names the query and says $message', ({ error, message }) => {
  logQueryError('price-history', 'verified_sales_public', error)
  expect(line).toHaveBeenCalledWith('[price-history] verified_sales_public failed:', message, {})
})

// An object without a prototype has no `toString`, so converting it throws before anything is
// written.
test('ignores an error that cannot be converted to text', () => {
  expect(() => logQueryError('price-history', 'verified_sales_public', Object.create(null))).not.toThrow()
  expect(line).not.toHaveBeenCalled()
})
