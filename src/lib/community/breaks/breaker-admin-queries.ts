/*
 * Lists breaker applications and members with breaker access, and prepares the changes that staff
 * make to them. The functions for changes don't write at once: they return a `StaffAction`, whose
 * `write` sends the change when it is called, together with a success message and the names of the
 * queries that the change makes outdated. Those names are the first parts of query keys, here and
 * in the modules for breaks and breakers.
 */
import { queryOptions } from '@tanstack/react-query'
import { quoteForFilter } from '@/lib/backend/literal-search'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { requireChange, type StaffAction } from '@/lib/staff/staff-action'
import { fetchBreakerAccess } from './break-queries'

export const APPLICATION_STATUSES = ['pending', 'approved', 'rejected', 'suspended'] as const

export type ApplicationStatus = (typeof APPLICATION_STATUSES)[number]

export const applicationsQuery = (status: ApplicationStatus) =>
  queryOptions({ queryKey: ['admin-breaker-applications', status], queryFn: () => fetchApplications(status) })

export const breakersQuery = () => queryOptions({ queryKey: ['admin-breakers'], queryFn: fetchBreakers })

export const accessRowQuery = (userId: string) =>
  queryOptions({ queryKey: ['breaker-access-row-admin', userId], queryFn: () => fetchBreakerAccess(userId) })

export type ReviewedApplication = Awaited<ReturnType<typeof fetchApplications>>[number]

/**
 * Sorting by id as well gives applications with the same `created_at` a fixed order, so that
 * repeated reads agree. `fetchBreakers` uses `user_id` in the same way.
 */
const fetchApplications = (status: ApplicationStatus) =>
  readAll(() =>
    supabase
      .from('breaker_applications')
      .select('*, profile:profiles!breaker_applications_user_id_fkey (username, display_name, avatar_url)')
      .eq('status', status)
      .order('created_at', { ascending: false })
      .order('id'),
  )

const fetchBreakers = () =>
  readAll(() =>
    supabase
      .from('breaker_access')
      .select(
        'user_id, verified, profile:profiles!breaker_access_user_id_fkey (username, display_name, avatar_url)',
      )
      .order('approved_at', { ascending: false })
      .order('user_id'),
  )

/**
 * These are the names of the queries that read `breaker_access`, including those for the member's
 * own access and for the breaker's page. A new query on that table must be added here, or the
 * actions below won't report it as outdated.
 */
const QUERIES_WITH_ACCESS = [
  'admin-breakers',
  'breaker-access',
  'breaker-access-badge',
  'breaker-access-row',
  'breaker-access-row-admin',
]

/**
 * Decides on an application. The database records who decided, updates the access and notifies the applicant.
 */
export function decideApplication(
  seen: Pick<ReviewedApplication, 'id' | 'status'>,
  status: ApplicationStatus,
  typedNotes: string,
): StaffAction {
  // Empty notes are saved as `null`, so a decision without notes also clears those of the previous
  // decision. Only a suspension gets a default text.
  const decision = {
    status,
    review_notes: typedNotes || (status === 'suspended' ? 'Suspended by admin' : null),
  }
  return {
    // The update matches the status that was on screen as well as the id. If a colleague has
    // decided in the meantime, no row matches, their decision stays, and `requireChange` gets an
    // empty result.
    write: () =>
      requireChange(
        'application',
        supabase
          .from('breaker_applications')
          .update(decision)
          .match({ id: seen.id, status: seen.status })
          .select('id'),
      ),
    success: 'Application updated',
    stale: ['admin-breaker-applications', 'admin-breaker-applications-count', ...QUERIES_WITH_ACCESS],
  }
}

/**
 * The caller supplies the success message, because the same write both sets and removes the mark.
 */
export const setVerified = (userId: string, verified: boolean, success: string): StaffAction => ({
  write: () =>
    requireChange(
      'breaker access',
      supabase.from('breaker_access').update({ verified }).eq('user_id', userId).select('user_id'),
    ),
  success,
  stale: QUERIES_WITH_ACCESS,
})

export const grantAccess = (typed: string): StaffAction => ({
  // The member is looked up inside `write`, so an unknown name makes the write fail, not the
  // creation of the action.
  write: async () => {
    const user_id = await findUserId(typed.trim())
    // If the member already has access, the existing row is kept unchanged, including its
    // `verified` value.
    await supabase.from('breaker_access').upsert({ user_id }, { ignoreDuplicates: true }).throwOnError()
  },
  success: 'Breaker access granted',
  stale: QUERIES_WITH_ACCESS,
})

/** Returns a typed id as it is, or the id of the only member with exactly this username or display name. */
async function findUserId(text: string): Promise<string> {
  if (!text) throw new Error('Enter a username or user id')
  // A text of 36 hex digits and hyphens counts as an id and is returned without a lookup in
  // `profiles`.
  if (/^[0-9a-f-]{36}$/i.test(text)) return text
  const name = quoteForFilter(text)
  const { data } = await supabase
    .from('profiles')
    .select('id')
    .or(`username.eq.${quoteForFilter(text.replace(/^@/, ''))},display_name.eq.${name}`)
    .limit(2)
    .throwOnError()
  const [match, another] = data
  // An ambiguous name is refused like an unknown one, because picking either match could give
  // access to the wrong member.
  if (!match || another) throw new Error('User not found')
  return match.id
}

/** Revokes a member's access after a confirmation. Their approved application stays approved. */
export function revokeAccess(userId: string, name: string): StaffAction | null {
  // The question is asked while the action is being created. Declining returns `null`, which
  // callers must handle before they use the action.
  if (!window.confirm(`Revoke breaker access for ${name}?`)) return null
  return {
    write: () =>
      requireChange(
        'breaker access',
        supabase.from('breaker_access').delete().eq('user_id', userId).select('user_id'),
      ),
    success: 'Access revoked',
    stale: QUERIES_WITH_ACCESS,
  }
}
