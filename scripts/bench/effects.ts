import { load } from './load.ts'
import { format } from './measure.ts'

const ROUNDS = 200

/**
 * Measures how fast effect texts are parsed. The starter decks contain no card texts, so each matcher's
 * example is used instead.
 */
export async function benchEffects(): Promise<string[]> {
  const { parseGuidedSteps } = await load<typeof import('../../src/lib/simulator/effect-text/parse')>(
    'simulator/effect-text/parse',
  )
  const { WORKED_EXAMPLES } = await load<
    typeof import('../../src/lib/simulator/effect-text/test-data/worked-examples')
  >('simulator/effect-text/test-data/worked-examples')
  const texts = WORKED_EXAMPLES.map(([, clause]) => `[On Play] ${clause}.`)

  const measure = (text: string) => {
    const start = performance.now()
    for (let round = 0; round < ROUNDS; round++) parseGuidedSteps(text, 'OnPlay')
    return (performance.now() - start) / ROUNDS
  }
  texts.forEach(measure)
  const times = texts.map((text) => ({ text, ms: measure(text) })).sort((a, b) => b.ms - a.ms)
  const total = times.reduce((sum, { ms }) => sum + ms, 0)
  const slowest = times[0]!
  return [
    `Effect texts read: ${format((texts.length * 1000) / total)} a second`,
    `The slowest of them: ${slowest.ms.toFixed(3)} ms, "${slowest.text}"`,
  ]
}
