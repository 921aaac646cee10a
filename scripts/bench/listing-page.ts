import { createHash } from 'node:crypto'
import { openFullMarketplace } from './full-marketplace.ts'
import { format, measureRate } from './measure.ts'

/** A Pokémon single for sale, the most frequent kind of listing. */
const LISTING = `/listing/${toUuid(createHash('md5').update('listing 110').digest('hex'))}`

/** Measures how fast a listing's page renders, and how long its queries take among 100,000 listings. */
export async function benchListingPage(): Promise<string[]> {
  const { render, timeQuery, timeVisit } = await openFullMarketplace()
  const rate = await measureRate(() => render(LISTING))
  const reads = [
    `the listing ${formatTime(await timeQuery(LISTING, 'listings'))}`,
    `its saves ${formatTime(await timeQuery(LISTING, 'listing_totals'))}`,
  ]
  for (const { url, time } of await timeVisit(LISTING)) reads.push(`${describe(url)} ${formatTime(time)}`)
  return [
    `/listing/… of 100,000: ${format(rate)} server renders a second`,
    `what it reads: ${reads.join(', ')}`,
  ]
}

function describe({ pathname, searchParams }: URL): string {
  const table = pathname.split('/').at(-1)!
  if (table !== 'listings') return table
  return searchParams.get('status') === 'eq.sold' ? 'past sales' : 'similar listings'
}

const formatTime = (time: number) => `${time.toFixed(1)} ms`

function toUuid(hex: string): string {
  return hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
