import type { AnySide, Side, TargetFilter } from '@/lib/simulator/effect-text/steps'
import { targetEligibility } from '@/lib/simulator/effect-text/target-filter'
import type { EffectHost, EffectTargetView } from '../host'

export type TargetRow = EffectTargetView & {
  side: Side
  /** Why the row can't be picked, although it is listed. */
  invalidReason?: string
}

export function rowsOf(cards: (EffectTargetView | null)[], side: Side = 'owner'): TargetRow[] {
  return cards.flatMap((card) => (card ? [{ ...card, side }] : []))
}

export const hasEligible = (rows: TargetRow[]) => rows.some((row) => !row.invalidReason)

export const costLabel = ({ cost }: EffectTargetView) => `cost ${cost ?? '?'}`

/**
 * Lists the cards of a side. The resolving side's list begins with its Leader, the other side's only with
 * `withOpponentLeader`.
 */
export function characterPool(
  host: EffectHost,
  side: AnySide,
  { withOpponentLeader = false } = {},
): TargetRow[] {
  const own = rowsOf(host.yourCharacters, 'owner')
  const opposing = rowsOf(
    [withOpponentLeader ? host.opponentLeader : null, ...host.opponentCharacters],
    'opponent',
  )
  if (side === 'any') return [...own, ...opposing]
  return side === 'owner' ? own : opposing
}

export function annotateCharacters(pool: TargetRow[], maxCost?: number): TargetRow[] {
  return pool.map((row) => ({ ...row, invalidReason: findObjection(row, maxCost) }))
}

/** Returns the reason that a row can't be picked, if any. A card without data counts as a Character. */
function findObjection({ type, cost }: TargetRow, maxCost: number | undefined): string | undefined {
  if (type && !type.toLowerCase().includes('character')) return 'Not a Character'
  if (maxCost === undefined) return undefined
  if (cost === null) return 'Cost unknown'
  return cost > maxCost ? `Cost ${cost} > ${maxCost}` : undefined
}

export function characterTargets(
  host: EffectHost,
  step: { targetSide: AnySide; maxCost?: number },
): TargetRow[] {
  return annotateCharacters(characterPool(host, step.targetSide), step.maxCost)
}

/** Returns all cards in the trash. Those that the filter rejects have an `invalidReason`. */
export function trashTargets(host: EffectHost, filter: TargetFilter): TargetRow[] {
  return rowsOf(host.yourTrash).map((row) => {
    const { ok, reason } = targetEligibility(row, filter)
    return ok ? row : { ...row, invalidReason: reason }
  })
}
