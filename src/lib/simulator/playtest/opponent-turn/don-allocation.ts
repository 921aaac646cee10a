/*
 * Spends the enemy's active DON!! on its attackers. The plan is worked out once: the rules filter
 * the attackers, and the difficulty profile chooses the attachments within the budget. Each
 * attachment is then carried out in a step of its own, with a pause after it, so the table can
 * change while the plan stays the same. That is why the attacker is looked up and the rules are
 * checked again before the board is touched. The outcome goes to the battle log and the decision
 * trail.
 */
import type { AiDonAllocation, DonAttachment } from '@/lib/dozad-ai/don-allocation'
import { getAiProfile } from '@/lib/dozad-ai/profiles'
import { isActionLegal } from '@/lib/dozad-rules'
import { attachDon, countActiveDon } from '@/lib/simulator/engine/don-operations'
import { fightersOn, findFighter } from '../card-data'
import { aiCheck } from '../commands/rules-gate'
import { act, pause, type Sequence } from '../sequence'
import { appendAiTrail, boardOf, logBattle, setBoard, type Table } from '../table'
import { type AiTurn, AS_ENEMY, attackAction } from './audits'
import { ownView, playerViewForDon } from './views'

/** Attaches the DON!! that are left after playing cards to the attackers that gain the most from them. */
export function* allocateDon(turn: AiTurn): Sequence {
  const plan = yield* act((table) => planAllocation(table, turn))
  if (!plan) return
  for (const attachment of plan.attachments) {
    // An attachment that was refused causes no pause, and the ones after it are still tried.
    if (yield* act((table) => attach(table, attachment))) yield* pause(250)
  }
  const { donSpent, donRemaining, attachments, engine } = plan
  // These numbers come from the plan, so an attachment skipped above is still counted. With 2
  // spent and 1 remaining, the text starts with "spent 2/3 · remaining 1".
  const reason = `spent ${donSpent}/${donSpent + donRemaining} · remaining ${donRemaining} · ${attachments.length} attachment(s) · engine=${engine}`
  yield* act((table) => appendAiTrail(table, { phase: 'main', action: 'DON allocator complete', reason }))
}

/** Returns `undefined` if there is nothing to attach. */
function planAllocation(table: Table, { profile, style }: AiTurn): AiDonAllocation | undefined {
  const self = ownView(table.state)
  const donBudget = self.donActiveCount
  // With no active DON!! the step ends without a log line or trail entry, unlike the case below
  // where a budget exists but nothing is worth attaching.
  if (donBudget === 0) return undefined
  // The profile sees only fighters that may attack right now, so no DON!! is planned for a card
  // that has to stay back.
  const legalAttackers = fightersOn(boardOf(table, 'enemy'))
    .filter((attacker) => isActionLegal(attackAction(table.state, attacker)).allowed)
    .map(({ card, zone }) => ({ uid: card.uid, zone }))
  const input = { self, opponent: playerViewForDon(table.state), legalAttackers, style, donBudget }
  const plan = getAiProfile(profile).chooseDonAllocation(input)
  if (plan.attachments.length > 0) return plan

  const evaluated = plan.evaluated.length
  logBattle(
    table,
    `[DON] no attachment — budget ${donBudget}, ${evaluated} attacker(s) evaluated.`,
    'don',
    'enemy',
  )
  appendAiTrail(table, {
    phase: 'main',
    action: 'DON allocator: no positive ΔV',
    reason: `budget=${donBudget} · evaluated ${evaluated} · unconnectable: no marginal gain`,
  })
  return undefined
}

function attach(table: Table, attachment: DonAttachment): boolean {
  const {
    attackerName,
    donToAttach,
    currentPower,
    newPower,
    targetName,
    targetPower,
    expectedValue,
    reason,
  } = attachment
  const board = boardOf(table, 'enemy')
  // The player can move cards during the pauses
  const attacker = findFighter(board, attachment.attackerUid)
  // Active DON!! are counted afresh from the current board, because the attachments before this
  // one have already changed it.
  const dons = { activeDon: countActiveDon(board), required: donToAttach }
  if (!attacker || !aiCheck(table, 'attachDon', { type: 'attachDon', ...AS_ENEMY, phase: 'main', ...dons })) {
    return false
  }

  setBoard(table, 'enemy', attachDon(board, attacker.card.uid, attacker.zone, { count: donToAttach }).board)
  const line = [
    `[DON] target: ${attackerName} → ${targetName}`,
    `current power: ${currentPower}`,
    `new power: ${newPower}`,
    `vs ${targetPower}`,
    `expected value: +${expectedValue}`,
    `reason: ${reason}`,
  ]
  logBattle(table, line.join(' · '), 'don', 'enemy')
  appendAiTrail(table, {
    phase: 'main',
    action: `DON +${donToAttach} → ${attackerName} (vs ${targetName})`,
    reason: `${currentPower} → ${newPower} vs ${targetPower} · ΔV +${expectedValue} · ${reason}`,
  })
  return true
}
