/*
 * Reads upcoming events, asks whether the user may create one, and saves new events and reports.
 * Both lists go through `fetchUpcomingEvents` and differ in length and caching. The two saving
 * functions hand their insert to the `store` of a `SaveAttempt`, which also supplies the row's id.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import type { SaveAttempt } from '@/lib/backend/add-row'
import type { Tables, TablesInsert } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'

/**
 * The organizer's profile comes from a join and is optional, so a plain row of `events` fits this
 * type, too.
 */
export type CommunityEvent = Tables<'events'> & {
  profiles?: Pick<Tables<'profiles'>, 'username' | 'display_name' | 'verified' | 'seller_tier'> | null
}

/**
 * The cut-off is part of the key, so it should come from `cutOffAt`: a time straight from the
 * clock would make a new key, and a new request, on each render.
 */
export const eventsQuery = (region: string, cutOff: string) =>
  queryOptions({
    queryKey: ['events-list', region, cutOff],
    queryFn: () => fetchUpcomingEvents(region, cutOff, 200),
  })

/**
 * Needs a name of its own in the key, because under the name of the full list its four events
 * would be taken for all of them.
 */
export const homeEventsQuery = (region: string, cutOff: string) =>
  queryOptions({
    queryKey: ['home-events', region, cutOff],
    queryFn: () => fetchUpcomingEvents(region, cutOff, 4),
    staleTime: MINUTE,
  })

async function fetchUpcomingEvents(region: string, cutOff: string, limit: number): Promise<CommunityEvent[]> {
  let query = supabase
    .from('events')
    .select('*, profiles!events_organizer_id_fkey(username, display_name, verified, seller_tier)')
    .eq('status', 'approved')
    .gte('starts_at', cutOff)
  // "all" is a choice in filters and not a saved region, so it means no condition.
  if (region !== 'all') query = query.eq('region', region)
  return (await query.order('starts_at').limit(limit).throwOnError()).data
}

/** Whether the database allows the user to create events. `undefined` for visitors and while loading. */
export function useCanCreateEvents(): boolean | undefined {
  const { user } = useAuth()
  // The backend call names no user, so the key must: otherwise, after a change of account, the
  // previous user's answer would be used for up to five minutes.
  return useQuery({
    queryKey: ['can-create-events', user?.id ?? 'anon'],
    enabled: user !== null,
    staleTime: 5 * MINUTE,
    queryFn: async () => (await supabase.rpc('can_create_events').throwOnError()).data,
  }).data
}

export async function createEvent(
  { id, store }: SaveAttempt,
  organizer_id: string,
  event: Omit<TablesInsert<'events'>, 'organizer_id'>,
) {
  const events = supabase.from('events')
  // `organizer_id` and `id` come after the spread, so they win over fields of the same name in
  // `event`.
  await store('events', () => events.insert({ ...event, organizer_id, id }).throwOnError())
}

export async function reportEvent({ id, store }: SaveAttempt, report: TablesInsert<'event_reports'>) {
  // Checked before `store` is called, so a reason that is too long sends nothing. Exactly 2,000
  // characters pass.
  if (report.reason.length > 2000) throw new Error('A reason can have at most 2,000 characters.')
  const reports = supabase.from('event_reports')
  await store('event_reports', () => reports.insert({ ...report, id }).throwOnError())
}
