/*
 * Flattens the games of a test-runner batch into log entries. Each attack is paired with the turn
 * it came from, the list is cut to the newest ones, and only those are converted: one helper
 * describes the decision, another its outcome. All entries of a batch share one timestamp and one
 * matchup label.
 */
import { reasonsOf } from '@/lib/dozad-ai/score-sheet'
import type { SimAttackEval } from '@/lib/dozad-test-runner/attacks/records'
import type { SimGameResult } from '@/lib/dozad-test-runner/game-records'
import { type AttackDecisionEntry, type AttackOutcome, MAX_ENTRIES } from './attack-decision-log'

/**
 * Converts the attacks of a batch into entries for one call of `pushAttackDecisions`. Returns at most the
 * newest `MAX_ENTRIES`: spreading all attacks of a large batch into a call would overflow the stack.
 */
export function batchToAttackEntries(
  { games }: { games: readonly SimGameResult[] },
  leaderNames: { player?: string | null; enemy?: string | null },
  now: number,
): AttackDecisionEntry[] {
  // `||` replaces empty names as well as missing ones.
  const matchupLabel = `${leaderNames.player || 'Player'} vs ${leaderNames.enemy || 'Enemy'}`
  // `flatMap` keeps the order of games, turns and attacks, so the end of the list is the newest
  // part as long as `games` is given oldest first. The cut comes before the conversion to spare
  // work on entries that would be dropped.
  return games
    .flatMap((game) => game.trace)
    .flatMap(({ turn, attackEvals }) => attackEvals.map((attack) => ({ turn, attack })))
    .slice(-MAX_ENTRIES)
    .map(({ turn, attack }) => ({
      ts: now,
      source: 'ai-vs-ai',
      matchupLabel,
      turn,
      ...describeDecision(attack),
    }))
}

function nameOf({ target, targetName }: Pick<SimAttackEval, 'target' | 'targetName'>): string {
  return targetName ?? (target === 'leader' ? 'Leader' : 'Character')
}

/**
 * The score parts are optional in the record, so a missing score counts as 0 and missing
 * alternatives as none.
 */
function describeDecision(attack: SimAttackEval) {
  const { attacker, score = 0, breakdown = {}, alternatives = [] } = attack
  // Takes the first alternative with another target name. Two characters of the same name count as
  // the same target here, and if no other name occurs, `topAlternative` is null.
  const runnerUp = alternatives.find((alternative) => nameOf(alternative) !== nameOf(attack))
  return {
    attacker,
    attackerCode: attack.attackerCode,
    attackerPower: attack.attackPowerWithDon,
    target: nameOf(attack),
    targetKind: attack.target,
    targetPower: attack.targetPower ?? 0,
    score,
    breakdown,
    reasons: reasonsOf(breakdown),
    alternativesConsidered: alternatives.length,
    topAlternative: runnerUp ? { attacker, target: nameOf(runnerUp), score: runnerUp.score } : null,
    executed: attack.resolved,
    outcome: describeOutcome(attack),
    reasonChosen: attack.lethalReason ? `lethal: ${attack.lethalReason}` : `score=${score}`,
  }
}

/**
 * Whether an attack was blocked is read from the text of `blockedReason`, in any case. A
 * connecting attack is lethal at once for a character, but for a leader only if
 * `lethalOverrideTriggered` is set too.
 */
function describeOutcome(attack: SimAttackEval): AttackOutcome {
  const { resolved, attackWouldConnect, blockedReason } = attack
  return {
    resolved,
    damageDealt: attack.expectedLifeDamage,
    counterForced: attack.counterCardsConsumed > 0,
    counterPowerSpent: attack.counterSpent,
    blocked: /block/i.test(blockedReason ?? ''),
    lethal: attackWouldConnect && (attack.target === 'character' || attack.lethalOverrideTriggered),
    ...(blockedReason && { blockedReason }),
  }
}
