import type { TablesUpdate } from '@/lib/backend/database-types'
import { deleteListing } from '@/lib/listings/own-listing-queries'
import { QUERIES_WITH_LISTINGS } from '@/lib/listings/use-refresh-listings'
import type { StaffAction } from '@/lib/staff/staff-action'
import { changeListing, saveListingNotes } from './moderation-queries'

const stale = [...QUERIES_WITH_LISTINGS, 'admin-reports', 'admin-showcase-pinned', 'admin-showcase-search']

/** A new status only replaces the one that staff saw, not one that a colleague has set in the meantime. */
export const moderate = (
  { id, status }: { id: string; status: string },
  patch: TablesUpdate<'listings'>,
  success: string,
): StaffAction => ({
  write: () => changeListing(patch.status ? { id, status } : { id }, patch),
  success,
  stale,
})

export const saveNotes = (seen: { id: string; admin_notes: string }, notes: string): StaffAction => ({
  write: () => saveListingNotes(seen, notes),
  success: 'Notes saved',
  stale,
})

/** Deletes a listing after a confirmation. */
export const removeListing = (id: string, question: string, success: string): StaffAction | null =>
  window.confirm(question) ? { write: () => deleteListing(id), success, stale } : null
