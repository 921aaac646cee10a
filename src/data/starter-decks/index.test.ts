import { expect, test } from 'vitest'
import { STARTER_DECKS } from '@/data/starter-decks'
import { parseDeckList } from '@/lib/deck-parser'

test.each(STARTER_DECKS)('$deck_name is a legal deck of 50 behind its Leader', (deck) => {
  expect(deck.list.split('\n')[0]).toBe(`1 ${deck.leader_code} ${deck.leader_name}`)

  const { entries, cards, skipped } = parseDeckList(deck.list)
  expect(skipped).toBe(0)
  expect(cards).toHaveLength(51)
  expect(entries[0]).toEqual({ name: deck.leader_code, qty: 1 })
  expect(Math.max(...entries.map((entry) => entry.qty))).toBe(4)
})
