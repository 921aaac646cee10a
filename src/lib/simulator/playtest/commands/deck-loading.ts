import { parseDeckList } from '@/lib/deck-parser'
import { describeUnclear } from '@/lib/decks/deck-wording'
import type { AiProfileId } from '@/lib/dozad-ai/profile-table'
import type { BoardSide } from '@/lib/dozad-rules'
import { act, type Sequence } from '../sequence'
import type { DeckLoad, DeckText, MatchInfo } from '../state'
import { boardOf, notify, type OnSide, setBoard, type Table, writeConsole } from '../table'
import { buildBoard, DEFAULT_LIFE, fetchLookups, mergeLookups, showStage } from './load-stages'
import { prepareMatch } from './match-start'
import { interruptGame } from './questions'
import { setPreferences, setView } from './view'

const SIDES = {
  player: {
    label: 'loadPlayerDeck',
    source: 'playtable:load',
    untitled: 'Untitled deck',
    noCards: 'No cards detected in deck list.',
  },
  enemy: {
    label: 'loadEnemyDeck',
    source: 'playtable:enemy-load',
    untitled: 'Enemy deck',
    noCards: 'No cards detected in enemy deck list.',
  },
}

const MIN_DECK_SIZE = 10

export function loadDeckFromList(
  table: Table,
  { side = 'player', list, name, life = DEFAULT_LIFE }: OnSide & DeckText & { life?: number },
): void {
  const { cards, skipped, unclear } = parseDeckList(list)
  if (cards.length === 0) {
    notify(table, 'error', SIDES[side].noCards)
    return
  }
  if (skipped > 0 && cards.length === 1) {
    notify(table, 'warning', `${skipped} ${skipped === 1 ? 'line' : 'lines'} could not be parsed.`)
  }
  if (unclear) notify(table, 'warning', describeUnclear(unclear))
  setView(table, { loaderOpen: false })
  runDeckLoad(table, { kind: 'deck', side, deck: { list, name: name || SIDES[side].untitled }, life })
}

type StartOptions = {
  /** A side that isn't listed plays its current deck. */
  decks?: Partial<Record<BoardSide, DeckText>>
  /** If missing, the first player is chosen at random. */
  playerFirst?: boolean
  rematch?: boolean
}

export function startMatch(table: Table, { decks: chosen, playerFirst, rematch }: StartOptions): void {
  const deckOf = (side: BoardSide) =>
    chosen?.[side] ?? { list: boardOf(table, side).deckList, name: boardOf(table, side).deckName }
  const decks = { player: deckOf('player'), enemy: deckOf('enemy') }
  if (!decks.player.list) notify(table, 'error', 'Load a player deck first.')
  else if (parseDeckList(decks.player.list).cards.length < MIN_DECK_SIZE) {
    notify(table, 'error', 'Player deck is too small to start a match.')
  } else runDeckLoad(table, { kind: 'match', decks, playerFirst, rematch })
}

type HubDeck = { deck_name: string; list: string }

export type HubStartConfig = MatchInfo & {
  playerDeck: HubDeck
  opponentDeck: HubDeck
  profile: AiProfileId
}

export function handleHubStart(table: Table, config: HubStartConfig): void {
  const { playerDeck, opponentDeck, profile, starting, matchType } = config
  const player = { list: playerDeck.list, name: playerDeck.deck_name }
  const enemy = { list: opponentDeck.list, name: opponentDeck.deck_name }
  setPreferences(table, { aiProfile: profile, hubDismissed: true })
  setView(table, { hubOpen: false })
  table.set({ matchInfo: { starting, matchType } })
  const playerFirst = starting === 'random' ? undefined : starting === 'first'
  startMatch(table, { decks: { player, enemy }, playerFirst })
}

export function retryDeckLoad(table: Table): void {
  if (table.state.lastDeckLoad) runDeckLoad(table, table.state.lastDeckLoad)
}

export function dismissDeckLoadError(table: Table): void {
  table.set({ deckLoadingError: null })
}

function runDeckLoad(table: Table, load: DeckLoad): void {
  if (table.state.deckLoading) {
    notify(table, 'info', 'Deck is still loading…')
    return
  }
  interruptGame(table)
  table.set({ deckLoading: true, deckLoadingError: null, lastDeckLoad: load })
  table.emit({ kind: 'sequence', sequence: loadBehindOverlay(load), lasts: 'visit' })
}

function* loadBehindOverlay(load: DeckLoad): Sequence {
  try {
    yield* load.kind === 'match' ? prepareMatch(load) : loadOneDeck(load.side, load.deck, load.life)
  } catch (error) {
    const label = load.kind === 'match' ? 'startMatch' : SIDES[load.side].label
    yield* act((table) => {
      writeConsole(table, 'error', `[deck-load] ${label} failed`, error)
      table.set({ deckLoadingError: 'Failed to load deck. Please try again.' })
    })
  }
  yield* act((table) => table.set({ deckLoading: false, deckLoadingStage: null, prepChecklist: null }))
}

function* loadOneDeck(side: BoardSide, deck: DeckText, life: number): Sequence {
  yield* showStage('Loading Deck...')
  yield* showStage('Fetching Card Data...')
  const found = yield* fetchLookups([deck.list], SIDES[side].source)
  yield* showStage('Building Simulator State...')
  yield* act((table) => {
    mergeLookups(table, found)
    setBoard(table, side, buildBoard(deck, life, table.chance))
  })
  yield* showStage('Validating Deck...')
  yield* act((table) => notify(table, 'success', 'Deck loaded successfully.'))
}

/** Looks up the card data of each changed deck, including decks restored from storage or a snapshot. */
export function lookUpChangedDecks(table: Table): void {
  for (const side of ['player', 'enemy'] as const) {
    if (boardOf(table, side).deckList !== table.start.boards[side].deckList) lookUpDeck(table, side)
  }
}

export function lookUpDeck(table: Table, side: BoardSide): void {
  const { deckList } = boardOf(table, side)
  if (deckList) table.emit({ kind: 'sequence', sequence: refreshLookups(side, deckList), lasts: 'visit' })
}

function* refreshLookups(side: BoardSide, list: string): Sequence {
  const found = yield* fetchLookups([list], `playtable:${side}-deck`)
  yield* act((table) => {
    if (boardOf(table, side).deckList === list) mergeLookups(table, found)
  })
}
