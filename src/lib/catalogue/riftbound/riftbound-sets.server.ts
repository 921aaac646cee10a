/*
 * Reads Riftbound sets and turns each database row into a summary with filled-in counts, a
 * readable status and a logo address. The list and the single lookup share one base query and one
 * mapper, so both apply the same defaults. Search text is matched in the database, while empty
 * sets are dropped in memory afterwards.
 */
import type { Tables } from '@/lib/backend/database-types'
import { containsText } from '@/lib/backend/literal-search'
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readUrl } from '@/lib/catalogue/cards/provider-images'

const readSets = () => supabaseAdmin.from('riftbound_public_sets').select('*')

export async function fetchRiftboundSets({
  search,
  includeEmpty,
}: {
  search?: string
  includeEmpty: boolean
}) {
  // Commas and parentheses are syntax in an or() filter and % is a wildcard, so each becomes a
  // space.
  const text = search?.replace(/[%,()]/g, ' ')
  const sets = await readAll(() => {
    const read = readSets().order('expansion_id')
    return text
      ? read.or(['name', 'code', 'expansion_id'].map((column) => containsText(column, text)).join(','))
      : read
  })
  // Filters here, since a filter in the database would count the cards of each set a second time.
  return sets.map(toSetSummary).filter((set) => includeEmpty || set.synced_card_count > 0)
}

export async function fetchRiftboundSet(expansionId: string) {
  // An unknown id gives null instead of an error; a failed query throws.
  const { data } = await readSets().eq('expansion_id', expansionId).maybeSingle().throwOnError()
  return data && toSetSummary(data)
}

function toSetSummary({ logo, ...set }: Tables<'riftbound_public_sets'>) {
  const synced = set.synced_card_count ?? 0
  const priced = set.cards_with_prices ?? 0
  return {
    ...set,
    expansion_id: set.expansion_id!,
    synced_card_count: synced,
    cards_with_prices: priced,
    cards_missing_prices: synced - priced,
    public_status: statusOf(synced, priced),
    logo_url: readUrl(logo),
  }
}

export type RiftboundSetSummary = ReturnType<typeof toSetSummary>

function statusOf(synced: number, priced: number) {
  // Must come first, because a set without cards has no priced cards either.
  if (synced === 0) return 'Not synced'
  if (priced === 0) return 'Price unavailable'
  return priced >= synced ? 'Market data ready' : 'Prices partial'
}
