import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { newestFirst } from './orders'
import { schedulePrefetchGameNewestSets } from './warm-up'
import type { WarmedGame } from './warm-up-reads'

/** Prefetches the first three sets of `ids` once a hub has loaded its list. */
export function useNewestSetsWarmUp(game: WarmedGame, ids: readonly string[]) {
  const queryClient = useQueryClient()
  const schedule = useEffectEvent(() => schedulePrefetchGameNewestSets(queryClient, game, ids.slice(0, 3)))
  const hasSets = ids.length > 0
  useEffect(() => {
    if (hasSets) schedule()
  }, [hasSets])
}

export function idsByRelease(sets: readonly { expansion_id: string; release_date: string | null }[] = []) {
  return [...sets].sort(newestFirst).map((set) => set.expansion_id)
}
