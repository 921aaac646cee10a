import { MAX_DON, PHASES } from '@/data/starter-decks'
import { isRecord } from '@/lib/base/own-keys'
import { type Board, type DonCard, emptyBoard } from '@/lib/simulator/engine/board'

const isCard = (value: unknown) =>
  isRecord(value) && typeof value.uid === 'string' && typeof value.name === 'string'

const isDon = (value: unknown) =>
  isRecord(value) &&
  typeof value.id === 'string' &&
  ['active', 'rested', 'attached'].includes(value.state as string)

/**
 * Converts whatever was saved into a valid board. A field of the wrong type is reset to its empty value;
 * unknown fields are kept.
 */
export function migrateBoard(raw: unknown, nextId: () => string): Board {
  if (!isRecord(raw)) return emptyBoard()
  const { donTotal, donRested, ...stored } = raw
  if (!Array.isArray(stored.dons)) stored.dons = donsFromCounts(countIn(donTotal), countIn(donRested), nextId)
  const fields = Object.entries(emptyBoard()).map(([name, empty]) => [
    name,
    repair(name, stored[name], empty),
  ])
  return { ...stored, ...Object.fromEntries(fields) }
}

function repair(name: string, value: unknown, empty: unknown): unknown {
  if (name === 'leader') return isCard(value) ? value : empty
  if (name === 'phase') return PHASES.some(({ key }) => key === value) ? value : empty
  if (Array.isArray(empty))
    return Array.isArray(value) ? value.filter(name === 'dons' ? isDon : isCard) : empty
  return typeof value === typeof empty ? value : empty
}

const countIn = (value: unknown) => (typeof value === 'number' ? Math.min(value, MAX_DON) : 0)

/** Creates DON!! cards from the two counts that early saves had instead. */
function donsFromCounts(total: number, rested: number, nextId: () => string): DonCard[] {
  return Array.from({ length: total }, (_, index) => ({
    id: nextId(),
    state: index < rested ? 'rested' : 'active',
  }))
}
