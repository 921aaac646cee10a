import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'

/** Runs on every visit to the console, so it reads one number instead of the whole scan (megabytes). */
export const latestCoverageQuery = () =>
  queryOptions({
    queryKey: ['effect-coverage-latest'],
    async queryFn() {
      const { data } = await supabase
        .from('dozad_effect_coverage_scans')
        .select('coverage_pct')
        .order('scanned_at', { ascending: false })
        .limit(1)
        .maybeSingle()
        .throwOnError()
      return data
    },
  })
