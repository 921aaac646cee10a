import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'

export const fanoutAttemptsQuery = () =>
  queryOptions({
    queryKey: ['admin', 'push-fanout-attempts'],
    queryFn: fetchFanoutAttempts,
    refetchInterval: 10_000,
  })

async function fetchFanoutAttempts() {
  const newest = supabase.from('push_fanout_attempts').select('*').order('created_at', { ascending: false })
  return (await newest.limit(20).throwOnError()).data
}
