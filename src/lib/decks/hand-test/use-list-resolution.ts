/*
 * Runs card lookups, either after a pause in editing or on request, and publishes only the answer
 * to the newest one. Each answer is stored with the parsed list that it belongs to, and that
 * object's identity tells whether the current list is known. The caller must therefore pass the
 * same `parsed` object until the list changes; a new one on each render would keep restarting the
 * timer.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { pluralize } from '@/lib/base/pluralize'
import { toast } from '@/lib/base/toast'
import type { ParsedDeckList } from '@/lib/deck-parser'
import { type CardLookups, type DeckDbStatus, type ResolvedDeck, resolveDeck } from '@/lib/one-piece-cards'

export type ResolutionStatus = DeckDbStatus | 'idle' | 'searching'

const QUIET_TIME = 700

type Resolution = { lookups: CardLookups; status: ResolutionStatus; resolved: ParsedDeckList | null }

const UNRESOLVED: Resolution = { lookups: {}, status: 'idle', resolved: null }

/** Looks up the cards of a One Piece list after a pause in typing. Results of older lookups are ignored. */
export function useListResolution(
  tcg: string,
  parsed: ParsedDeckList,
  onResolved: (deck: ResolvedDeck) => void,
) {
  const [state, setState] = useState(UNRESOLVED)
  const newest = useRef(0)

  function reset() {
    // Makes a lookup that is still running outdated, so its answer can't refill the cleared state.
    newest.current += 1
    setState(UNRESOLVED)
  }

  async function runResolve(onAnswer?: (deck: ResolvedDeck) => void) {
    const request = ++newest.current
    setState((current) => ({ ...current, status: 'searching' }))
    // A failed lookup keeps the earlier lookups and is handled like an unavailable database.
    const deck = await resolveDeck(parsed.entries.map(({ name }) => name)).catch((error) => {
      console.error('[hand-test] resolution failed', error)
      return { lookups: state.lookups, dbStatus: 'unavailable' as const }
    })
    // Runs before the check for newer requests, so a lookup started by hand is announced even when
    // its result is dropped.
    onAnswer?.(deck)
    if (request !== newest.current) return
    // Without a database answer the list stays unknown, so `areCardsKnown` remains false.
    const resolved = deck.dbStatus === 'unavailable' ? null : parsed
    setState({ lookups: deck.lookups, status: deck.dbStatus, resolved })
    onResolved(deck)
  }

  // Effect events see the latest props and state, so the effect needs to depend only on the game
  // and the list.
  const onQuiet = useEffectEvent(() => void runResolve())
  const onEmptied = useEffectEvent(reset)
  useEffect(() => {
    if (tcg !== 'onepiece') return
    if (parsed.entries.length === 0) return onEmptied()
    const timer = setTimeout(() => onQuiet(), QUIET_TIME)
    // Each edit cancels the waiting timer: edits at 0 and 500 ms lead to one lookup, at 1200 ms.
    return () => clearTimeout(timer)
  }, [tcg, parsed])

  function resolveFromDb() {
    if (tcg !== 'onepiece') toast.error('Card database is One Piece only for now.')
    else if (parsed.entries.length === 0) toast.error('Add cards before resolving.')
    else void runResolve(announce)
  }

  return {
    lookups: state.lookups,
    status: state.status,
    /**
     * Whether the current list's cards have been looked up. Always true for games other than One Piece, which
     * need no lookup.
     */
    areCardsKnown: tcg !== 'onepiece' || state.resolved === parsed,
    reset,
    resolveFromDb,
  }
}

function announce({ lookups, dbStatus }: ResolvedDeck) {
  const matched = Object.values(lookups).filter(({ card }) => card).length
  const unmatched = Object.values(lookups).filter(({ status }) => status === 'no_match').length
  // Comes first because a failed lookup still carries older lookups, whose counts would look like
  // a fresh match.
  if (dbStatus === 'unavailable') toast.error('Card database unavailable.')
  else if (matched + unmatched === 0) toast.message('No card codes detected. Add codes like OP05-117.')
  else if (matched === 0) toast.error(`No DB match for ${pluralize(unmatched, 'card')}.`)
  else toast.success(unmatched === 0 ? `Matched ${matched}.` : `Matched ${matched} · ${unmatched} unknown.`)
}
