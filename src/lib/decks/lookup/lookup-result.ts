import type { NormalizedCard } from '@/lib/dozad-cards'

/** The result of looking up a code in the public card API. */
export type DozadLookupResult = {
  success: boolean
  status: 'active' | 'no_matches' | 'unavailable' | 'error' | 'name_search_unsupported'
  /** Every printing, the plain one first; empty unless the status is "active". */
  matches: NormalizedCard[]
  source: 'optcgapi'
  fetchedAt: string
  message?: string
}

/** Returns the first card code in a text. Promo codes, such as P-001, don't count. */
export function findRegularCode(text: string | undefined): string | null {
  return text?.toUpperCase().match(/\b[A-Z]{2,4}\d{2,3}-\d{2,4}\b/)?.[0] ?? null
}
