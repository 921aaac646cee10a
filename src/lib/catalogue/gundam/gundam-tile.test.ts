/*
 * Checks when a card's page is titled with its name, and when null leaves the title to the slug's
 * words.
 */
import { expect, test } from 'vitest'
import { gundamHeading } from './gundam-tile'

test.each([
  ['ザクII', ['ii'], 'ザクII'],
  ['ガンダムAGE-1(パラレル)', ['age'], 'ガンダムAGE-1'],
  ['ザクII', ['zaku', 'ii'], null],
  ['ジ・O', ['the'], 'The O'],
])('%s at a URL with the words %j is titled %s', (card_name_jp, words, heading) => {
  // The cast is enough because `gundamHeading` reads only these two fields.
  const tile = { card_name_jp, card_code: 'GD01-024' } as Parameters<typeof gundamHeading>[0]
  expect(gundamHeading(tile, words)).toBe(heading)
})
