import { groupBy } from '@/lib/base/group-by'
import { cardSlug } from '@/lib/catalogue/cards/slug'
import { canonicalArchetype } from '@/lib/catalogue/ecosystem/archetype'

export const isSearchable = (text: string) => text.trim().length >= 2

/** Returns how well a text matches a query, from 10 (not at all) to 100 (equal); 0 for an empty query. */
export function rankText(haystack: string | null | undefined, query: string): number {
  const text = (haystack ?? '').toLowerCase()
  const wanted = query.toLowerCase()
  if (!wanted) return 0
  if (text === wanted) return 100
  if (text.startsWith(wanted)) return 80
  if (text.includes(` ${wanted}`)) return 60
  return text.includes(wanted) ? 40 : 10
}

const CODE_LIKE = /^([a-z]{2,5})[\s-]?(\d{1,3})([\s-]?)(\d{2,4})([a-z]?)$/i

/** Returns OP09-093 for "op09 093" and "OP09093", and `null` for text that isn't a card code. */
export function normCode(text: string): string | null {
  const [, letters, set = '', separator, number = '', suffix] = CODE_LIKE.exec(text.trim()) ?? []
  if (!letters) return null
  const digits = set + number
  // Without a separator, the last three digits are the number, but the set keeps at least one digit.
  const cut = separator ? set.length : Math.max(1, digits.length - 3)
  return `${letters}${digits.slice(0, cut)}-${digits.slice(cut)}${suffix}`.toUpperCase()
}

/** Pokémon ids are stored in lower case, One Piece codes in upper case. */
export const gameForCard = (code: string) => (/^[a-z]/.test(code) ? 'pokemon' : 'one-piece')

export function linkToCard({ code, name }: { code: string; name: string }) {
  return gameForCard(code) === 'pokemon'
    ? ({ to: '/pokemon/card/$cardId', params: { cardId: code.toLowerCase() } } as const)
    : ({ to: '/card/$game/$slug', params: { game: 'one-piece', slug: cardSlug(code, name) } } as const)
}

export const linkToDeck = (id: string) =>
  ({ to: '/deck/$game/$slug', params: { game: 'one-piece', slug: id } }) as const

export const byRank = (a: { rank: number }, b: { rank: number }) => b.rank - a.rank

type DeckRow = {
  id: string
  deck_name: string
  leader_code: string | null
  leader_name: string | null
  format: string | null
  updated_at: string
}

/** Returns the decks and archetypes that match best. `rows` are sorted newest first, which decides ties. */
export function rankDecks(rows: readonly DeckRow[], query: string, limit: number) {
  const found = rows.map((row) => ({ row, archetype: canonicalArchetype(row.leader_code, row.leader_name) }))

  const archetypes = [...groupBy(found, ({ archetype }) => archetype.key)].map(([key, group]) => ({
    kind: 'archetype' as const,
    key,
    label: group[0]!.archetype.label,
    leaderCode: group[0]!.archetype.leaderCode,
    deckCount: group.length,
    rank: Math.max(...group.map(({ archetype }) => rankText(archetype.label, query))),
  }))
  const decks = found.map(({ row, archetype }) => ({
    kind: 'deck' as const,
    id: row.id,
    name: row.deck_name,
    leader_label: archetype.label,
    format: row.format || 'OP',
    updated_at: row.updated_at,
    rank: 1.2 * rankText(row.deck_name, query) + 0.4 * rankText(archetype.label, query),
  }))

  return {
    archetypes: archetypes.sort((a, b) => byRank(a, b) || b.deckCount - a.deckCount).slice(0, limit),
    decks: decks.sort(byRank).slice(0, limit),
  }
}
