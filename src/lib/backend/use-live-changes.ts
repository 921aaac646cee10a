import { type QueryClient, type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import type { Database } from './database-types'
import { supabase } from './supabase'
import { throttle } from './throttle'

export type Source = {
  table: keyof Database['public']['Tables']
  /** The kind of change; by default, all kinds. */
  event?: 'INSERT' | 'UPDATE' | 'DELETE'
  /** Such as `user_id=eq.${id}`. RLS filters in any case. */
  filter?: string
}

type LiveChanges = {
  /** The channel's name. Without a name, for example for a visitor, the hook does nothing. */
  topic: string | null | undefined
  sources: Source[]
  /** The queries to refetch. Each key stands for all keys that begin with it. */
  keys: QueryKey[]
  /** Filters changes by their row: the new one, or for a DELETE the known columns of the old one. */
  concerns?: (row: Record<string, unknown>, table: string) => boolean
  /**
   * Minimum time between two refetches (ms), for tables that change all the time. With it, hidden tabs don't
   * refetch until they are visible again.
   */
  restMs?: number
}

/** Topics that are joined or still being left. For these the client would return the same channel again. */
const takenTopics = new Set<string>()

/**
 * Refetches queries when rows change. Also refetches them whenever the channel has joined, at first and after
 * a lost connection, because missed events are not sent again. The arguments need not be memoised.
 */
export function useLiveChanges({ topic, sources, keys, concerns, restMs }: LiveChanges) {
  const queryClient = useQueryClient()
  const currentKeys = useEffectEvent(() => keys)
  const isOfConcern = useEffectEvent(concerns ?? (() => true))
  const sourcesText = JSON.stringify(sources)

  useEffect(() => {
    if (!topic) return
    let name = topic
    for (let copy = 2; takenTopics.has(name); copy++) name = `${topic}-${copy}`
    takenTopics.add(name)

    const refreshNow = createRefresher(queryClient, currentKeys)
    const throttled = restMs ? throttle(refreshNow, restMs) : null
    const refresh = throttled?.ask ?? refreshNow
    const channel = supabase.channel(name)
    for (const { event = '*', table, filter } of JSON.parse(sourcesText) as Source[]) {
      channel.on('postgres_changes', { event: event as '*', schema: 'public', table, filter }, (change) => {
        if (isOfConcern(change.eventType === 'DELETE' ? change.old : change.new, table)) void refresh()
      })
    }
    channel.subscribe(() => void refresh())
    return () => {
      throttled?.stop()
      void supabase.removeChannel(channel).then(() => takenTopics.delete(name))
    }
  }, [topic, sourcesText, restMs, queryClient])
}

/**
 * Returns a function that refetches the queries. Calls during a run are merged, so a hundred events cost two
 * or three reads.
 */
export function createRefresher(queryClient: QueryClient, getKeys: () => QueryKey[]) {
  let isRunning = false
  let isDue = false

  async function readAgain(queryKey: QueryKey) {
    const read = () => queryClient.invalidateQueries({ queryKey }, { cancelRefetch: false })
    // The first call only joins a running read, which may have begun before the change.
    if (queryClient.isFetching({ queryKey }) > 0) await read()
    await read()
  }

  return async () => {
    isDue = true
    if (isRunning) return
    isRunning = true
    while (isDue) {
      isDue = false
      await Promise.all(getKeys().map(readAgain))
    }
    isRunning = false
  }
}
