import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { logAdminAction, requireChange, type StaffAction } from '@/lib/staff/staff-action'

export const openReportsQuery = () => queryOptions({ queryKey: ['admin-reports'], queryFn: fetchOpenReports })

export const listingReportsQuery = (id: string) =>
  queryOptions({ queryKey: ['admin-listing-reports', id], queryFn: () => fetchListingReports(id) })

export type OpenReport = Awaited<ReturnType<typeof fetchOpenReports>>[number]
export type ListingReport = Awaited<ReturnType<typeof fetchListingReports>>[number]

async function fetchOpenReports() {
  const { data } = await supabase
    .from('reports')
    .select('*, reporter:profiles!reports_reporter_id_fkey (username)')
    .eq('status', 'open')
    .order('escalated', { ascending: false })
    .order('created_at', { ascending: false })
    .limit(100)
    .throwOnError()
  return attachListings(data)
}

async function fetchListingReports(listingId: string) {
  const { data } = await supabase
    .from('reports')
    .select('id, reason, details, status, escalated, priority, created_at')
    .eq('listing_id', listingId)
    .order('created_at', { ascending: false })
    .throwOnError()
  return data
}

/** Adds each report's listing, unless it was deleted. No foreign key links them, hence the second query. */
export async function attachListings<Row extends { listing_id: string | null }>(rows: Row[]) {
  const ids = [...new Set(rows.flatMap((row) => row.listing_id ?? []))]
  const read = supabase.from('listings').select('id, title, seller_id').in('id', ids)
  const listings = ids.length > 0 ? (await read.throwOnError()).data : []
  return rows.map((row) => ({ ...row, listing: listings.find(({ id }) => id === row.listing_id) }))
}

const QUERIES_WITH_REPORTS = ['admin-reports', 'admin-listing-reports', 'admin-logs']

export const resolveReport = (id: string): StaffAction => ({
  write: async () => {
    const change = supabase.from('reports').update({ status: 'resolved' }).match({ id, status: 'open' })
    await requireChange('report', change.select('id'))
    await logAdminAction('report_resolved', 'report', id)
  },
  success: 'Report resolved',
  stale: [...QUERIES_WITH_REPORTS, 'admin-stats'],
})

/** The database writes the log entry. */
export const escalateReport = (id: string): StaffAction => ({
  write: () => supabase.rpc('escalate_report', { _report_id: id, _priority: 'high' }).throwOnError(),
  success: 'Report escalated',
  stale: QUERIES_WITH_REPORTS,
})
