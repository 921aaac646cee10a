/*
 * Turns the chosen options into a list of matchups with a number of games for each, or into a
 * sentence that says why the run can't start. planCombat checks what the mode needs before it
 * builds anything; the two modes with many decks share pairInRing, which also splits the games
 * among the matchups. Callers tell the two results apart by type: a string is a refusal.
 */
import type { Matchup } from '@/lib/audits/simulation-analytics/play-matchups'
import { shuffle } from '@/lib/base/shuffle'
import type { LibraryDeck, LibrarySource } from '@/lib/decks/library/library-deck'

export type CombatOptions = {
  source: LibrarySource
  decks: LibraryDeck[]
  mode: 'single' | 'matchup' | 'random' | 'top50'
  playerId: string
  enemyId: string
  /** The number of games per matchup, or of the whole run in the modes "random" and "top50". */
  games: number
}

export type CombatPlan = { label: string; matchups: Matchup<LibraryDeck>[]; gamesEach: number }

const FEWEST_GAMES = 5

/** Returns what a run would play, or the reason why it can't start. */
export function planCombat(options: CombatOptions, random: () => number): CombatPlan | string {
  const { source, decks, mode, games } = options
  // An id that isn't among the decks gives undefined, which the modes "single" and "matchup" turn
  // into a message.
  const [player, enemy] = [options.playerId, options.enemyId].map((id) =>
    decks.find((deck) => deck.id === id),
  )
  switch (mode) {
    case 'single':
      if (!player) return 'Pick a deck.'
      return {
        label: `${player.deck_name} (mirror)`,
        matchups: [{ player, enemy: player }],
        gamesEach: games,
      }
    case 'matchup':
      if (!player || !enemy) return 'Pick player and enemy decks.'
      return { label: nameMatchup({ player, enemy }), matchups: [{ player, enemy }], gamesEach: games }
    case 'random': {
      if (decks.length < 2) return 'Need at least 2 decks.'
      // Takes at most 10 decks; with fewer, all of them play.
      const sample = shuffle(decks, { random }).slice(0, 10)
      return pairInRing(`Random Sample (${sample.length} matchups)`, sample, games)
    }
    case 'top50':
      if (source !== 'public') return 'Switch source to Public Decks first.'
      if (decks.length < 2) return 'Need at least 2 public decks.'
      return pairInRing('Top 50 Public Decks', decks.slice(0, 50), games)
  }
}

/**
 * Each deck plays once as the player and once as the enemy, against its neighbours in the list.
 * Needs at least two decks, as a single one would meet itself.
 */
function pairInRing(label: string, decks: LibraryDeck[], budget: number): CombatPlan {
  const matchups = decks.map((player, place) => ({ player, enemy: decks[(place + 1) % decks.length]! }))
  // The minimum can exceed the budget: 100 games over 50 matchups would be 2 each, but 5 are
  // played, 250 in all. A remainder is dropped, so 25 games over 10 matchups also end at 5 each,
  // or 50 in all.
  return { label, matchups, gamesEach: Math.max(FEWEST_GAMES, Math.floor(budget / matchups.length)) }
}

export const nameMatchup = ({ player, enemy }: Matchup<LibraryDeck>) =>
  `${player.deck_name} vs ${enemy.deck_name}`
