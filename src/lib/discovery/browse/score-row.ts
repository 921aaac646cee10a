/*
 * Rates a listing against an expanded search by adding points for the matching text, the share of
 * matched groups, the status, featuring and views.
 */
import { cardWords } from '@/lib/catalogue/cards/card-search'
import type { ExpandedSearch } from './expand-search'

type ScoredRow = {
  title: string | null
  set_name: string | null
  rarity: string | null
  status: string | null
  sale_confirmation_status: string | null
  is_featured: boolean | null
  view_count: number | null
}

/** Returns how well a listing matches a search, 157 at most. The title counts most. */
export function scoreRow(row: ScoredRow, search: ExpandedSearch): number {
  // The outer spaces let whole-word forms such as " base1 4 " match at the start and end, too.
  const text = ` ${cardWords([row.title, row.set_name, row.rarity].filter(Boolean).join(' '))} `
  const raw = cardWords(search.raw)
  const groups = search.perTokenForms
  // A group counts once, however many of its forms occur.
  const matched = groups.filter((forms) => forms.some((form) => text.includes(form))).length

  let score = 0
  if (cardWords(row.title ?? '').includes(raw)) score += 100
  else if (text.includes(raw)) score += 40
  if (groups.length > 0) score += Math.round((30 * matched) / groups.length)
  if (row.status === 'sold' && row.sale_confirmation_status === 'verified') score += 12
  else if (row.status === 'approved') score += 8
  if (row.is_featured) score += 5
  // The logarithm flattens large counts: 9 views give 4 points, and the cap of 10 is reached at
  // about 316.
  return score + Math.min(10, 4 * Math.log10(1 + (row.view_count ?? 0)))
}
