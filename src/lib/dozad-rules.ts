import { MAX_CHARACTERS, MAX_STAGE } from '@/data/starter-decks'

export type BoardSide = 'player' | 'enemy'

/** The answer of every rules check. */
export type LegalityResult = {
  allowed: boolean
  /** `warning`: allowed, with a caution to show. */
  severity: 'info' | 'warning' | 'block'
  /** Shown to the player. */
  reason: string
  code: string
  /** Whether the player may go ahead with a refused action all the same. */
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

/** How strictly a refusal is enforced. What is allowed stays as it is in every mode. */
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

// The checks of numbers ask for what is wrong, never for what is right: a number that nobody knows compares
// false, and an unknown number must not stop a game.

export function validateCharacterPlay(characterCount: number): LegalityResult {
  return characterCount >= MAX_CHARACTERS
    ? block('CHARACTER_FULL', `Character area is full (max ${MAX_CHARACTERS}).`, true)
    : ok()
}

export function validateStagePlay(stageCount: number): LegalityResult {
  return stageCount >= MAX_STAGE
    ? block('STAGE_FULL', `Stage area already has a card (max ${MAX_STAGE}).`, true)
    : ok()
}

export function validateAttachDON(activeDon: number, required = 1): LegalityResult {
  return activeDon < required
    ? block('INSUFFICIENT_DON_ACTIVE', `Need ${required} active DON!! (have ${activeDon}).`, true)
    : ok()
}

export function validatePayCost(activeDon: number, cost: number): LegalityResult {
  return cost > 0 && activeDon < cost
    ? block('INSUFFICIENT_DON', `Need ${cost} active DON!! to pay this cost (have ${activeDon}).`, true)
    : ok()
}

export function validateLifeAction(currentLife: number, delta: number): LegalityResult {
  return currentLife + delta < 0 ? block('LIFE_UNDERFLOW', 'Life cannot go below 0.') : ok()
}
