import { MAX_CHARACTERS, MAX_DON, MAX_STAGE, type PhaseKey } from '@/data/starter-decks'

export type BoardSide = 'player' | 'enemy'

export function otherSide(side: BoardSide): BoardSide {
  return side === 'player' ? 'enemy' : 'player'
}

/** The result of every rules check. */
export type LegalityResult = {
  allowed: boolean
  /** `warning`: the action is allowed, but `reason` is shown. */
  severity: 'info' | 'warning' | 'block'
  /** Shown to the player. */
  reason: string
  code: string
  /** Whether the player may override the refusal. */
  canOverride?: boolean
}

export type RulesMode = 'sandbox' | 'assisted' | 'strict'

export const DEFAULT_RULES_MODE: RulesMode = 'assisted'

export const RULES_MODE_LABEL: Record<RulesMode, string> = {
  sandbox: 'Sandbox',
  assisted: 'Assisted',
  strict: 'Strict',
}

export const RULES_MODE_DESC: Record<RulesMode, string> = {
  sandbox: 'Anything goes. Warnings only — no blocking.',
  assisted: 'Block obvious illegal actions. Allow manual override for edge cases.',
  strict: 'Block all illegal basic actions. No overrides on core rules.',
}

export function ok(code = 'OK', reason = 'Allowed'): LegalityResult {
  return { allowed: true, severity: 'info', reason, code }
}

export function block(code: string, reason: string, canOverride = false): LegalityResult {
  return { allowed: false, severity: 'block', reason, code, canOverride }
}

function caution(code: string, reason: string): LegalityResult {
  return { allowed: true, severity: 'warning', reason, code }
}

/** Returns the first refusal, or the last result if nothing is refused. */
function firstRefusal(...results: LegalityResult[]): LegalityResult {
  return results.find((result) => !result.allowed) ?? results.at(-1)!
}

/** Relaxes or tightens a refusal according to the mode. Allowed actions stay as they are. */
export function applyMode(result: LegalityResult, mode: RulesMode): LegalityResult {
  if (result.allowed) return result
  if (mode === 'sandbox') return { ...result, allowed: true, severity: 'warning' }
  if (mode === 'strict') return { ...result, canOverride: false }
  return result
}

export function validateTurnOwner(actor: BoardSide, turnOwner: BoardSide): LegalityResult {
  if (actor === turnOwner) return ok()
  const reason = actor === 'player' ? 'It is not your turn.' : "It is not the enemy's turn."
  return block('NOT_YOUR_TURN', reason, true)
}

const PHASE_RULES = new Map<string, [phase: PhaseKey, code: string, reason: string]>([
  ['play', ['main', 'WRONG_PHASE_PLAY', 'Cards are normally played during the Main Phase.']],
  ['attack', ['main', 'WRONG_PHASE_ATTACK', 'Attacks normally happen during the Main Phase.']],
  ['draw', ['draw', 'WRONG_PHASE_DRAW', 'Drawing normally happens during the Draw Phase.']],
  ['don', ['don', 'WRONG_PHASE_DON', 'DON!! is normally gained during the DON!! Phase.']],
])

export function validatePhaseAction(
  action: 'play' | 'attack' | 'draw' | 'don',
  phase?: PhaseKey,
): LegalityResult {
  const rule = PHASE_RULES.get(action)
  if (!rule) return ok()
  const [properPhase, code, reason] = rule
  return phase === properPhase ? ok() : block(code, reason, true)
}

// The checks below test whether a number is illegal, never whether it is legal: comparisons with NaN are
// false, so an unknown number never blocks a game.
const UNKNOWN = Number.NaN

export function validateCharacterPlay(characterCount = UNKNOWN): LegalityResult {
  return characterCount >= MAX_CHARACTERS
    ? block('CHARACTER_FULL', `Character area is full (max ${MAX_CHARACTERS}).`, true)
    : ok()
}

export function validateStagePlay(stageCount = UNKNOWN): LegalityResult {
  return stageCount >= MAX_STAGE
    ? block('STAGE_FULL', `Stage area already has a card (max ${MAX_STAGE}).`, true)
    : ok()
}

export function validateAttachDON(activeDon = UNKNOWN, required = 1): LegalityResult {
  return activeDon < required
    ? block('INSUFFICIENT_DON_ACTIVE', `Need ${required} active DON!! (have ${activeDon}).`, true)
    : ok()
}

export function validatePayCost(activeDon = UNKNOWN, cost = UNKNOWN): LegalityResult {
  return cost > 0 && activeDon < cost
    ? block('INSUFFICIENT_DON', `Need ${cost} active DON!! to pay this cost (have ${activeDon}).`, true)
    : ok()
}

export function validateLifeAction(currentLife = UNKNOWN, delta = UNKNOWN): LegalityResult {
  return currentLife + delta < 0 ? block('LIFE_UNDERFLOW', 'Life cannot go below 0.') : ok()
}

export function validateAddDon(currentDon = UNKNOWN, add = UNKNOWN): LegalityResult {
  if (currentDon >= MAX_DON) return block('DON_MAX', `Maximum is ${MAX_DON} DON!! in the pool.`)
  return currentDon + add > MAX_DON
    ? caution('DON_PARTIAL', `Only ${MAX_DON - currentDon} of ${add} DON!! can be added (cap ${MAX_DON}).`)
    : ok()
}

export function validateDraw(deckCount = UNKNOWN, n = 1): LegalityResult {
  if (deckCount <= 0) return block('DECK_EMPTY', 'Deck is empty — cannot draw.')
  return deckCount < n ? caution('DECK_PARTIAL', `Only ${deckCount} of ${n} cards available to draw.`) : ok()
}

type TurnContext = { actor: BoardSide; turnOwner: BoardSide }
type PhaseContext = TurnContext & { phase?: PhaseKey }
type AreaContext = { destination: string; characterCount?: number; stageCount?: number }

export type PlayCardContext = PhaseContext & AreaContext & { activeDon?: number; cost?: number | null }

export function validatePlayCard(ctx: PlayCardContext): LegalityResult {
  return firstRefusal(
    validateTurnOwner(ctx.actor, ctx.turnOwner),
    validatePhaseAction('play', ctx.phase),
    ctx.destination === 'character'
      ? validateCharacterPlay(ctx.characterCount)
      : validateStagePlay(ctx.stageCount),
    validatePayCost(ctx.activeDon, ctx.cost ?? UNKNOWN),
  )
}

export type AttackContext = PhaseContext & {
  /** Set if an effect forbids the attack. `reason` is shown to the player. */
  cannotAttack?: { reason: string } | null
  attackerRested?: boolean
  /** The acting side's own turn number. */
  turn?: number
  attackerPlayedThisTurn?: boolean
  attackerIsLeader?: boolean
  /** Whether the attacker has [Rush] or [Rush: Character]. */
  attackerHasRush?: boolean
  targetIsActiveCharacter?: boolean
}

const ATTACK_RULES: [code: string, isBroken: (ctx: AttackContext) => boolean | undefined, reason: string][] =
  [
    ['ATTACKER_RESTED', (ctx) => ctx.attackerRested, 'This card is rested and cannot attack.'],
    ['NO_ATTACK_TURN_1', (ctx) => (ctx.turn ?? UNKNOWN) <= 1, 'You cannot attack on the first turn.'],
    [
      'SUMMONING_SICKNESS',
      (ctx) => ctx.attackerPlayedThisTurn && !ctx.attackerIsLeader && !ctx.attackerHasRush,
      'Characters cannot attack on the turn they were played (needs Rush).',
    ],
    [
      'TARGET_ACTIVE',
      (ctx) => ctx.targetIsActiveCharacter,
      'Cannot target an active Character — only rested Characters or the Leader.',
    ],
  ]

export function validateAttack(ctx: AttackContext): LegalityResult {
  return firstRefusal(
    validateTurnOwner(ctx.actor, ctx.turnOwner),
    validatePhaseAction('attack', ctx.phase),
    ctx.cannotAttack ? block('CANNOT_ATTACK', ctx.cannotAttack.reason, true) : ok(),
    ...ATTACK_RULES.map(([code, isBroken, reason]) => (isBroken(ctx) ? block(code, reason, true) : ok())),
  )
}

export type RulesAction =
  | { type: 'playCard'; ctx: PlayCardContext }
  | { type: 'attack'; ctx: AttackContext }
  | ({ type: 'attachDon'; activeDon?: number; required?: number } & PhaseContext)
  | ({ type: 'addDon'; currentDon?: number; add?: number } & PhaseContext)
  | ({ type: 'draw'; deckCount?: number; n?: number } & PhaseContext)
  | { type: 'takeLife'; currentLife?: number; delta?: number }
  | ({ type: 'endTurn' } & TurnContext)
  | ({ type: 'moveCard' } & TurnContext & AreaContext)

export function isActionLegal(action: RulesAction): LegalityResult {
  switch (action.type) {
    case 'playCard':
      return validatePlayCard(action.ctx)
    case 'attack':
      return validateAttack(action.ctx)
    case 'attachDon':
      return firstRefusal(
        validateTurnOwner(action.actor, action.turnOwner),
        validatePhaseAction('play', action.phase),
        validateAttachDON(action.activeDon, action.required),
      )
    case 'addDon':
      return firstRefusal(
        validateTurnOwner(action.actor, action.turnOwner),
        validatePhaseAction('don', action.phase),
        validateAddDon(action.currentDon, action.add),
      )
    case 'draw':
      return firstRefusal(
        validateTurnOwner(action.actor, action.turnOwner),
        validatePhaseAction('draw', action.phase),
        validateDraw(action.deckCount, action.n),
      )
    case 'takeLife':
      return validateLifeAction(action.currentLife, action.delta)
    case 'endTurn':
      return validateTurnOwner(action.actor, action.turnOwner)
    case 'moveCard':
      return firstRefusal(
        validateTurnOwner(action.actor, action.turnOwner),
        action.destination === 'character' ? validateCharacterPlay(action.characterCount) : ok(),
        action.destination === 'stage' ? validateStagePlay(action.stageCount) : ok(),
      )
    default:
      return ok()
  }
}
