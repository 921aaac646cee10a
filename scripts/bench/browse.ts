import { openFullMarketplace } from './full-marketplace.ts'
import { format, measureRate } from './measure.ts'

const PAGES = [
  ['first page', '/browse'],
  ['one game', '/browse?game=lorcana'],
  ['search for two rare words', '/browse?q=blastoise+shadowless'],
  ['search for two common words', '/browse?q=umbreon+ex'],
  ['game and price', '/browse?game=one_piece&min=1000&max=1500'],
] as const

/** Measures the query and the server rendering of the browse page with 100,000 listings. */
export async function benchBrowse(): Promise<string[]> {
  const { render, timeQuery } = await openFullMarketplace()
  const lines: string[] = []
  for (const [name, path] of PAGES) {
    const time = await timeQuery(path, 'browse_listings')
    const rate = await measureRate(() => render(path))
    lines.push(
      `/browse of 100,000 listings, ${name}: query ${time.toFixed(1)} ms, ${format(rate)} server renders a second`,
    )
  }
  return lines
}
