/*
 * Audits single games for results that look implausible, such as a deck-out with cards left or
 * attacks that never cost life. Each game becomes a row that joins the totals of `summarizeGame`
 * with each side's life and deck at the start and end, and the flags are decided from that row's
 * figures. The report then averages the rows and counts their flags.
 */
import { truthyKeys } from '@/lib/audits/lists'
import type { BoardSide } from '@/lib/dozad-rules'
import type { SimGameResult, SimOutcome } from '@/lib/dozad-test-runner/game-records'
import { meanOf, ratio } from './figures'
import { countFlags } from './flags'
import { summarizeGame } from './game-summary'

export const FLAG_LABELS = {
  deckout_before_10_drawn: 'Deck-out before 10 cards drawn',
  deckout_with_deck_remaining: 'Deck-out with deck still containing cards',
  zero_life_damage_with_attacks: 'Zero life damage while attacks occurred',
  low_don_spend_after_turn_3: 'DON spent < 1 after turn 3',
  no_legal_win_condition: 'Game ended without legal win condition',
}

/**
 * Typed by outcome, so a new outcome doesn't compile until it has a text here.
 */
const LOSS_CAUSES: Record<SimOutcome, string> = {
  player_won: 'enemy life → 0',
  enemy_won: 'player life → 0',
  deck_out_player: 'player deck-out',
  deck_out_enemy: 'enemy deck-out',
  max_turns: 'max-turn ceiling',
  illegal_state: 'illegal state',
}

export type IntegritySide = ReturnType<typeof sideStart>
export type GameIntegrityRow = ReturnType<typeof buildIntegrityRow>
export type GameIntegrityReport = ReturnType<typeof buildIntegrityReport>

/**
 * Takes the start from the first record of the side's own turn, so cards drawn before that record
 * aren't counted. A side that never had a turn gets 0 for both deck sizes, and so 0 cards drawn,
 * while its life falls back to the final value.
 */
export function sideStart({ trace, finalLife, finalDeck }: SimGameResult, side: BoardSide) {
  const boards = trace.filter(({ activeSide }) => activeSide === side).map(({ board }) => board.me)
  const startingDeck = boards[0]?.deckCount ?? 0
  // Uses the final deck, not the last turn's record, since that turn's effects may still draw cards.
  const endingDeck = boards.length > 0 ? finalDeck[side] : 0
  // Cards returned to the deck can leave it larger than at the start, and the drawn count then
  // stays at 0.
  return {
    startingLife: boards[0]?.lifeCount ?? finalLife[side],
    endingLife: finalLife[side],
    startingDeck,
    endingDeck,
    cardsDrawn: Math.max(0, startingDeck - endingDeck),
  }
}

export function buildIntegrityRow(game: SimGameResult, index: number) {
  const { outcome, winner, turns, totals } = summarizeGame(game)
  const player = sideStart(game, 'player')
  const enemy = sideStart(game, 'enemy')
  // Maps each deck-out to the side whose deck ran out. For other outcomes the lookup gives
  // undefined, which turns both deck-out flags off.
  const deckOuts: Partial<Record<SimOutcome, IntegritySide>> = {
    deck_out_player: player,
    deck_out_enemy: enemy,
  }
  const deckedOut = deckOuts[outcome]
  // Is 0 when there were no late phases. The flag based on it therefore also asks for more than 3
  // turns, counted over both sides, so that very short games aren't flagged.
  const avgDonSpentAfterTurn3 = ratio(totals.lateDonSpent, totals.lateDonPhases)
  return {
    index,
    outcome,
    winner: winner ?? '—',
    lossCause: LOSS_CAUSES[outcome],
    turns,
    player,
    enemy,
    attacksDeclared: totals.attacks,
    attacksExecuted: totals.resolvedAttacks,
    attacksOnLeader: totals.attacksOnLeader,
    attacksOnCharacter: totals.attacks - totals.attacksOnLeader,
    lifeDamageDealt: totals.lifeDamage,
    lifeDamagePreventedByCounter: totals.lifeSavedByCounter,
    lifeDamagePreventedByBlocker: totals.blockedAttacks,
    avgDonAvailable: ratio(totals.donAvailable, totals.sideTurns),
    totalDonSpent: totals.donSpent,
    avgDonSpentAfterTurn3,
    flags: truthyKeys<keyof typeof FLAG_LABELS>({
      deckout_before_10_drawn: deckedOut !== undefined && deckedOut.cardsDrawn < 10,
      deckout_with_deck_remaining: deckedOut !== undefined && deckedOut.endingDeck > 0,
      zero_life_damage_with_attacks: totals.attacks > 0 && totals.lifeDamage === 0,
      low_don_spend_after_turn_3: totals.sideTurns > 3 && avgDonSpentAfterTurn3 < 1,
      no_legal_win_condition: outcome === 'max_turns' || outcome === 'illegal_state',
    }),
  }
}

/**
 * The averages are taken per game, so a short game weighs as much as a long one. `avgDonSpent` is
 * the mean of whole-game totals here, whereas `buildMatchupStats` divides by phases, so the two
 * can't be compared.
 */
export function buildIntegrityReport(games: readonly SimGameResult[], matchupLabel: string, now: Date) {
  const rows = games.map((game, place) => buildIntegrityRow(game, place + 1))
  return {
    ts: now.getTime(),
    matchupLabel,
    totalGames: rows.length,
    games: rows,
    totals: {
      avgTurns: meanOf(rows, (row) => row.turns),
      avgAttacksDeclared: meanOf(rows, (row) => row.attacksDeclared),
      avgAttacksExecuted: meanOf(rows, (row) => row.attacksExecuted),
      avgLifeDamageDealt: meanOf(rows, (row) => row.lifeDamageDealt),
      avgDonSpent: meanOf(rows, (row) => row.totalDonSpent),
      avgDonSpentAfterTurn3: meanOf(rows, (row) => row.avgDonSpentAfterTurn3),
      ...countFlags(rows),
    },
  }
}
