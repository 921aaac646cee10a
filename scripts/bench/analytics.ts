import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { load } from './load.ts'
import { format } from './measure.ts'
import { readStarterDeck } from './starter-decks.ts'

const CHUNK = 5
const ROUNDS = 10
const PROFILES = { player: 'hard', enemy: 'normal' } as const
const HARD = { player: true }
const DECKS = { player: { id: 'a', name: 'A' }, enemy: { id: 'b', name: 'B' } }

/** Measures how much time and memory the statistics of the AI analytics panel take on top of the games. */
export async function benchAnalytics(): Promise<string[]> {
  const { runBatch } = await load<typeof import('../../src/lib/dozad-test-runner/run-batch')>(
    'dozad-test-runner/run-batch',
  )
  const { collectAnalytics } = await load<
    typeof import('../../src/lib/audits/simulation-analytics/analytics-report')
  >('audits/simulation-analytics/analytics-report')
  const [player, enemy] = [await readStarterDeck(0), await readStarterDeck(1)]
  const options = {
    playerLookups: player.lookups,
    playerEntries: player.entries,
    enemyLookups: enemy.lookups,
    enemyEntries: enemy.entries,
    hardMain: HARD,
    hardObserve: HARD,
    hardCounter: HARD,
  }
  // Silences the warnings about cards whose text is not understood: each play of one would log another.
  console.warn = () => {}

  const chunkTimes: number[] = []
  function play(analytics: ReturnType<typeof collectAnalytics>, games: number) {
    for (let played = 0; played < games; played += CHUNK) {
      chunkTimes.push(timeOf(() => analytics.add(runBatch({ ...options, games: CHUNK }))))
    }
  }

  const hundred = collectAnalytics(DECKS, PROFILES, 100)
  play(hundred, 100)
  const heldAfterHundred = heapInUse()
  hundred.finish(new Date())

  // Alternates games with and without statistics, so that a change in the machine's load affects both.
  const thousand = collectAnalytics(DECKS, PROFILES, 1000)
  chunkTimes.length = 0
  let [bare, full] = [0, 0]
  for (let round = 0; round < ROUNDS; round++) {
    bare += timeOf(() => runBatch({ ...options, games: 1000 / ROUNDS }))
    full += timeOf(() => play(thousand, 1000 / ROUNDS))
  }
  const heldAfterThousand = heapInUse()
  full += timeOf(() => thousand.finish(new Date()))

  return [
    `AI analytics: 1,000 games with all statistics take ${format(full)} ms, ${(full / bare).toFixed(2)} times the bare games`,
    `The heap holds ${format(heldAfterThousand)} MB after them, and ${format(heldAfterHundred)} MB after 100`,
    `The longest chunk of ${CHUNK} games, for which the page stands still: ${format(Math.max(...chunkTimes))} ms`,
  ]
}

function timeOf(work: () => unknown): number {
  const start = performance.now()
  work()
  return performance.now() - start
}

/** Returns the size of the heap in megabytes, after a full garbage collection. */
function heapInUse(): number {
  setFlagsFromString('--expose-gc')
  runInNewContext('gc')()
  return process.memoryUsage().heapUsed / 1e6
}
