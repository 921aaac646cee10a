import { type QueryClient, queryOptions, skipToken } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import type { Tables, TablesInsert } from '@/lib/backend/database-types'
import { requireRow } from '@/lib/backend/require-row'
import { supabase } from '@/lib/backend/supabase'

export type FeedBreak = Awaited<ReturnType<typeof fetchBreaksFeed>>[number]

export const breaksFeedQuery = () =>
  queryOptions({ queryKey: ['breaks-feed'], queryFn: fetchBreaksFeed, refetchInterval: 30_000 })

/** Reads the breaks with the latest ends: first those still running, then those that ended last. */
async function fetchBreaksFeed() {
  const { data } = await supabase
    .from('breaks')
    .select('*, breaker:profiles!breaks_breaker_id_fkey(username, display_name)')
    .neq('status', 'removed')
    .order('ends_at', { ascending: false })
    .limit(60)
    .throwOnError()
  return data
}

/**
 * Asks the backend to close overdue breaks. Errors are ignored: the feed sorts by the clock, and the next
 * visitor's page asks again.
 */
export async function closeOverdueBreaks(): Promise<void> {
  await supabase.rpc('close_overdue_breaks')
}

export async function startBreak(
  { id, store }: SaveAttempt,
  breaker_id: string,
  stream: Omit<TablesInsert<'breaks'>, 'breaker_id'>,
) {
  const breaks = supabase.from('breaks')
  await store('breaks', () => breaks.insert({ ...stream, breaker_id, id }).throwOnError())
}

/** Ends a live break. The database sets the end time. */
export async function endBreak(id: string) {
  const ending = supabase.from('breaks').update({ status: 'ended' }).eq('id', id).select('id')
  await requireRow(ending, 'Failed to end live break')
}

export const refreshBreaks = (queryClient: QueryClient) =>
  Promise.all(
    ['breaks-feed', 'breaker-breaks', 'breaker-totals'].map((name) =>
      queryClient.invalidateQueries({ queryKey: [name] }),
    ),
  )

export async function fetchBreakerAccess(userId: string) {
  const access = supabase.from('breaker_access').select('*').eq('user_id', userId)
  return (await access.maybeSingle().throwOnError()).data
}

/** Whether the signed-in user may go live. */
export const isBreakerQuery = (userId: string | undefined) =>
  queryOptions({
    queryKey: ['breaker-access', userId],
    queryFn: userId ? async () => (await fetchBreakerAccess(userId)) !== null : skipToken,
  })

export const breakerBadgeQuery = (userId: string | undefined) =>
  queryOptions({
    queryKey: ['breaker-access-badge', userId],
    queryFn: userId ? () => fetchBreakerAccess(userId) : skipToken,
  })

export type BreakerApplication = Tables<'breaker_applications'>

export const applicationQuery = (userId: string) =>
  queryOptions({
    queryKey: ['breaker-application', userId],
    // The notification about a decision links to this page, which must not show the previous, cached status.
    staleTime: 0,
    queryFn: async () => {
      const own = supabase.from('breaker_applications').select('*').eq('user_id', userId)
      return (await own.maybeSingle().throwOnError()).data
    },
  })

export async function sendApplication(
  { id, store }: SaveAttempt,
  application: TablesInsert<'breaker_applications'>,
) {
  const applications = supabase.from('breaker_applications')
  await store('breaker_applications', () => applications.insert({ ...application, id }).throwOnError())
}

export async function withdrawApplication(id: string) {
  const withdrawal = supabase.from('breaker_applications').delete().eq('id', id).select('id')
  await requireRow(withdrawal, 'This application can no longer be withdrawn.')
}
