/*
 * Checks whether each side of a simulated game began with the leader, life, hand and deck that its
 * list implies. The deck list is first condensed into a `DeckMeta`, once per deck, and each game
 * is then compared with it for both sides. The report gathers the games with the number of times
 * each flag occurred.
 */
import { truthyKeys } from '@/lib/audits/lists'
import type { BoardSide } from '@/lib/dozad-rules'
import type { DeckLookups } from '@/lib/dozad-test-runner/build-side'
import type { SimGameResult } from '@/lib/dozad-test-runner/game-records'
import { countFlags } from './flags'

/**
 * The flags are typed by these keys, so a new flag needs a label here before it compiles.
 */
export const DECKINIT_FLAG_LABELS = {
  deck_size_below_expected: 'Deck size below expected card count',
  no_leader: 'Leader missing from deck definition',
  life_setup_failed: 'Life pile not populated (0 cards)',
  opening_hand_failed: 'Opening hand not populated (< 5 cards)',
  deck_starts_at_zero: 'Remaining deck starts at 0',
  deck_starts_at_one: 'Remaining deck starts at 1',
}

export type DeckMeta = ReturnType<typeof computeDeckMeta>
export type DeckInitSide = ReturnType<typeof buildDeckInitSide>
export type DeckInitReport = ReturnType<typeof buildDeckInitReport>

export function computeDeckMeta(
  deckId: string,
  deckName: string,
  parsedCards: readonly string[],
  lookups: DeckLookups,
) {
  // Keeps one entry per copy, so four copies count as four. Names without a lookup or with another
  // type match nothing and end up in `unknownCount`.
  const namesOf = (type: string) =>
    parsedCards.filter((name) => lookups.get(name)?.card?.type?.toUpperCase() === type)
  const leaders = namesOf('LEADER')
  const codes = leaders.map((name) => lookups.get(name)?.card?.cardCode || lookups.get(name)?.code || name)
  const characterCount = namesOf('CHARACTER').length
  const eventCount = namesOf('EVENT').length
  const stageCount = namesOf('STAGE').length
  // With several leaders, `leaderId` is that of the last one while `leaderCount` shows them all.
  return {
    deckId,
    deckName,
    expectedCards: parsedCards.length,
    leaderId: codes.at(-1) ?? null,
    leaderCount: leaders.length,
    characterCount,
    eventCount,
    stageCount,
    unknownCount: parsedCards.length - leaders.length - characterCount - eventCount - stageCount,
  }
}

export function buildDeckInitSide(game: SimGameResult, side: BoardSide, meta: DeckMeta) {
  const opening = game.openingHands.find((hand) => hand.side === side)
  // The first record of the side's own turn, where `me` is its board. If the side never had a
  // turn, life and deck below count as 0 and are flagged.
  const firstBoard = game.trace.find(({ activeSide }) => activeSide === side)?.board.me
  const initialHandSize = opening?.initialHandCodes.length ?? 0
  // Null means that no hand was recorded after the mulligan, and the initial hand then counts as
  // final. A recorded hand of 0 cards stays 0.
  const postMulliganHandSize = opening?.postMulliganHandCodes?.length ?? null
  const finalHandSize = postMulliganHandSize ?? initialHandSize
  const lifeAssigned = firstBoard?.lifeCount ?? 0
  const remainingDeck = firstBoard?.deckCount ?? 0
  // A list of 51 cards with 1 leader, 5 life and 5 in hand leaves 40. With the tolerance below, 39
  // is accepted and 38 is flagged.
  const computedRemaining = meta.expectedCards - meta.leaderCount - lifeAssigned - finalHandSize
  return {
    side,
    meta,
    initialHandSize,
    postMulliganHandSize,
    finalHandSize,
    lifeAssigned,
    remainingDeck,
    computedRemaining,
    flags: truthyKeys<keyof typeof DECKINIT_FLAG_LABELS>({
      // One card may be missing, since the board is recorded after the first draw.
      deck_size_below_expected: remainingDeck < computedRemaining - 1,
      no_leader: meta.leaderId === null,
      life_setup_failed: lifeAssigned <= 0,
      opening_hand_failed: finalHandSize < 5,
      deck_starts_at_zero: remainingDeck === 0,
      deck_starts_at_one: remainingDeck === 1,
    }),
  }
}

export function buildDeckInitReport(
  games: readonly SimGameResult[],
  matchupLabel: string,
  playerMeta: DeckMeta,
  enemyMeta: DeckMeta,
  now: Date,
) {
  // Merges the flags of both sides without duplicates, so a flag that both have counts once for
  // the game.
  const rows = games.map((game, place) => {
    const player = buildDeckInitSide(game, 'player', playerMeta)
    const enemy = buildDeckInitSide(game, 'enemy', enemyMeta)
    return { index: place + 1, player, enemy, flags: [...new Set([...player.flags, ...enemy.flags])] }
  })
  return {
    ts: now.getTime(),
    matchupLabel,
    totalGames: rows.length,
    playerMeta,
    enemyMeta,
    games: rows,
    ...countFlags(rows),
  }
}
