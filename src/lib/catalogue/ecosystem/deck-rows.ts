/*
 * Turns a deck's cards into uniform rows and compares them with the copies a visitor owns. The
 * rows from listDeckRows feed the core and flex picks, the owned counters and the completion
 * figures. Tallies are never changed in place: an adjustment returns a new map.
 */
import type { EcoDeckDetail } from './deck-detail'
import { countCopies } from './eco-deck'

export type DeckRow = {
  /** Unique, unlike the code, which two rows may share. */
  key: string
  code: string
  name: string
  type: string
  qty: number
  image_url: string | null
  /** Whether the catalogue has the card. */
  isResolved: boolean
}

/** Copies that the visitor marked as owned, by card code. */
export type OwnedTally = ReadonlyMap<string, number>

/** Lists the cards that the catalogue has, then the codes that it lacks. */
export function listDeckRows({
  cards,
  unknownCodes,
}: Pick<EcoDeckDetail, 'cards' | 'unknownCodes'>): DeckRow[] {
  // The place is counted over the joined list, so known and unknown cards can't get the same key.
  return [
    ...cards.map(({ code, name, type, qty, image_url }) => ({
      code,
      name,
      type: type || 'Card',
      qty,
      image_url,
      isResolved: true,
    })),
    ...unknownCodes.map((entry) => ({
      ...entry,
      name: entry.code,
      type: 'Card',
      image_url: null,
      isResolved: false,
    })),
  ].map((row, place) => ({ ...row, key: `${place} ${row.code}` }))
}

/**
 * Three or more copies make a core card and two or fewer a flex slot, so no row is in both picks.
 * Both keep the order of the list.
 */
export const pickCoreCards = (rows: DeckRow[]) =>
  rows.filter((row) => row.isResolved && row.qty >= 3).slice(0, 6)

export const pickFlexSlots = (rows: DeckRow[]) =>
  rows.filter((row) => row.isResolved && row.qty <= 2).slice(0, 8)

/**
 * Surplus copies don't count: with 6 owned and 4 needed, the result is 4.
 */
export const countOwned = (row: DeckRow, owned: OwnedTally) => Math.min(owned.get(row.code) ?? 0, row.qty)

export function adjustOwned(owned: OwnedTally, row: DeckRow, delta: 1 | -1): OwnedTally {
  // The step starts from the capped count, so with 6 owned and 4 needed, removing one stores 3,
  // not 5.
  const count = Math.min(Math.max(countOwned(row, owned) + delta, 0), row.qty)
  return new Map(owned).set(row.code, count)
}

export function measureCompletion(rows: DeckRow[], owned: OwnedTally) {
  const missing = rows
    .map((row) => ({ ...row, need: row.qty - countOwned(row, owned) }))
    .filter(({ need }) => need > 0)
  const totalCards = countCopies(rows)
  const missingCopies = missing.reduce((copies, { need }) => copies + need, 0)
  // An empty deck gets a dash, since dividing by zero would show "NaN%". With 50 cards and 7
  // copies missing, the result is "86%".
  const coverage =
    totalCards === 0 ? '—' : `${Math.round(((totalCards - missingCopies) * 100) / totalCards)}%`
  return { totalCards, missing, missingCopies, coverage }
}
