import { useMemo, useState } from 'react'
import { toast } from '@/lib/base/toast'
import {
  type AutoTestResult,
  autoTest,
  dealOpeningHand,
  EMPTY_TALLY,
  keepDealtCards,
  OPENING_HAND_SIZE,
  recordVerdict,
  type TestDeck,
} from './dealing'
import { evaluateHand } from './evaluate-hand'

/** Lets the buttons show that they are busy before the batch holds the thread. */
const AUTO_TEST_PAUSE = 30

const NO_HAND = { hand: [] as string[], remaining: [] as string[], turn: 0 }

/** The hand on the table, the session's tally and the auto test. */
export function useDealtHands(deck: TestDeck, onAutoTested: (result: AutoTestResult) => void) {
  const [{ hand, remaining, turn }, setTable] = useState(NO_HAND)
  const [tally, setTally] = useState(EMPTY_TALLY)
  const [autoResults, setAutoResults] = useState<AutoTestResult | null>(null)
  const [isAutoRunning, setAutoRunning] = useState(false)
  const canDeal = deck.cards.length >= OPENING_HAND_SIZE
  const evaluation = useMemo(
    () => (hand.length > 0 ? evaluateHand(deck.tcg, hand, deck.tags) : null),
    [deck.tcg, hand, deck.tags],
  )

  function deal(isMulligan: boolean) {
    if (!canDeal) return toast.error('Add more cards before drawing.')
    const dealt = dealOpeningHand(deck, Math.random)
    setTable({ hand: dealt.hand, remaining: dealt.remaining, turn: 1 })
    setTally(recordVerdict(tally, dealt.evaluation.tone, isMulligan))
    setAutoResults(null)
    if (isMulligan) toast.message('Mulligan — new opening hand drawn.')
  }

  function nextTurnDraw() {
    const [top, ...rest] = remaining
    if (top === undefined) return toast.error('Deck is empty.')
    setTable({ hand: [...hand, top], remaining: rest, turn: turn + 1 })
  }

  function runAutoTest(runs: number) {
    if (!canDeal) return toast.error('Add more cards before testing.')
    setAutoRunning(true)
    setTimeout(() => {
      const result = autoTest(deck, runs, Math.random)
      setAutoResults(result)
      setAutoRunning(false)
      onAutoTested(result)
      toast.success(`Auto-tested ${runs} hands.`)
    }, AUTO_TEST_PAUSE)
  }

  return {
    hand,
    remaining,
    turn,
    evaluation,
    tally,
    autoResults,
    isAutoRunning,
    canDeal,
    drawHand: () => deal(false),
    mulligan: () => deal(hand.length > 0),
    nextTurnDraw,
    keepCards: (keep: (cards: string[]) => string[]) =>
      setTable((table) => ({ ...table, ...keepDealtCards(table, keep) })),
    reshuffle: () => setTable(NO_HAND),
    resetStats: () => setTally(EMPTY_TALLY),
    runAutoTest,
  }
}

export type DealtHands = ReturnType<typeof useDealtHands>
