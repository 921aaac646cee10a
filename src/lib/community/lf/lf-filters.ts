import { containsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import type { LfSearch } from './lf-search'

export type LfFilters = LfSearch & { meetup?: boolean }

/** Selects the posts that match the filters of the board, the browse page or a saved search. */
export function selectLfPosts(filters: LfFilters, options?: { count: 'exact'; head: true }) {
  const { section, q, location, budget } = filters
  const status = section === 'found' ? 'found' : (filters.status ?? 'open')
  let query = supabase.from('lf_posts').select('*', options).eq('status', status)

  for (const column of ['game', 'category', 'language'] as const) {
    const value = filters[column]
    if (value) query = query.eq(column, value)
  }
  // A single character stays with the word before it: "Lugia V" would also find "LF Lugia ex, Silver Tempest"
  // otherwise. private.prepare_search splits saved searches in the same way.
  for (const words of q?.trim().split(/\s+(?=\S\S)/u) ?? []) {
    // iPhones write Pokémon, most other devices Pokemon.
    const spellings = new Set([words.replace(/poké/gi, 'poke'), words.replace(/poke/gi, 'poké')])
    query = query.or(Array.from(spellings, (text) => containsText('title', text)).join(','))
  }
  if (location) query = query.or(containsText('location', location.trim()))
  if (budget) query = query.lte('budget_min', budget)
  if (filters.urgent || section === 'urgent') query = query.eq('urgent', true)
  if (filters.cash || section === 'cash') query = query.eq('cash_ready', true)
  if (filters.bounty) query = query.eq('bounty_active', true)
  if (filters.meetup) query = query.eq('meetup_available', true)
  return query
}

/** Counts the posts that match the filters; `null` if that fails. */
export async function countLfPosts(filters: LfFilters): Promise<number | null> {
  return (await selectLfPosts(filters, { count: 'exact', head: true })).count
}
