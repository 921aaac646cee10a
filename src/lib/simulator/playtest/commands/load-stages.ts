// Steps shared by loading a single deck and starting a match.
import { shuffle } from '@/lib/base/shuffle'
import { parseDeckList } from '@/lib/deck-parser'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type Board, emptyBoard } from '@/lib/simulator/engine/board'
import type { Chance } from '@/lib/simulator/engine/chance'
import { act, pause, request, type Sequence } from '../sequence'
import type { DeckText } from '../state'
import { type Table, writeConsole } from '../table'

export const DEFAULT_LIFE = 5

/** Waits long enough for the overlay to render the last change. */
export const tickFrame = () => pause(30)

export function* showStage(stage: string): Sequence {
  yield* act((table) => table.set({ deckLoadingStage: stage }))
  yield* tickFrame()
}

/** Returns no lookups if the request fails: the cards are then played without data, by name only. */
export function* fetchLookups(lists: readonly string[], source: string): Sequence<CardLookups> {
  const names = [...new Set(lists.flatMap((list) => parseDeckList(list).cards))]
  if (names.length === 0) return {}
  try {
    return yield* request(({ lookUpCards }) => lookUpCards(names, source))
  } catch (error) {
    yield* act((table) => writeConsole(table, 'warn', `[deck-load] no card data for ${source}`, error))
    return {}
  }
}

export function mergeLookups(table: Table, found: CardLookups): void {
  table.set({ lookups: { ...table.state.lookups, ...found } })
}

/** Returns a board that contains only the shuffled deck. */
export function buildBoard({ list, name }: DeckText, startingLife: number, chance: Chance): Board {
  const cards = parseDeckList(list).cards.map((entry) => ({
    uid: chance.nextId(),
    name: entry,
    rested: false,
  }))
  return { ...emptyBoard(), deck: shuffle(cards, chance), deckList: list, deckName: name, startingLife }
}
