/*
 * Opens a turn: it readies the side's cards, draws, adds DON!! and then assesses the threat from
 * the opponent. The order matters, because the assessment and the trace must see the new hand and
 * DON!!. The trace joins the game at once and is also handed out with the turn, so the later
 * phases fill in the same object.
 */
import { MAX_DON } from '@/data/starter-decks'
import { fightersOf, type SimSide } from '@/lib/dozad-ai/sim-side'
import { scoreOpponentThreat, type ThreatAssessment } from '@/lib/dozad-ai/threat'
import { type BoardSide, otherSide, validateAddDon, validateDraw } from '@/lib/dozad-rules'
import type { Game, Turn } from './game'
import type { SimSideSummary, SimTurnTrace } from './game-records'

/** Refreshes, draws and adds DON!!. A side that can't draw loses the game and gets no turn. */
export function startTurn(game: Game, side: BoardSide): Turn | undefined {
  const me = game.sides[side]
  const op = game.sides[otherSide(side)]
  for (const card of fightersOf(me)) {
    card.rested = false
    card.playedThisTurn = false
  }

  // The side that opens the game skips its first draw; the other side draws in round 1 already.
  const opensGame = game.round === 1 && side === game.firstSide
  if (!opensGame) {
    if (!validateDraw(me.deck.length, 1).allowed) {
      game.ending = { outcome: `deck_out_${side}`, winner: otherSide(side) }
      return undefined
    }
    me.hand.push(me.deck.shift()!)
  }

  // Both sides gain 1 in round 1 and 2 afterwards, so a total runs 1, 3, 5 and so on up to
  // `MAX_DON`.
  const gain = game.round === 1 ? 1 : 2
  if (validateAddDon(me.totalDon, gain).allowed) me.totalDon = Math.min(MAX_DON, me.totalDon + gain)
  // Refills even when no DON!! was gained, so what was spent last turn is available again.
  me.activeDon = me.totalDon

  const threat = scoreOpponentThreat({ me, op })
  const trace = openTrace(game.round, side, me, op, threat)
  // `playNextTurn` tells from the number of traces whether a turn opens a round, so each turn must
  // add exactly one.
  game.trace.push(trace)
  return { game, side, me, op, threat, trace }
}

/**
 * Copies names and counts, so later moves on the board don't alter the recorded state.
 */
function summarize({ leader, characters, life, deck }: SimSide): SimSideSummary {
  return {
    leader: leader?.name ?? null,
    characters: characters.map(({ name }) => name),
    lifeCount: life.length,
    deckCount: deck.length,
  }
}

function openTrace(
  turn: number,
  activeSide: BoardSide,
  me: SimSide,
  op: SimSide,
  threat: ThreatAssessment,
): SimTurnTrace {
  // An unset flag leaves `false` here, which is filtered out before joining: two worries give
  // "need blocker; preserve life".
  const worries = [
    threat.needBlocker && 'need blocker',
    threat.preferKO && 'prefer KO over leader',
    threat.preserveLife && 'preserve life',
  ]
  return {
    turn,
    activeSide,
    board: { me: summarize(me), op: summarize(op) },
    handSize: me.hand.length,
    activeDon: me.activeDon,
    totalDon: me.totalDon,
    candidates: [],
    selected: null,
    reason: '',
    attackEvals: [],
    endOfTurn: { handSize: 0, activeDon: 0, charactersCount: 0, myLife: 0, opLife: 0 },
    opponentThreatScore: threat.score,
    threatBreakdown: threat.breakdown,
    projectedEnemyAttacks: threat.projectedEnemyAttacks,
    projectedEnemyLethalRisk: threat.projectedEnemyLethalRisk,
    defensiveReason: worries.filter(Boolean).join('; ') || 'none',
  }
}
