import { queryOptions, useQuery } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'

/** What a member likes, strongest first. */
export type InterestProfile = {
  top_games: string[]
  top_categories: string[]
  top_sets: string[]
  total_signals: number
}

export const EMPTY_PROFILE: InterestProfile = {
  top_games: [],
  top_categories: [],
  top_sets: [],
  total_signals: 0,
}

/** The signed-in member's profile. For visitors, `data` is `undefined`. */
export function useInterestProfile() {
  const { user } = useAuth()
  return useQuery({ ...interestProfileQuery(user?.id ?? ''), enabled: user !== null })
}

const interestProfileQuery = (userId: string) =>
  queryOptions({
    queryKey: ['interest-profile', userId],
    queryFn: () => fetchInterestProfile(userId),
    staleTime: 5 * MINUTE,
  })

/**
 * Reads a member's profile. If that fails, returns an empty one, so that the home page shows what visitors
 * see.
 */
async function fetchInterestProfile(userId: string): Promise<InterestProfile> {
  const { data } = await supabase
    .from('user_interest_profile')
    .select('top_games, top_categories, top_sets, total_signals')
    .eq('user_id', userId)
    .maybeSingle()
  return data ?? EMPTY_PROFILE
}
