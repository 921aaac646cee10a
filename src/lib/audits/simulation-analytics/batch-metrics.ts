/*
 * Turns the game summaries of one matchup into averages, counts of endings and a record for each
 * deck. The sums and the endings are gathered first, and the figures are then ratios of them. The
 * denominators differ: some figures are per side's turn, one is per DON phase and others are per
 * game.
 */
import type { BoardSide } from '@/lib/dozad-rules'
import { meanOf, ratio } from './figures'
import { addUp, countEndings, type GameSummary } from './game-summary'

export type NamedDeck = { id: string; name: string }

export type AiBatchMetrics = ReturnType<typeof aggregate>

export function aggregate(games: readonly GameSummary[], playerDeck: NamedDeck, enemyDeck: NamedDeck) {
  const totals = addUp(games)
  const endings = countEndings(games)
  // Both decks share this total. With 20 games, 9 player wins and 8 enemy wins, the losses are 11
  // and 12, so the 3 games without a winner count twice.
  const totalGames = games.length
  // A game without a winner is a loss for both decks.
  const deckStat = ({ id, name }: NamedDeck, side: BoardSide, wins: number) => ({
    deckId: id,
    deckName: name,
    side,
    games: totalGames,
    wins,
    losses: totalGames - wins,
    winRate: ratio(wins, totalGames),
  })
  return {
    totalGames,
    avgTurns: meanOf(games, (game) => game.turns),
    avgAttacksPerTurn: ratio(totals.attacks, totals.sideTurns),
    avgHandSizeEndTurn: ratio(totals.handSize, totals.sideTurns),
    avgDonSpent: ratio(totals.donSpent, totals.donPhases),
    avgLifeDamageDealt: ratio(totals.lifeDamage, totalGames),
    avgCountersUsed: ratio(totals.counterCards, totalGames),
    avgBlockersUsed: ratio(totals.blockedAttacks, totalGames),
    deckOutLosses: endings.deckOut,
    lifeZeroLosses: endings.lifeZero,
    maxTurnsHits: endings.maxTurns,
    illegalStates: endings.illegal,
    playerWins: endings.playerWins,
    enemyWins: endings.enemyWins,
    deckStats: [
      deckStat(playerDeck, 'player', endings.playerWins),
      deckStat(enemyDeck, 'enemy', endings.enemyWins),
    ],
  }
}
