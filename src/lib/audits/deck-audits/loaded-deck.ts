/*
 * Turns starter decks into parsed lists with card lookups, the shared input for the audits of deck
 * loading. `loadDecks` resolves each deck separately and also replays how the simulator would
 * build its side, while `resolveAllDecks` makes one request for all decks and skips that replay.
 * `loadDecksOrThrow` adds a check on top of `loadDecks` so that an outage isn't mistaken for lost
 * cards.
 */
import type { StarterDeck } from '@/data/starter-decks'
import { type ParsedDeckList, parseDeckList } from '@/lib/deck-parser'
import { type DeckLookups, inspectBuildSide, type SimLoadStep } from '@/lib/dozad-test-runner/build-side'
import { type CardLookup, type ResolveOptions, resolveDeck } from '@/lib/one-piece-cards'
import { upperTrimmed } from './card-names'
import { type DeckRun, lookUpEach, mapSequentially } from './map-sequentially'
import { describeFailedSources, lookupCardAuthoritative } from './query-sources'
import { nameDeck } from './starter-lines'

export type ParsedDeck = { deck: StarterDeck; parsed: ParsedDeckList }

/** `loadSteps` contains what the simulator did with each physical copy. */
export type LoadedDeck = ParsedDeck & { lookups: DeckLookups; loadSteps: SimLoadStep[] }

export type ResolvedDecks = { decks: ParsedDeck[]; lookups: DeckLookups }

const parseDeck = (deck: StarterDeck): ParsedDeck => ({ deck, parsed: parseDeckList(deck.list) })

/**
 * Converts the lookups to a `Map`, whose `size` and `has` the audits use to compare resolved keys
 * with the parsed cards.
 */
async function resolve(names: string[], options: ResolveOptions): Promise<DeckLookups> {
  return new Map(Object.entries((await resolveDeck(names, options)).lookups))
}

/** Resolves the decks one by one. The missing-card report shows `source` and, with `namesDeck`, the deck. */
export function loadDecks(run: DeckRun, source: string, { namesDeck = false } = {}): Promise<LoadedDeck[]> {
  return mapSequentially(run, run.decks.map(parseDeck), async ({ deck, parsed }) => {
    const lookups = await resolve(parsed.cards, namesDeck ? { source, ...nameDeck(deck) } : source)
    // `parsed.cards` has an item for each physical copy, while the lookups have one key per code.
    // Passing the copies as `entries` is what gives duplicates load steps of their own.
    const { loadSteps } = inspectBuildSide(lookups, { entries: parsed.cards })
    return { deck, parsed, lookups, loadSteps }
  })
}

/**
 * Loads decks for the audits of deck loading. Throws if a source failed to respond, since the loader would
 * seem to have lost its cards.
 */
export async function loadDecksOrThrow(...request: Parameters<typeof loadDecks>): Promise<LoadedDeck[]> {
  const decks = await loadDecks(...request)
  const lookups = decks.flatMap((deck) => [...deck.lookups.values()])
  // A lookup without a card doesn't tell an unknown code from a silent source, so just these codes
  // are looked up again. A code that the sources answer but don't know passes this check.
  const unknown = lookups.flatMap(({ card, code }) => (card || !code ? [] : code))
  const answers = await lookUpEach(request[0], unknown, lookupCardAuthoritative)
  const silence = describeFailedSources(
    [...answers.values()].flatMap(({ silent }) => silent),
    answers.size,
  )
  if (silence) throw new Error(`${silence} Run the audit again.`)
  return decks
}

/**
 * The decks share one lookup map here, so its size says nothing about a single deck.
 */
export async function resolveAllDecks(run: DeckRun, source: string): Promise<ResolvedDecks> {
  const decks = run.decks.map(parseDeck)
  return {
    decks,
    lookups: await resolve(
      decks.flatMap(({ parsed }) => parsed.cards),
      source,
    ),
  }
}

/**
 * A missing card and an empty type both end up as null.
 */
export const getLossLookupType = (lookup: CardLookup | undefined) => upperTrimmed(lookup?.card?.type) || null

export const leaderOf = ({ loadSteps }: LoadedDeck) =>
  loadSteps.find(({ zone }) => zone === 'leader')?.sim ?? null
