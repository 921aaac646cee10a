/** One attack that the computer opponent made, was refused, or missed. */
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
  /** How the attack ended; only the test runner knows. */
  outcome?: AttackOutcome
  reasonChosen: string
  /** The rules check that refused a chosen attack. */
  validatorRejection?: { code: string; reason: string; source: string }
  /** An attack that was there when the opponent ended its phase without one. */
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

const STORAGE_KEY = 'dozad:attack-decision-log:v1'
const MAX_ENTRIES = 4000

/** The whole log, oldest first. */
export function getAttackDecisions(): AttackDecisionEntry[] {
  if (typeof window === 'undefined') return []
  try {
    const stored: unknown = JSON.parse(window.localStorage.getItem(STORAGE_KEY) ?? '[]')
    return Array.isArray(stored) ? stored : []
  } catch {
    // Damaged or unreadable: an empty log, which the next entry replaces.
    return []
  }
}

/** Each call rewrites the whole log, so whoever has many entries passes them together. */
export function pushAttackDecisions(...entries: AttackDecisionEntry[]): void {
  if (typeof window === 'undefined' || entries.length === 0) return
  const log = getAttackDecisions().concat(entries).slice(-MAX_ENTRIES)
  try {
    window.localStorage.setItem(STORAGE_KEY, JSON.stringify(log))
  } catch {
    // Storage is full or switched off. The log is a by-product: a game must not stop for it.
  }
}

export function clearAttackDecisions(): void {
  if (typeof window === 'undefined') return
  try {
    window.localStorage.removeItem(STORAGE_KEY)
  } catch {
    // Storage is switched off, so there is no log either.
  }
}

/** `num` as a percentage of `denom`, with one decimal. */
export function pctOf(num: number, denom: number): number {
  return denom <= 0 ? 0 : Math.round((num / denom) * 1000) / 10
}
