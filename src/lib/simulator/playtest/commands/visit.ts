import { interruptedPhase, runAiTurn } from '../opponent-turn/turn'
import type { DeckText } from '../state'
import type { SavedVisit } from '../storage'
import type { Table } from '../table'
import { loadDeckFromList, lookUpDeck, retryDeckLoad } from './deck-loading'
import { interruptGame } from './questions'
import { setPreferences, setView } from './view'

export type HandedOverDeck = DeckText & { startingLife?: number }

/**
 * Restores the saved game. A deck handed over by another tool replaces the player's side and keeps the hub
 * closed.
 */
export function beginVisit(table: Table, saved: SavedVisit, handedOver: HandedOverDeck | null): void {
  const { revealEnemyHand, ...fields } = saved
  table.set({ ...fields, hydrated: true })
  if (handedOver?.list) {
    const { list, name, startingLife } = handedOver
    loadDeckFromList(table, { list, name, life: startingLife })
    // Keeps the hub closed even after a reload, as if the match had been started from the hub
    setPreferences(table, { hubDismissed: true })
    table.set({ matchInfo: null })
  }
  if (!table.state.deckLoading && interruptedPhase(saved)) runAiTurn(table, { needsCards: true })
  setView(table, { revealEnemyHand, hubOpen: !saved.preferences.hubDismissed && !table.state.deckLoading })
}

/**
 * Restarts what was interrupted when React unmounted the page and then mounted it again with the same state.
 */
export function resumeVisit(table: Table): void {
  const { tally } = table.state
  interruptGame(table)
  table.set({ tally })
  if (interruptedPhase(table.state)) runAiTurn(table, { needsCards: true })
  lookUpDeck(table, 'player')
  lookUpDeck(table, 'enemy')
  if (!table.state.deckLoading) return
  table.set({ deckLoading: false })
  retryDeckLoad(table)
}
