import type { Run } from '@/lib/audits/frame/audit'
import { parseDeckList } from '@/lib/deck-parser'
import type { AiProfileId } from '@/lib/dozad-ai/profile-table'
import type { BoardSide } from '@/lib/dozad-rules'
import type { DeckLookups } from '@/lib/dozad-test-runner/build-side'
import type { GameOptions } from '@/lib/dozad-test-runner/game-records'
import { type BatchResult, runBatch } from '@/lib/dozad-test-runner/run-batch'
import { resolveDeck } from '@/lib/one-piece-cards'

export type Matchup<Deck> = { player: Deck; enemy: Deck }

export type SideProfiles = Record<BoardSide, AiProfileId>

export type PlayedChunk<Deck> = {
  matchup: Matchup<Deck>
  batch: BatchResult
  /** The index of the batch's first game within the matchup. */
  firstGame: number
  /** The cards with which the games were played. */
  sides: Required<Pick<GameOptions, 'playerEntries' | 'enemyEntries' | 'playerLookups' | 'enemyLookups'>>
}

type Plan<Deck> = {
  matchups: readonly Matchup<Deck>[]
  gamesEach: number
  /** How many games are played before the page can render again. */
  chunkSize: number
  /** Names the caller in the missing-card report. */
  source: string
  profiles?: SideProfiles
  phaseOf?(matchup: Matchup<Deck>, place: number): string
  /** Receives each chunk of games once. `playMatchups` doesn't keep them, since their traces are large. */
  onChunk(chunk: PlayedChunk<Deck>): void
}

/**
 * Returns the game options that depend on the profiles. Only Hard changes any, so Easy and Normal play alike.
 */
function hardSwitches(profiles?: SideProfiles) {
  const isHard = { player: profiles?.player === 'hard', enemy: profiles?.enemy === 'hard' }
  return { hardMain: isHard, hardObserve: isHard, hardCounter: isHard }
}

/** Plays until all games are played or the run is cancelled, and returns how many were played. */
export async function playMatchups<Deck extends { list: string }>(
  plan: Plan<Deck>,
  run: Run,
): Promise<number> {
  const { matchups, gamesEach, chunkSize } = plan
  const entriesOf = (deck: Deck) => parseDeckList(deck.list).cards
  const names = matchups.flatMap(({ player, enemy }) => [...entriesOf(player), ...entriesOf(enemy)])
  const { lookups } = await resolveDeck(names, plan.source)
  const lookupsOf = (entries: string[]): DeckLookups =>
    new Map(Object.entries(lookups).filter(([name]) => entries.includes(name)))

  let played = 0
  for (const [place, matchup] of matchups.entries()) {
    const [playerEntries, enemyEntries] = [entriesOf(matchup.player), entriesOf(matchup.enemy)]
    const sides = {
      playerEntries,
      enemyEntries,
      playerLookups: lookupsOf(playerEntries),
      enemyLookups: lookupsOf(enemyEntries),
    }
    for (let firstGame = 0; firstGame < gamesEach; firstGame += chunkSize) {
      run.setProgress(played, matchups.length * gamesEach, plan.phaseOf?.(matchup, place))
      await run.pause()
      if (run.signal.aborted) return played
      const games = Math.min(chunkSize, gamesEach - firstGame)
      const batch = runBatch({ ...sides, ...hardSwitches(plan.profiles), games, stopOnError: false })
      played += batch.games.length
      plan.onChunk({ matchup, batch, firstGame, sides })
    }
  }
  return played
}
