/*
 * Defines the queries and actions behind card upkeep: image audits and copies, set coverage and
 * backfill, card search, the stored row of one card, and the queue of missing-card reports.
 * Related queries share a key prefix, which TanStack Query can match to invalidate them together.
 * Search results and pending reports are never kept, while the row that a form starts from stays
 * fixed as long as it is in use.
 */
import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { auditCardImages, listFailedCardImages, syncCardImages } from '@/lib/card-images.functions'
import { normalizeSetCode } from '@/lib/catalogue/one-piece/set-codes'
import { deleteCardOverride } from '@/lib/decks/lookup/card-overrides'
import { clearCardDbCache, deleteCardDb } from '@/lib/dozad-cards'
import { getCardByCode, searchCards } from '@/lib/dozad-cards.functions'
import { auditCardCoverage, backfillSet, backfillStarterDeck } from '@/lib/dozad-ingest.functions'
import { ignoreMissingCard, listMissingCards } from '@/lib/dozad-missing-cards.functions'
import { imageCopyAction } from '@/lib/providers/catalogue-imports/images/image-copy-action'
import { consoleAction } from '@/lib/providers/use-console-action'

export const CARD_IMAGES_KEY = ['admin', 'card-images']
export const CARD_SEARCH_KEY = ['admin', 'card-search']
/**
 * The `limit` sent with each `syncCardImages` call.
 */
export const IMAGE_BATCH = 25

/** Options that make a query refetch each time its tab or dialog opens. */
const NEVER_KEPT = { staleTime: 0, gcTime: 0 }

export const cardImagesQuery = () =>
  queryOptions({ queryKey: [...CARD_IMAGES_KEY, 'audit'], queryFn: () => auditCardImages() })

export const failedCardImagesQuery = () =>
  queryOptions({ queryKey: [...CARD_IMAGES_KEY, 'failed'], queryFn: () => listFailedCardImages() })

export const copyCardImages = imageCopyAction(
  ({ ids, retryFailed }) => syncCardImages({ data: { limit: IMAGE_BATCH, codes: ids, retryFailed } }),
  CARD_IMAGES_KEY,
)

export const setCoverageQuery = () =>
  queryOptions({ queryKey: ['dozad-coverage'], queryFn: () => auditCardCoverage() })

/** Returns a set's code as card sources write it: OP01, not OP-01 as on the site's pages. */
const readSetCode = (text: string) => normalizeSetCode(text).replace('-', '')

export const isStarterSet = (text: string) => /^ST\d{1,2}$/.test(readSetCode(text))

export async function runBackfill(range: { setCode: string; fromNumber: number; toNumber: number }) {
  const setCode = readSetCode(range.setCode)
  // The number range is sent for ordinary sets only. For a starter deck, `fromNumber` and
  // `toNumber` are dropped.
  const report = isStarterSet(setCode)
    ? await backfillStarterDeck({ data: { setCode } })
    : await backfillSet({ data: { ...range, setCode } })
  // Runs only after a successful backfill. Lookups cached earlier would otherwise hide the newly
  // imported cards.
  clearCardDbCache()
  return report
}

export const cardRowsQuery = (query: string) =>
  queryOptions({
    ...NEVER_KEPT,
    queryKey: [...CARD_SEARCH_KEY, query],
    // Asks for at most 100 rows. While the rows for a new text load, `keepPreviousData` leaves the
    // previous ones on screen.
    queryFn: () => searchCards({ data: { query, limit: 100 } }),
    placeholderData: keepPreviousData,
  })

/** The row that a form starts from. It is never refetched, so that it can't change while the admin edits. */
export const storedCardQuery = (code: string) =>
  queryOptions({
    queryKey: ['admin', 'stored-card', code],
    // With `gcTime: 0` the row is dropped once no form uses it, so opening the form again reads
    // the card afresh.
    queryFn: () => getCardByCode({ data: { code } }),
    staleTime: Infinity,
    gcTime: 0,
  })

export const removeCard = consoleAction({
  async run(code: string) {
    // The shared row goes first: if deleting it throws, this browser's override is kept as well.
    await deleteCardDb(code)
    deleteCardOverride(code)
  },
  report: () => [['success', 'Card deleted']],
  failure: 'Delete failed',
})

export const pendingReportsQuery = () =>
  queryOptions({
    ...NEVER_KEPT,
    queryKey: ['admin', 'missing-cards'],
    queryFn: () => listMissingCards({ data: { status: 'pending' } }),
  })

export type QueueRow = Awaited<ReturnType<typeof listMissingCards>>[number]

export const ignoreReport = consoleAction({
  // Takes the whole row because the queue is addressed by `id`, while the message names the card's
  // code.
  async run({ id, card_code }: QueueRow) {
    await ignoreMissingCard({ data: { id } })
    return card_code
  },
  report: (code) => [['success', `Ignored ${code}`]],
  refreshes: [pendingReportsQuery().queryKey],
  failure: 'Ignore failed',
})
