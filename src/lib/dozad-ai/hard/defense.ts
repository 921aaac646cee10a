/*
 * Adjusts the Normal defence with regard to what each blocker is worth. The available blockers are
 * classified and sorted so that the first is the cheapest to give up, and a single pass then
 * either returns one change or leaves the Normal decision alone. A change can turn an accepted hit
 * into a block, swap a critical blocker for a lesser one, or drop the block entirely. The counters
 * are updated last, from the final decision, so they describe what is actually played.
 */
import { type AiDefenseDecision, type AiDefenseInput, chooseDefense, damageOf } from '../defense'
import { type AiCardView, activeBlockers, effectivePowerOf } from '../views'
import { BLOCKER_CLASSES, type BlockerClass, classifyBlocker } from './blocker-class'
import { gradeHit } from './race'

export type HardBlockerTelemetry = ReturnType<typeof emptyHardBlockerTelemetry>

export function emptyHardBlockerTelemetry() {
  return {
    blockersSeen: 0,
    criticalBlockersSeen: 0,
    standardBlockersSeen: 0,
    disposableBlockersSeen: 0,
    blockersPreserved: 0,
    blockersSacrificed: 0,
    criticalBlockersPreserved: 0,
    criticalBlockersLost: 0,
    disposableBlockersUsed: 0,
    blockerPreventedLethal: 0,
    blockerSavedLife: 0,
    blockerMisuseDetected: 0,
    // These two stay 0, since a defence has no targets
    opponentBlockersTargeted: 0,
    opponentCriticalBlockersRemoved: 0,
  }
}

/**
 * The ways in which the Hard defence can deviate from the Normal one, with the telemetry counters that each
 * increments.
 */
const DEVIATIONS = {
  none: [],
  blocked_lethal: ['blockerPreventedLethal'],
  promoted_block_to_save_life: ['blockerSavedLife'],
  swap_to_disposable: ['blockerMisuseDetected', 'criticalBlockersPreserved'],
  preserved_critical: ['criticalBlockersPreserved'],
} satisfies Record<string, (keyof HardBlockerTelemetry)[]>

type Deviation = keyof typeof DEVIATIONS

export type HardDefenseDecision = AiDefenseDecision & {
  /**
   * `chosenBlockerClass` is also set if Normal's own block stands, in which case the deviation is
   * `none` and there are no notes.
   */
  hardBlocker: { chosenBlockerClass: BlockerClass | null; deviation: Deviation; notes: string[] }
}

export type HardDefenseContext = {
  side: { oppCanLethalNextTurn: boolean }
  /** Running totals, updated in place. */
  telemetry?: HardBlockerTelemetry
}

type Blocker = { card: AiCardView; klass: BlockerClass; score: number; survives: boolean }

/** A change to the Normal decision. Without a `blocker`, the hit is accepted. */
type Change = { deviation: Deviation; blocker?: Blocker; why: string; note: string }

/**
 * Chooses the Normal defence, then reconsiders it: uses cheap blockers to save Life and spares valuable ones.
 */
export function chooseDefenseHard(
  input: AiDefenseInput,
  { side, telemetry }: HardDefenseContext,
): HardDefenseDecision {
  const base = chooseDefense(input)
  const blockers = rankBlockers(input, side.oppCanLethalNextTurn)
  const change = reconsider(input, base, blockers)
  const decision = change ? applyChange(base, change) : base
  // Looked up after the change is applied, so this is the blocker really used. It is undefined if
  // the hit is accepted or only countered.
  const blocker = blockers.find(({ card }) => card.uid === decision.blockerUid)
  const deviation = change?.deviation ?? 'none'
  if (telemetry) count(telemetry, blockers, blocker, deviation)
  return {
    ...decision,
    hardBlocker: {
      chosenBlockerClass: blocker?.klass ?? null,
      deviation,
      notes: change ? [change.note] : [],
    },
  }
}

/**
 * Returns the possible blockers, least valuable class first. Within a class, those that survive the block
 * come first, then those with the lowest score.
 */
function rankBlockers(input: AiDefenseInput, oppCanLethalNextTurn: boolean): Blocker[] {
  // Against an unblockable attacker the list is empty, so none of the changes below can apply.
  const cards = input.attackerIsUnblockable ? [] : activeBlockers(input.self.characters)
  const owner = {
    lifeCount: input.self.lifeCount,
    otherActiveBlockerCount: cards.length - 1,
    oppCanLethalNextTurn,
  }
  // A blocker survives only with more power than the attacker; a tie loses it. Class outweighs
  // survival in the order: a disposable blocker that would fall still comes before a standard one
  // that would survive.
  return cards
    .map((card) => ({
      card,
      ...classifyBlocker(card, owner),
      survives: effectivePowerOf(card) > input.attackerPower,
    }))
    .sort(
      (a, b) =>
        BLOCKER_CLASSES.indexOf(a.klass) - BLOCKER_CLASSES.indexOf(b.klass) ||
        Number(b.survives) - Number(a.survives) ||
        a.score - b.score,
    )
}

function reconsider(input: AiDefenseInput, base: AiDefenseDecision, blockers: Blocker[]): Change | undefined {
  // Can be negative, if the damage exceeds the remaining Life.
  const lifeAfter = input.self.lifeCount - damageOf(input)
  const { isFatal, isDangerous } = gradeHit(input.targetKind === 'leader', lifeAfter)
  // Equal power is enough for the attacker to hit. An accepted attack that would fail anyway needs
  // no block.
  const takesHit = base.action === 'accept' && input.attackerPower >= input.targetEffectivePower
  const [cheapest] = blockers
  // Because of the sorting, this is the cheapest blocker that isn't critical.
  const spare = blockers.find(({ klass }) => klass !== 'critical')

  // Fatal hits are tested first, since only they justify giving up a critical blocker, and even
  // then just if nothing cheaper is available.
  if (takesHit && isFatal && cheapest) {
    return {
      deviation: 'blocked_lethal',
      blocker: cheapest,
      why: `block to prevent loss (${cheapest.klass})`,
      note: `promoted ACCEPT→BLOCK (${cheapest.klass}) — would lose life`,
    }
  }
  // A dangerous but survivable hit never promotes a critical blocker: if all blockers are
  // critical, Normal's acceptance stands.
  if (takesHit && isDangerous && spare) {
    return {
      deviation: 'promoted_block_to_save_life',
      blocker: spare,
      why: `preserve life with ${spare.klass} blocker`,
      note: `promoted ACCEPT→BLOCK (${spare.klass}) — life would drop to ${lifeAfter}`,
    }
  }

  const planned = blockers.find(({ card }) => card.uid === base.blockerUid)
  // Also leaves if Normal planned no block at all. In a fatal hit, Normal's critical block is kept
  // rather than swapped.
  if (planned?.klass !== 'critical' || isFatal) return undefined
  if (spare) {
    return {
      deviation: 'swap_to_disposable',
      blocker: spare,
      why: `swap critical → ${spare.klass} blocker`,
      note: `preserved CRITICAL ${planned.card.name} → used ${spare.klass} ${spare.card.name}`,
    }
  }
  // With no substitute, the critical blocker still blocks a dangerous hit. Only a hit that is
  // neither fatal nor dangerous is let through to spare it.
  if (isDangerous) return undefined
  return {
    deviation: 'preserved_critical',
    why: 'preserve sole CRITICAL blocker',
    note: 'preserved sole CRITICAL blocker — accept low-impact hit',
  }
}

function applyChange(base: AiDefenseDecision, { blocker, why }: Change): AiDefenseDecision {
  // Replaces the action as a whole, so counters from the Normal decision are dropped. The uid is
  // added only for a block, which lets the caller's lookup find no blocker after an acceptance.
  return {
    action: blocker ? 'block' : 'accept',
    counterUids: [],
    ...(blocker && { blockerUid: blocker.card.uid }),
    reason: `[hard:m4] ${why} — ${base.reason}`,
    valuation: base.valuation,
  }
}

function count(
  totals: HardBlockerTelemetry,
  seen: Blocker[],
  used: Blocker | undefined,
  deviation: Deviation,
): void {
  totals.blockersSeen += seen.length
  // Builds the counter's name from the class, so renaming a class means renaming its
  // `BlockersSeen` counter as well.
  for (const { klass } of seen) totals[`${klass}BlockersSeen`]++
  for (const counter of DEVIATIONS[deviation]) totals[counter]++
  // Any block counts as a sacrifice here, even one that the blocker survives, and the blockers
  // that stayed back aren't added to the preserved ones. With three blockers seen, an accepted hit
  // adds 3 to `blockersPreserved`, while a block adds only 1 to `blockersSacrificed`.
  if (used) totals.blockersSacrificed++
  else totals.blockersPreserved += seen.length
  if (used?.klass === 'disposable') totals.disposableBlockersUsed++
  // Unlike a sacrifice, a loss requires that the blocker doesn't survive.
  if (used?.klass === 'critical' && !used.survives) totals.criticalBlockersLost++
}
