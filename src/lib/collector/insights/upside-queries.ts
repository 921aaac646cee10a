/*
 * Builds the query options for a category's published results under two separate cache keys; both
 * call the same server function and treat its answer as fresh for five minutes.
 */
import { queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { getLatestUpsideResults } from '@/lib/insights-grading-upside.functions'
import type { UpsideCategory } from './upside-settings'

const publishedUnder = (key: string) => (category: UpsideCategory) =>
  queryOptions({
    queryKey: [key, category],
    queryFn: () => getLatestUpsideResults({ data: { category } }),
    staleTime: 5 * MINUTE,
  })

export const publicUpsideQuery = publishedUnder('public-grading-upside')
export const homeUpsideQuery = publishedUnder('public-grading-upside-home')
