import type { NormalizedCard } from '@/lib/dozad-cards'

/** What the public card API said about a code. */
export type DozadLookupResult = {
  success: boolean
  status: 'active' | 'no_matches' | 'unavailable' | 'error' | 'name_search_unsupported'
  /** Every printing, in the API's order; empty unless the status is "active". */
  matches: NormalizedCard[]
  source: 'optcgapi'
  fetchedAt: string
  message?: string
}

/** The first code in a text that the card API can be asked for. It knows no promo codes. */
export function findRegularCode(text: string | undefined): string | null {
  return text?.toUpperCase().match(/\b[A-Z]{2,4}\d{2,3}-\d{2,4}\b/)?.[0] ?? null
}
