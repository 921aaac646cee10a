import { browserMap } from '@/lib/base/browser-store'
import { getAllDecks } from '../store/holvane-decks'
import { type AutoTestResult, weakHands } from './dealing'
import type { TesterInput } from './remembered-input'

/** A deck's last auto test. The `…Pct` fields are fractions from 0 to 1. */
export type TestingHistory = Partial<
  Record<'lastTestedAt' | 'avgScore' | 'strongPct' | 'playablePct' | 'brickPct', number>
>

export const TESTING_KEY = 'holvane.deckBuilder.testHistory.v1'

const store = browserMap<TestingHistory>(TESTING_KEY)

export const loadTesting = (deckId: string) => store.read().get(deckId) ?? null

/**
 * Saves the result for the saved deck that has exactly this list, if any. If several decks have this list,
 * prefers the loaded deck.
 */
export function recordAutoTest(
  result: AutoTestResult,
  { deckList, tcg }: TesterInput,
  loadedId?: string,
): void {
  const unchanged = getAllDecks(tcg).filter(({ list }) => list === deckList)
  const deck = unchanged.find(({ id }) => id === loadedId) ?? unchanged[0]
  if (!deck) return
  store.tryWrite(
    store.read().set(deck.id, {
      lastTestedAt: Date.now(),
      avgScore: result.avgScore,
      strongPct: result.strong / result.runs,
      playablePct: result.playable / result.runs,
      brickPct: weakHands(result) / result.runs,
    }),
  )
}
