import { load } from './load.ts'
import { format } from './measure.ts'
import { readStarterDeck } from './starter-decks.ts'

const SEED = 1
const BOTH = { player: true, enemy: true }
const HARD = { hardMain: BOTH, hardObserve: BOTH, hardCounter: BOTH }

/** Measures how fast the computer plays two starter decks against each other. */
export async function benchGames(): Promise<string[]> {
  const { runBatch } = await load<typeof import('../../src/lib/dozad-test-runner/run-batch')>(
    'dozad-test-runner/run-batch',
  )
  const [player, enemy] = [await readStarterDeck(0), await readStarterDeck(1)]
  const decks = {
    playerLookups: player.lookups,
    playerEntries: player.entries,
    enemyLookups: enemy.lookups,
    enemyEntries: enemy.entries,
  }
  // Silences the warnings about cards whose text is not understood: each play of one would log another.
  console.warn = () => {}
  const secondsFor = (games: number, level = {}) => {
    const start = performance.now()
    runBatch({ ...decks, ...level, games }, SEED)
    return (performance.now() - start) / 1000
  }

  secondsFor(200, HARD)
  const [hundred, thousand, hard] = [secondsFor(100), secondsFor(1000), secondsFor(500, HARD)]
  return [
    `Headless games: ${format(1000 / thousand)} a second at Normal, ${format(500 / hard)} at Hard`,
    `1,000 games take ${(thousand / hundred).toFixed(1)} times as long as 100`,
  ]
}
