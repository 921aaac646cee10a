import { browserStore } from '@/lib/base/browser-store'

/** One attack of the computer opponent: made, refused by the rules, or missed. */
export type AttackDecisionEntry = {
  /** When the entry was written, in milliseconds. */
  ts: number
  /** `solo`: the practice board's opponent; `ai-vs-ai`: the test runner. */
  source: 'solo' | 'ai-vs-ai'
  matchupLabel: string
  turn: number
  attacker: string
  attackerCode?: string
  attackerPower: number
  target: string
  targetKind: 'leader' | 'character'
  targetPower: number
  score: number
  /** The named parts of the score. */
  breakdown: Record<string, number>
  reasons: string[]
  alternativesConsidered: number
  topAlternative?: { attacker: string; target: string; score: number } | null
  executed: boolean
  /** How the attack ended. Only the test runner records this. */
  outcome?: AttackOutcome
  reasonChosen: string
  /** The rules check that refused a chosen attack. */
  validatorRejection?: { code: string; reason: string; source: string }
  /** An attack that was possible when the opponent ended its phase without attacking. */
  missedOpportunity?: { attacker: string; target: string; expectedScore: number }
}

export type AttackOutcome = {
  resolved: boolean
  damageDealt: number
  counterForced: boolean
  counterPowerSpent: number
  blocked: boolean
  lethal: boolean
  blockedReason?: string
}

export const MAX_ENTRIES = 4000

const log = browserStore<AttackDecisionEntry[]>('dozad:attack-decision-log:v1', () => [], Array.isArray)

/** Returns the whole log, oldest first. Its entries are not validated. */
export function getAttackDecisions(): AttackDecisionEntry[] {
  return log.read()
}

/** Adds entries to the log. Each call rewrites the whole log, so pass many entries together. */
export function pushAttackDecisions(...entries: AttackDecisionEntry[]): void {
  // Ignores full storage, since a missing log entry must not stop a game
  if (entries.length > 0) log.tryWrite(log.read().concat(entries).slice(-MAX_ENTRIES))
}

export function clearAttackDecisions(): void {
  log.remove()
}

/** Returns `num` as a percentage of `denom`, with one decimal. */
export function pctOf(num: number, denom: number): number {
  // Multiplies first: 201 / 400 * 1000 gives slightly less than 502.5, which would be rounded down
  return denom <= 0 ? 0 : Math.round((num * 1000) / denom) / 10
}
