// The player's attack: they choose the attacker, then the target, and the attack is resolved immediately.
import { isRush } from '@/lib/dozad-ai/card-readers'
import { getCombatFlags, neverAttacks } from '@/lib/dozad-keywords'
import { validateAttack } from '@/lib/dozad-rules'
import { type AttackRestriction, ownTurnNumber } from '@/lib/simulator/engine/board'
import { restCharacter } from '@/lib/simulator/engine/card-operations'
import { dataOf, type Fighter, findFighter, getEffectivePower, nameOf, targetsOn } from '../card-data'
import { boardOf, changeBoard, logBattle, notify, type Table } from '../table'
import type { Attack } from './defense-report'
import { declareWinner, enemyTakeLife } from './end-of-match'
import { enemyTrash } from './enemy-board'
import { resolveAiDefense } from './enemy-defense'
import { runRule } from './rules-gate'
import { setView } from './view'

/**
 * First step of an attack: checks the rules and, if they allow it, selects the attacker. Nothing
 * is rested yet. A uid that is neither the Leader nor a Character is ignored.
 */
export function declareAttack(table: Table, { uid }: { uid: string }): void {
  const board = boardOf(table)
  const attacker = findFighter(board, uid)
  if (!attacker) return
  const { card, zone } = attacker
  const check = validateAttack({
    actor: 'player',
    turnOwner: table.state.turnOwner,
    phase: board.phase,
    turn: ownTurnNumber(board),
    attackerRested: card.rested,
    attackerIsLeader: zone === 'leader',
    attackerPlayedThisTurn: card.playedThisTurn,
    attackerHasRush: isRush(dataOf(table.state, card)),
    cannotAttack: neverAttacks(dataOf(table.state, card))
      ? { reason: 'This card cannot attack.' }
      : card.cannotAttackUntil && { reason: describeRestriction(card.cannotAttackUntil) },
  })
  // The override command goes straight to armAttacker. Sending declareAttack again would only run
  // into the same rule.
  if (runRule(table, check, { onOverride: { type: 'armAttacker', uid } })) armAttacker(table, { uid })
}

function describeRestriction({ sourceName, duration }: AttackRestriction): string {
  return `This Character cannot attack${sourceName ? ` — restricted by ${sourceName}` : ''} (${duration}).`
}

/**
 * Selects the attacker without checking any rules, since that is declareAttack's job. It looks the
 * card up again because an override arrives as a separate command.
 */
export function armAttacker(table: Table, { uid }: { uid: string }): void {
  const attacker = findFighter(boardOf(table), uid)
  if (!attacker) return
  setView(table, { picker: null })
  // Stores the uid rather than the card, so engageTarget reads the card as it is when the target
  // is tapped.
  table.set({ attackerSel: { uid, zone: attacker.zone } })
  logBattle(table, `${nameOf(table.state, attacker.card)} ready to attack — choose target`, 'attack')
  notify(table, 'info', 'Select a glowing enemy target.')
}

/**
 * Clears the selection even if the attacker has left the field. Only the log line needs the card.
 */
export function cancelAttacker(table: Table): void {
  const attacker = findFighter(boardOf(table), table.state.attackerSel?.uid)
  if (attacker) logBattle(table, `Attack cancelled (${nameOf(table.state, attacker.card)})`, 'rest')
  table.set({ attackerSel: null })
}

/** Attacks the tapped card. If it can't be attacked, the attacker stays selected. */
export function engageTarget(table: Table, { uid }: { uid: string }): void {
  const attacker = findFighter(boardOf(table), table.state.attackerSel?.uid)
  const target = targetsOn(boardOf(table, 'enemy')).find(({ card }) => card.uid === uid)
  // Comes before the selection is cleared, so tapping an active Character or an unknown card lets
  // the player choose again.
  if (!target) return
  table.set({ attackerSel: null })
  // `attacker` is undefined if nothing is selected or the card is gone. No attack opens then, but
  // the selection has already been cleared.
  const attack = attacker && openAttack(table, attacker, target)
  if (!attack) return
  table.run({ type: 'enqueueEffectPrompt', timing: 'WhenAttacking', uid: attacker.card.uid })
  // A truthy result means that the defense has settled the attack, so damage must not be dealt on
  // top of it.
  if (!resolveAiDefense(table, attack)) finishAiDefenseDamage(table, attack)
}

/** Rests the attacker and returns the attack, or `undefined` if the power of either card is unknown. */
function openAttack(table: Table, attacker: Fighter, target: Fighter): Attack | undefined {
  // A snapshot from before the attacker is rested. The names, powers and flags below all come from
  // it.
  const { state } = table
  const attackerName = nameOf(state, attacker.card)
  const targetLabel = target.zone === 'leader' ? 'Enemy Leader' : nameOf(state, target.card)
  const own = getEffectivePower(state, attacker, state.boards.player)
  const other = getEffectivePower(state, target, state.boards.enemy)
  // Must come before resting, so that an attack that can't be resolved doesn't cost the attacker
  // its turn. If both powers are missing, the attacker's is reported.
  if (own.missing || other.missing) {
    const [name, advice] = own.missing ? [attackerName, ' Add card data or override.'] : [targetLabel, '']
    logBattle(table, `Missing power data for ${name} — combat blocked.${advice}`, 'attack')
    notify(table, 'error', `Missing power data: ${name}. Cannot resolve combat.`)
    return undefined
  }

  changeBoard(table, 'player', (board) => restCharacter(board, attacker.card.uid))
  const powers = `Base ${own.base} + ${own.attached} DON!! = ${own.effective} vs ${other.effective}`
  logBattle(table, `${attackerName} attacked ${targetLabel}. ${powers}.`, 'attack')
  const flags = getCombatFlags(dataOf(state, attacker.card))
  return { attackerName, power: own.effective, flags, target, targetLabel, targetPower: other.effective }
}

/**
 * Compares the powers that openAttack measured. They are not calculated again, so later changes to
 * the boards don't affect the result.
 */
function finishAiDefenseDamage(table: Table, attack: Attack): void {
  const { attackerName, power, target, targetLabel, targetPower } = attack
  const pairing = `${attackerName} ${power} vs ${targetLabel} ${targetPower}`
  // Only a lower power fails: 6000 against 7000 does no damage, while 5000 against 5000 succeeds.
  if (power < targetPower) {
    logBattle(table, `Attack failed — ${pairing}. No damage.`, 'attack')
    notify(table, 'warning', `Attack failed (${power} < ${targetPower})`)
    return
  }
  logBattle(table, `Attack success — ${pairing}.`, 'attack')
  if (target.zone === 'leader') {
    hitEnemyLeader(table, attack)
    return
  }
  enemyTrash(table, { uid: target.card.uid, zone: 'character' })
  logBattle(table, `${attackerName} K.O.'d ${targetLabel}.`, 'ko')
  notify(table, 'success', `${targetLabel} K.O.'d → Trash`)
}

/**
 * Deals one hit, or two with Double Attack, and ends the match if a hit finds no Life.
 */
function hitEnemyLeader(table: Table, { attackerName, power, flags }: Attack): void {
  // Uses the Life count from before the attack: [When Attacking] effects don't change the outcome of their
  // battle
  let life = table.start.boards.enemy.life.length
  for (let hits = flags.hasDoubleAttack ? 2 : 1; hits > 0; hits--) {
    // Checked before Life is taken, so removing the last Life doesn't win by itself. With 1 Life,
    // a Double Attack takes it and then wins. With 2 Life, it leaves 0 and the match goes on.
    if (life === 0) {
      logBattle(table, `${attackerName} → Enemy Leader · ${power} pwr · You win`, 'attack')
      notify(table, 'success', 'You win — Enemy Leader has no life remaining.')
      declareWinner(table, 'player')
      return
    }
    life--
    // With Banish, the Life card goes to the trash instead of the enemy's hand.
    enemyTakeLife(table, { banish: flags.hasBanish })
    logBattle(table, `${attackerName} dealt 1 damage → Enemy Leader. Life remaining: ${life}.`, 'life')
    notify(table, 'success', `Enemy Leader took 1 damage · life ${life}`)
  }
}
