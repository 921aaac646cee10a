/*
 * Deals hands and runs auto tests, and keeps both open to correction while the cards are still
 * being looked up. A hand or test from that time is stored together with its deck: hands in the
 * session, the test in a ref. Once the lookup answers, `judgeEarlyHands` grades them again with
 * the completed deck.
 */
import { useMemo, useRef, useState } from 'react'
import { toast } from '@/lib/base/toast'
import {
  type AutoTestResult,
  autoTest,
  dealOpeningHand,
  keepDealtCards,
  OPENING_HAND_SIZE,
  regradeHands,
  type SessionHand,
  type TestDeck,
  tallyHands,
} from './dealing'
import { evaluateHand } from './evaluate-hand'

/** Pause (ms) before the auto test blocks the thread, so that the buttons can first render as busy. */
const AUTO_TEST_PAUSE = 30

const NO_HAND = { hand: [] as string[], remaining: [] as string[], turn: 0 }

/** The hand on the table, the session's tally and the auto test. Dealing doesn't wait for the card lookup. */
export function useDealtHands(
  deck: TestDeck,
  areCardsKnown: boolean,
  onAutoTested: (result: AutoTestResult) => void,
) {
  const [{ hand, remaining, turn }, setTable] = useState(NO_HAND)
  const [session, setSession] = useState<SessionHand[]>([])
  const tally = useMemo(() => tallyHands(session), [session])
  const [autoResults, setAutoResults] = useState<AutoTestResult | null>(null)
  const [isAutoRunning, setAutoRunning] = useState(false)
  // The auto test that ran before its cards were known. It is a ref because nothing rendered
  // depends on it.
  const earlyAutoTest = useRef<{ deck: TestDeck; runs: number } | null>(null)
  const canDeal = deck.cards.length >= OPENING_HAND_SIZE
  const evaluation = useMemo(
    () => (hand.length > 0 ? evaluateHand(deck.tcg, hand, deck.tags) : null),
    [deck.tcg, hand, deck.tags],
  )

  function deal(isMulligan: boolean) {
    if (!canDeal) return toast.error('Add more cards before drawing.')
    const dealt = dealOpeningHand(deck, Math.random)
    setTable({ hand: dealt.hand, remaining: dealt.remaining, turn: 1 })
    // Lists the dealt hand first and the rest after it, so the record keeps which cards were
    // drawn.
    const unknownDeck = areCardsKnown ? undefined : { ...deck, cards: [...dealt.hand, ...dealt.remaining] }
    setSession([...session, { tone: dealt.evaluation.tone, isMulligan, unknownDeck }])
    setAutoResults(null)
    // Without this, a later lookup would bring back the results that were just cleared.
    earlyAutoTest.current = null
    if (isMulligan) toast.message('Mulligan — new opening hand drawn.')
  }

  function nextTurnDraw() {
    // Before the first deal `remaining` is empty as well, so this also stops a draw without a
    // hand.
    const [top, ...rest] = remaining
    if (top === undefined) return toast.error('Deck is empty.')
    setTable({ hand: [...hand, top], remaining: rest, turn: turn + 1 })
  }

  function runAutoTest(runs: number) {
    if (!canDeal) return toast.error('Add more cards before testing.')
    setAutoRunning(true)
    setTimeout(() => {
      earlyAutoTest.current = areCardsKnown ? null : { deck, runs }
      showAutoTest(deck, runs)
      setAutoRunning(false)
      toast.success(`Auto-tested ${runs} hands.`)
    }, AUTO_TEST_PAUSE)
  }

  function showAutoTest(tested: TestDeck, runs: number) {
    const result = autoTest(tested, runs, Math.random)
    setAutoResults(result)
    onAutoTested(result)
  }

  function judgeEarlyHands(complete: (deck: TestDeck) => TestDeck | null) {
    // Updates from the current session, because the lookup can answer after further hands were
    // dealt.
    setSession((current) => regradeHands(current, complete))
    const early = earlyAutoTest.current
    const known = early && complete(early.deck)
    // If the deck can't be completed yet, the early test stays stored for the next lookup.
    if (!known) return
    earlyAutoTest.current = null
    // Reports to `onAutoTested` again, so the caller gets the corrected result after the early
    // one.
    showAutoTest(known, early.runs)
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
    // With no hand on the table this counts as a normal draw, not as a mulligan.
    mulligan: () => deal(hand.length > 0),
    nextTurnDraw,
    keepCards: (keep: (cards: string[]) => string[]) =>
      setTable((table) => ({ ...table, ...keepDealtCards(table, keep) })),
    judgeEarlyHands,
    // Clears the table but leaves the session tally, which `resetStats` clears separately.
    reshuffle: () => setTable(NO_HAND),
    resetStats: () => setSession([]),
    runAutoTest,
  }
}

export type DealtHands = ReturnType<typeof useDealtHands>
