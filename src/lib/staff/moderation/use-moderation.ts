import type { TablesUpdate } from '@/lib/backend/database-types'
import { deleteListing } from '@/lib/listings/own-listing-queries'
import { QUERIES_WITH_LISTINGS } from '@/lib/listings/use-refresh-listings'
import { useStaffAction } from '@/lib/staff/staff-action'
import { changeListing, saveListingNotes } from './moderation-queries'

const stale = [...QUERIES_WITH_LISTINGS, 'admin-reports', 'admin-showcase-pinned', 'admin-showcase-search']

/** Moderation actions for a listing. Each shows its outcome in a toast and returns whether it succeeded. */
export function useModeration({ id, status }: { id: string; status: string }) {
  const { run, isRunning } = useStaffAction()
  return {
    isRunning,

    // A new status only replaces the one that staff saw, not one that a colleague has set in the meantime.
    change: (patch: TablesUpdate<'listings'>, success: string) =>
      run({ write: () => changeListing(patch.status ? { id, status } : { id }, patch), success, stale }),

    saveNotes: (seen: string, notes: string) =>
      run({ write: () => saveListingNotes({ id, admin_notes: seen }, notes), success: 'Notes saved', stale }),

    remove: async (question: string, success: string) =>
      window.confirm(question) && run({ write: () => deleteListing(id), success, stale }),
  }
}
