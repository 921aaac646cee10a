import { type QueryClient, type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import type { Database } from './database-types'
import { pace } from './pace'
import { supabase } from './supabase'

export type Source = {
  table: keyof Database['public']['Tables']
  /** Every kind of change, unless one is named. */
  event?: 'INSERT' | 'UPDATE' | 'DELETE'
  /** Such as `user_id=eq.${id}`. The row rules filter in any case. */
  filter?: string
}

type LiveChanges = {
  /** The channel's name. Without one, as for a visitor, nothing is listened to. */
  topic: string | null | undefined
  sources: Source[]
  /** What is read again; each key stands for all that begin with it. */
  keys: QueryKey[]
  /** Leaves out changes by their row: the new one, else what is known of the old one. */
  concerns?: (row: Record<string, unknown>, table: string) => boolean
  /** For tables that change all the time: the least pause between two reads, of which a hidden tab makes none. */
  restMs?: number
}

/** Topics that are joined or still being left. The client would hand out that very channel once more. */
const takenTopics = new Set<string>()

/**
 * Reads queries again when rows change. It also does so whenever the channel is joined, at first and after a lost
 * connection, because nobody repeats what happened before. The arguments need not be memoised.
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
    const paced = restMs ? pace(refreshNow, restMs) : null
    const refresh = paced?.ask ?? refreshNow
    const channel = supabase.channel(name)
    for (const { event = '*', table, filter } of JSON.parse(sourcesText) as Source[]) {
      channel.on('postgres_changes', { event: event as '*', schema: 'public', table, filter }, (change) => {
        if (isOfConcern(change.eventType === 'DELETE' ? change.old : change.new, table)) void refresh()
      })
    }
    channel.subscribe(() => void refresh())
    return () => {
      paced?.stop()
      void supabase.removeChannel(channel).then(() => takenTopics.delete(name))
    }
  }, [topic, sourcesText, restMs, queryClient])
}

/** One read at a time, and one more for all that came meanwhile: a hundred events cost two or three. */
export function createRefresher(queryClient: QueryClient, getKeys: () => QueryKey[]) {
  let isRunning = false
  let isDue = false

  async function readAgain(queryKey: QueryKey) {
    const read = () => queryClient.invalidateQueries({ queryKey }, { cancelRefetch: false })
    // A read that is under way is only joined, and may have begun before the change.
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
