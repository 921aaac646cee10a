/*
 * Simulates one game per deck, with the deck on both sides, to count how its cards are spread over
 * the zones at the start. Decks are loaded first and then played one at a time through
 * mapSequentially. The counts come from the first trace entry in which the player is active, and
 * countCards adds them up to the number of cards accounted for.
 */
import { runBatch } from '@/lib/dozad-test-runner/run-batch'
import { type LoadedDeck, loadDecksOrThrow } from '../loaded-deck'
import { type DeckRun, mapSequentially } from '../map-sequentially'

export type OpeningZones = Record<'leader' | 'life' | 'hand' | 'field' | 'trash' | 'deck', number>
export type OpenedDeck = LoadedDeck & { zones: OpeningZones }

/** Plays each deck against itself and reads the first player's zones before any card is drawn or played. */
export async function measureOpenings(
  run: DeckRun,
  source: string,
  { withEntries }: { withEntries: boolean },
) {
  return mapSequentially(run, await loadDecksOrThrow(run, source), async (loaded): Promise<OpenedDeck> => {
    const entries = withEntries ? loaded.parsed.cards : undefined
    const { games } = runBatch({
      playerLookups: loaded.lookups,
      enemyLookups: loaded.lookups,
      playerEntries: entries,
      enemyEntries: entries,
      games: 1,
      stopOnError: false,
      playerFirst: true,
    })
    // A deck without a leader never gets a turn.
    const turn = games[0]?.trace.find(({ activeSide }) => activeSide === 'player')
    const board = turn?.board.me
    // Without such a turn every count is 0, so the deck stays in the result with a total of 0.
    const zones = {
      leader: board?.leader ? 1 : 0,
      life: board?.lifeCount ?? 0,
      hand: turn?.handSize ?? 0,
      field: board?.characters.length ?? 0,
      trash: 0,
      deck: board?.deckCount ?? 0,
    }
    return { ...loaded, zones }
  })
}

export const countCards = ({ leader, life, hand, field, trash, deck }: OpeningZones) =>
  leader + life + hand + field + trash + deck
