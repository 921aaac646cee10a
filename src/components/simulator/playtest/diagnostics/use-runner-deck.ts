import { useMemo } from 'react'
import type { BoardSide } from '@/lib/dozad-rules'
import { dataOf, nameOf } from '@/lib/simulator/playtest/card-data'
import type { RunnerDeck } from '@/lib/simulator/playtest/diagnostics/test-run'
import { pickLookups } from '@/lib/simulator/playtest/selectors'
import { usePlaytest } from '../playtest-context'

/** Returns the deck of one side. The object stays the same while a match is played with the deck. */
export function useRunnerDeck(side: BoardSide): RunnerDeck {
  const { lookups, deckList, deckName, leaderEntry } = usePlaytest(({ boards, lookups }) => {
    const { deckList, deckName, leader } = boards[side]
    return { lookups, deckList, deckName, leaderEntry: leader?.name }
  })
  return useMemo(() => {
    const leader = leaderEntry === undefined ? null : { name: leaderEntry }
    return {
      lookups: pickLookups({ deckList, leader }, lookups),
      list: deckList,
      deckName,
      leaderCode: (leader && dataOf({ lookups }, leader)?.cardCode) || null,
      leaderName: leader && nameOf({ lookups }, leader),
    }
  }, [lookups, deckList, deckName, leaderEntry])
}
