import type { EffectPrompt } from '@/lib/dozad-prompts'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import { locate } from '@/lib/simulator/engine/board'
import { boardOf, logBattle, notify, type Table, writeConsole } from '../table'
import { autoExecuteSteps, summarizeStep } from './automatic-steps'
import { hasRoomFor } from './card-effects'

/**
 * Matches what follows a cost. The parser doesn't mark every cost as such, for instance neither half of "rest 5
 * of your DON!! cards and trash 1 card from your hand: …".
 */
const BEFORE_COLON = /^(?: and [^.:]*)?:/

/**
 * Returns the steps of an effect that the computer runs. It pays a cost only if it can pay it in full and at
 * least one of the steps after it can run.
 */
export function planEnemySteps(
  table: Table,
  uid: string,
  effect: { text: string; executable: GuidedStep[]; automatic: GuidedStep[] },
): GuidedStep[] {
  const { text, executable, automatic } = effect
  const board = boardOf(table, 'enemy')
  const found = locate(board, uid)
  // If a card on the field played itself, it would raise its [On Play] forever
  const canBePlayed =
    found && !['character', 'stage'].includes(found.from) && hasRoomFor(table, 'enemy', found.card)
  const freeDons = board.dons.filter(({ state }) => state !== 'attached').length
  const canTake = (step: GuidedStep) =>
    automatic.includes(step) &&
    (step.kind !== 'playThisCard' || canBePlayed) &&
    (step.kind !== 'returnDon' || step.role !== 'prerequisite' || step.n <= freeDons)

  const isCost = ({ role, raw }: GuidedStep) =>
    role === 'prerequisite' || BEFORE_COLON.test(text.split(raw)[1] ?? '')
  const place = executable.findIndex(isCost)
  const isPayable = executable.filter(isCost).every(canTake)
  const bought = executable.slice(place + 1).filter(({ kind }) => kind !== 'conditionCheck')
  const isWorthIt = place === -1 || (isPayable && bought.some(canTake))
  return (isWorthIt ? executable : executable.slice(0, place)).filter(canTake)
}

/** Resolves an effect of the enemy without waiting for the player: steps that need a choice are dropped. */
export function resolveEnemyEffect(
  table: Table,
  { cardName, timing, uid }: EffectPrompt & { uid: string },
  { kept, dropped }: { kept: GuidedStep[]; dropped: number },
): void {
  if (import.meta.env?.DEV) {
    writeConsole(table, 'log', '[ai-effect]', {
      actorSide: 'enemy',
      controllerSide: 'enemy',
      source: cardName,
      timing,
      executor: kept.length > 0 ? 'autoExecuteSteps' : 'none',
      fallback: dropped > 0 ? `AI effect unresolved: ${dropped} choice step(s)` : null,
    })
  }

  if (kept.length === 0) {
    logBattle(table, `AI effect unresolved — ${timing} on ${cardName} (requires choices)`, undefined, 'enemy')
    notify(table, 'warning', `Enemy ${cardName} effect skipped (needs choices)`)
    return
  }
  autoExecuteSteps(table, kept, { side: 'enemy', uid })
  const skipped = dropped > 0 ? ` (${dropped} choice step(s) skipped)` : ''
  logBattle(table, `AI effect auto-resolved — ${timing} on ${cardName}${skipped}`, undefined, 'enemy')
  notify(table, 'info', `Enemy activated ${cardName} — ${kept.map(summarizeStep).join(', ')}`)
}
