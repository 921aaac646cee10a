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

/** Whether a Leader can be picked, for steps without an `allowLeader` field. */
export const allowsLeader = ({ leaderOnly, raw }: { leaderOnly?: boolean; raw: string }) =>
  leaderOnly || /\bLeader (?:or|and)\b|\b(?:or|and) (?:your )?Leader\b/i.test(raw)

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

/** Returns all the cards. Those that the filter rejects have an `invalidReason`. */
export function filterTargets(cards: EffectTargetView[], filter: TargetFilter): TargetRow[] {
  return rowsOf(cards).map((row) => {
    const { ok, reason } = targetEligibility(row, filter)
    return ok ? row : { ...row, invalidReason: reason }
  })
}
