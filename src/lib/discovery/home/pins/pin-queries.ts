import { queryOptions } from '@tanstack/react-query'
import type { TablesUpdate } from '@/lib/backend/database-types'
import { containsText } from '@/lib/backend/literal-search'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { isUuid } from '@/lib/base/is-uuid'
import { changeListing } from '@/lib/staff/moderation/moderation-queries'
import type { StaffAction } from '@/lib/staff/staff-action'
import { type PinForm, readPinForm } from './pin-form'

const COLS = `
  id, title, price, category, status, thumbnail_url, grading_company, grade, showcase_priority, showcase_until,
  showcase_pinned_at
` as const

export const pinnedQuery = () => queryOptions({ queryKey: ['admin-showcase-pinned'], queryFn: fetchPinned })

export const pinSearchQuery = (typed: string) =>
  queryOptions({
    queryKey: ['admin-showcase-search', typed],
    queryFn: ({ signal }) => searchLiveListings(typed.trim(), signal),
    enabled: typed.trim().length >= 2,
  })

export type PinnedListing = Awaited<ReturnType<typeof fetchPinned>>[number]

/** Reads all pins, even those that the home page skips because they have expired or are not on offer. */
const fetchPinned = () =>
  readAll(() =>
    supabase
      .from('listings')
      .select(COLS)
      .gt('showcase_priority', 0)
      .order('showcase_priority', { ascending: false })
      .order('showcase_pinned_at', { ascending: false })
      .order('id'),
  )

async function searchLiveListings(text: string, signal: AbortSignal) {
  const matches = [containsText('title', text), ...(isUuid(text) ? [`id.eq.${text}`] : [])]
  const { data } = await supabase
    .from('listings')
    .select(COLS)
    .or(matches.join(','))
    .in('status', ['approved', 'reserved'])
    .is('sold_at', null)
    .order('id')
    .limit(15)
    .abortSignal(signal)
    .throwOnError()
  return data
}

const changePin = (id: string, patch: TablesUpdate<'listings'>, success: string): StaffAction => ({
  write: () => changeListing({ id }, patch),
  success,
  stale: ['admin-showcase-pinned', 'admin-showcase-search', 'marketplace-highlights-grail'],
})

export const featureNow = ({ id, title }: PinnedListing) =>
  changePin(
    id,
    { showcase_priority: 100, showcase_pinned_at: new Date().toISOString() },
    `Featured "${title}"`,
  )

export const savePin = (listing: PinnedListing, form: PinForm) =>
  changePin(listing.id, readPinForm(form, listing), 'Saved')

export const unfeature = ({ id }: PinnedListing) =>
  changePin(id, { showcase_priority: 0, showcase_until: null, showcase_pinned_at: null }, 'Unfeatured')
