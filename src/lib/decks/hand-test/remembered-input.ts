/*
 * Saves the tester's deck list, game and tags under one key and reads them back, accepting a bare
 * string as well as a record.
 */
import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import type { CardTagMap } from './card-tags'

export type TesterInput = { deckList: string; tcg: string; tags: CardTagMap }

export const NO_INPUT: TesterInput = { deckList: '', tcg: 'onepiece', tags: {} }

export const LAST_KEY = 'holvane.testHand.lastDeck.v2'

/** A plain string is the older format, which contains only the list. */
const store = browserStore<string | Record<string, unknown>>(
  LAST_KEY,
  () => '',
  (stored) => typeof stored === 'string' || isRecord(stored),
)

/**
 * Each field is checked separately, so an unusable `tcg` falls back to 'onepiece' without losing
 * the deck list.
 */
export function readRememberedInput(): TesterInput {
  const stored = store.read()
  if (typeof stored === 'string') return { ...NO_INPUT, deckList: stored }
  return {
    deckList: typeof stored.deckList === 'string' ? stored.deckList : '',
    tcg: typeof stored.tcg === 'string' ? stored.tcg : NO_INPUT.tcg,
    tags: isRecord(stored.tags) ? (stored.tags as CardTagMap) : {},
  }
}

/**
 * Writes the record form, which replaces a plain string under the same key.
 */
export function rememberInput({ deckList, tcg, tags }: TesterInput): void {
  store.tryWrite({ deckList, tcg, tags })
}
