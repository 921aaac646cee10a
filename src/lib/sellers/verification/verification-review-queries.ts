/*
 * Loads seller applications of one status, newest first, and builds the staff decisions on them. A
 * row from the query later serves as `seen`: the update matches both its id and the status it had
 * on screen, so a row whose status has changed since then is not overwritten. The first entry of
 * `stale` equals the first part of the query's key, which the lists of all statuses share.
 */
import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { requireChange, type StaffAction } from '@/lib/staff/staff-action'

export const VERIFICATION_STATUSES = ['pending', 'approved', 'rejected', 'suspended', 'expired'] as const

export type VerificationStatus = (typeof VERIFICATION_STATUSES)[number]

export const verificationsQuery = (status: VerificationStatus) =>
  queryOptions({
    queryKey: ['admin-seller-verifications', status],
    // `fetchVerifications` is a const declared further down. The arrow function delays its use
    // until the query runs, when the const is set.
    queryFn: () => fetchVerifications(status),
  })

export type ReviewedVerification = Awaited<ReturnType<typeof fetchVerifications>>[number]

/**
 * Ordering by `id` as well settles ties between rows with equal `created_at`, so separate requests
 * agree on the order.
 */
const fetchVerifications = (status: VerificationStatus) =>
  readAll(() =>
    supabase
      .from('seller_verifications')
      .select('*, profile:profiles!seller_verifications_user_id_fkey (username, display_name)')
      .eq('status', status)
      .order('created_at', { ascending: false })
      .order('id'),
  )

/**
 * Decides on an application. The database records who decided, updates the Verified badge and notifies the
 * applicant.
 */
export function decideVerification(
  seen: Pick<ReviewedVerification, 'id' | 'status'>,
  status: VerificationStatus,
  typedNotes: string,
): StaffAction {
  // Empty notes become null, which also clears notes from an earlier decision.
  const decision = { status, review_notes: typedNotes || null }
  return {
    write: () =>
      requireChange(
        'application',
        supabase
          .from('seller_verifications')
          .update(decision)
          .match({ id: seen.id, status: seen.status })
          .select('id'),
      ),
    success: 'Updated',
    stale: [
      'admin-seller-verifications',
      'admin-seller-verifications-count',
      'admin-users',
      'seller-profile',
    ],
  }
}

const LINK_SECONDS = 600

/** Returns a link that shows the document to anybody. Keep it out of caches, URLs and logs. */
export async function signDocumentLink(path: string): Promise<string> {
  const { data, error } = await supabase.storage
    .from('seller-verifications')
    .createSignedUrl(path, LINK_SECONDS)
  // The storage client returns its errors instead of throwing them, so this makes the promise
  // reject.
  if (error) throw error
  return data.signedUrl
}
