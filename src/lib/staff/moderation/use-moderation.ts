import type { TablesUpdate } from '@/lib/backend/database-types'
import { deleteListing } from '@/lib/listings/own-listing-queries'
import { QUERIES_WITH_LISTINGS } from '@/lib/listings/use-refresh-listings'
import { useStaffAction } from '@/lib/staff/staff-action'
import { changeListing } from './moderation-queries'

const stale = [...QUERIES_WITH_LISTINGS, 'admin-reports', 'admin-showcase-pinned', 'admin-showcase-search']

/** What staff do to one listing. Each act says how it went, and answers whether it was done. */
export function useModeration({ id, status }: { id: string; status: string }) {
  const { run, isRunning } = useStaffAction()
  return {
    isRunning,

    // A new status replaces the one that they saw, and no other that somebody else has given it since.
    change: (patch: TablesUpdate<'listings'>, success: string) =>
      run({ write: () => changeListing(patch.status ? { id, status } : { id }, patch), success, stale }),

    remove: async (question: string, success: string) =>
      window.confirm(question) && run({ write: () => deleteListing(id), success, stale }),
  }
}
