import type { TablesUpdate } from '@/lib/backend/database-types'
import { toast } from '@/lib/base/toast'
import { deleteListing } from '@/lib/listings/own-listing-queries'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { addStrike, changeListing } from './moderation-queries'

/** What staff do to one listing. Each act says how it went, and answers whether it was done. */
export function useModeration(listing: { id: string; seller_id: string }) {
  const refresh = useRefreshListings()

  async function run<Result>(write: Promise<Result>, success: (result: Result) => string): Promise<boolean> {
    try {
      toast.success(success(await write))
    } catch (error) {
      toast.error((error as Error).message)
      return false
    }
    void refresh()
    return true
  }

  return {
    change: (patch: TablesUpdate<'listings'>, success: string) =>
      run(changeListing(listing.id, patch), () => success),

    strike: async (success: (total: number) => string) => {
      const reason = window.prompt('Reason for strike?')
      return reason?.trim() ? run(addStrike(listing.seller_id, listing.id, reason), success) : false
    },

    remove: async (question: string, success: string) =>
      window.confirm(question) && run(deleteListing(listing.id), () => success),
  }
}
