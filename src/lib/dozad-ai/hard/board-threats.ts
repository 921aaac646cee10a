/*
 * Estimates how dangerous the opposing board is. Each character gets a score from its power,
 * state, keywords and card text, and the report lists them by that score. The report also compares
 * the number of opposing fighters with our Life to warn of a possible lethal next turn. The
 * reasons kept with each entry aren't just for display, since the engine test reads them back.
 */
import { DEFAULT_LEADER_POWER, hasKeyword } from '@/lib/dozad-keywords'
import { hasText, isBlocker, isRush } from '../card-readers'
import { explainTerms, firstOf } from '../score-sheet'
import { fightersOf } from '../sim-side'
import { type AiCardView, type AiOpponentView, type AiSelfView, effPower } from '../views'

export type ThreatEntry = {
  uid: string
  name: string
  power: number
  rested: boolean
  hasBlocker: boolean
  threatScore: number
  reasons: string[]
}

export type BoardThreatReport = {
  /** Highest score first. */
  threats: ThreatEntry[]
  highest: ThreatEntry | null
  opponentCanThreatenLethalNextTurn: boolean
  opponentNextTurnAttackers: number
  myLifeCount: number
}

const GAINS_DON = /\bDON!!|\+1 DON\b|attach.*don/i
/**
 * Repeated value needs a match here and in `GAINS_VALUE`; a recurring timing alone scores nothing.
 */
const EVERY_TURN = /\b(?:On Your Turn|End of Your Turn|Activate: Main)\b/i
const GAINS_VALUE = /\b(?:search|reveal|trash|rest)\b/i

/** Scores the threat of one opposing card. `leaderPower` is the power of the Leader that it would attack. */
export function scoreSingleThreat(card: AiCardView, leaderPower: number): ThreatEntry {
  const { uid, name, rested, meta } = card
  const power = effPower(card)
  // One point per full 1000 above 3000: 6500 gives 3, while 3999 gives 0. Results of 0 or less are
  // left out, so weak cards aren't penalised.
  const surplus = Math.floor((power - 3000) / 1000)
  const hasBlocker = isBlocker(meta)
  const { score, reasons } = explainTerms([
    ['power', surplus, surplus > 0],
    firstOf(['active attacker', 5, !rested], ['rested (refreshes next turn)', 2]),
    ['blocker', 6, hasBlocker],
    ['rush', 3, isRush(meta)],
    ['double-attack', 4, hasKeyword(meta, 'DoubleAttack')],
    ['card-advantage engine', 3, hasText(meta, /\bdraw\b/i)],
    ['DON acceleration', 3, hasText(meta, GAINS_DON)],
    ['repeated value generator', 2, hasText(meta, EVERY_TURN) && hasText(meta, GAINS_VALUE)],
    ['can-pressure-leader next turn', 3, leaderPower > 0 && power >= leaderPower - 1000],
  ])
  return { uid, name, power, rested, hasBlocker, threatScore: score, reasons }
}

/** Whether the card's text suggests that it draws cards, gains DON!! or generates value repeatedly. */
export function isEngine({ reasons }: ThreatEntry): boolean {
  // Matches the labels written by `scoreSingleThreat`. Rewording one of those labels without
  // changing this pattern would silently stop the card from counting as an engine.
  return reasons.some((reason) => /card-advantage|repeated value|DON acceleration/i.test(reason))
}

export function evaluateBoardThreats(self: AiSelfView, opponent: AiOpponentView): BoardThreatReport {
  const leaderPower = self.leader ? effPower(self.leader, true) : DEFAULT_LEADER_POWER
  const threats = opponent.characters
    .map((card) => scoreSingleThreat(card, leaderPower))
    .sort((a, b) => b.threatScore - a.threatScore)
  // Lethal takes one attacker more than our Life, as the last hit must land at 0 Life: at 3 Life,
  // 4 attackers raise the warning.
  const attackers = fightersOf(opponent).length
  return {
    threats,
    highest: threats[0] ?? null,
    opponentCanThreatenLethalNextTurn: attackers >= self.lifeCount + 1,
    opponentNextTurnAttackers: attackers,
    myLifeCount: self.lifeCount,
  }
}
