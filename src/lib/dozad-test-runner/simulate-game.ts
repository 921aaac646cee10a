// Simulates a game between two computer sides, with simpler rules than the practice board. The audits measure
// exactly these rules: the side that starts a round alternates (A B, B A); active Characters can be attacked;
// blockers never block; counter cards never leave the hand.
import { otherSide } from '@/lib/dozad-rules'
import type { Chance } from '@/lib/simulator/engine/chance'
import { playAttackPhase } from './attacks/attack-phase'
import type { Game } from './game'
import type { GameOptions, SimGameResult } from './game-records'
import { resultOf } from './game-result'
import { playMainPhase } from './main-phase'
import { setUpGame } from './set-up'
import { startTurn } from './start-of-turn'

const DEFAULT_MAX_TURNS = 25

export function simulateGame(options: GameOptions, chance: Chance): SimGameResult {
  const game = setUpGame(options, chance)
  while (!game.ending) playNextTurn(game)
  return resultOf(game, game.ending)
}

/** Plays one turn of one side, or ends the game after `maxTurns` rounds. */
export function playNextTurn(game: Game): void {
  const opensRound = game.trace.length % 2 === 0
  if (opensRound && game.round >= (game.options.maxTurns ?? DEFAULT_MAX_TURNS)) {
    game.ending = { outcome: 'max_turns', winner: null }
    return
  }
  if (opensRound) game.round++

  const opener = game.round % 2 === 1 ? game.firstSide : otherSide(game.firstSide)
  const turn = startTurn(game, opensRound ? opener : otherSide(opener))
  if (!turn) return
  playMainPhase(turn)
  if (!game.ending) playAttackPhase(turn)
}
