/*
 * Works out what one edit does to a deck, without touching the deck it is given: results are new
 * arrays and objects. `editDeck` picks a handler by the edit's type, and the handler returns
 * changes, a notice, a question or nothing. A question changes nothing by itself; the answer
 * arrives as a separate confirm edit that skips the check which raised it. Attaching and importing
 * share `placeFoundCard`, and changed quantities end up in `mergeEntry`, which matches cards by
 * code.
 */
import type { NormalizedCard } from '@/lib/dozad-cards'
import {
  type DeckCards,
  type DeckEntry,
  isLeader,
  MAX_COPIES,
  MAX_MAIN_DECK,
  makeUnknownCard,
  totalMain,
} from '../deck'
import type { WorkingDeck } from '../working-deck'
import type { ImportPreview } from './import-list'

export type DeckEdit =
  | { type: 'rename'; name: string }
  | { type: 'setLeader' | 'confirmReplaceLeader'; card: NormalizedCard }
  | { type: 'removeLeader' | 'clear' }
  | { type: 'add' | 'increase' | 'confirmCopyOverride' | 'decrease' | 'remove'; card: NormalizedCard }
  /** Replaces a placeholder with its card once a search has found it. */
  | { type: 'attach'; card: NormalizedCard }
  | { type: 'import'; preview: ImportPreview; isOwnList?: boolean }

/** What the user has to confirm before an edit is made. */
export type DeckQuestion = { about: 'replaceLeader' | 'copyLimit'; card: NormalizedCard }

/** Without `changes` the deck stays as it is. */
export type EditOutcome = {
  changes?: Partial<WorkingDeck>
  notice?: { kind: 'success' | 'warning' | 'message'; text: string }
  question?: DeckQuestion
}

const DECK_IS_FULL: EditOutcome = {
  notice: { kind: 'warning', text: `Main deck is at ${MAX_MAIN_DECK} cards.` },
}

const success = (text: string) => ({ kind: 'success' as const, text })

/**
 * Returns the changes for an edit. If the edit exceeds a limit or would replace the Leader, returns a notice
 * or a question instead.
 */
export function editDeck(deck: DeckCards, edit: DeckEdit): EditOutcome {
  switch (edit.type) {
    case 'rename':
      return { changes: { name: edit.name } }
    case 'setLeader':
      return setLeader(deck, edit.card)
    case 'confirmReplaceLeader':
      return { changes: { leader: edit.card }, notice: success(`Leader replaced: ${edit.card.name}`) }
    case 'removeLeader':
      return { changes: { leader: null } }
    case 'clear':
      // Also drops the list that couldn't be read, but keeps the deck's name.
      return { changes: { leader: null, entries: [], unreadList: null }, notice: success('Deck cleared.') }
    case 'add':
      return addToMain(deck, edit.card)
    case 'increase':
      return increase(deck, edit.card)
    case 'confirmCopyOverride':
      return confirmCopyOverride(deck, edit.card)
    case 'decrease':
      // Without the check, a card that isn't in the deck would still produce `changes`, although
      // with the same entries.
      return findEntry(deck, edit.card) ? addCopies(deck, edit.card, -1) : {}
    case 'remove':
      return { changes: { entries: withoutCard(deck, edit.card) } }
    case 'attach':
      return attach(deck, edit.card)
    case 'import':
      return commitImport(deck, edit.preview, edit.isOwnList)
  }
}

function setLeader({ leader }: DeckCards, card: NormalizedCard): EditOutcome {
  // A card with the current Leader's code passes without a question and replaces the stored card
  // data.
  if (leader && leader.cardCode !== card.cardCode) return { question: { about: 'replaceLeader', card } }
  return { changes: { leader: card }, notice: success(`Leader set: ${card.name}`) }
}

function addToMain(deck: DeckCards, card: NormalizedCard): EditOutcome {
  if (isLeader(card)) return setLeader(deck, card)
  // Must come before the size check: filling in a placeholder adds no copies, so it has to work in
  // a full deck too.
  if (findEntry(deck, card)?.unknown) return attach(deck, card)
  if (isFull(deck)) return DECK_IS_FULL
  // A card with 3 copies gets its fourth here; with 4 the user is asked first.
  return hasPlayset(deck, card) ? { question: { about: 'copyLimit', card } } : addCopies(deck, card, 1)
}

/** Adds a copy. Unlike `addToMain`, checks the copy limit before the deck's size. */
function increase(deck: DeckCards, card: NormalizedCard): EditOutcome {
  if (!findEntry(deck, card)) return {}
  if (hasPlayset(deck, card)) return { question: { about: 'copyLimit', card } }
  return isFull(deck) ? DECK_IS_FULL : addCopies(deck, card, 1)
}

function confirmCopyOverride(deck: DeckCards, card: NormalizedCard): EditOutcome {
  if (!findEntry(deck, card)) return {}
  // The confirmation lifts the copy limit, not the deck's size, so a full deck still refuses the
  // card.
  if (isFull(deck)) return DECK_IS_FULL
  const text = `Override: ${card.cardCode} now exceeds ${MAX_COPIES} copies (testing only).`
  return { ...addCopies(deck, card, 1), notice: { kind: 'message', text } }
}

/**
 * Replaces a placeholder with its card and keeps the quantity. A Leader fills the Leader's slot instead, if
 * that is empty.
 */
function attach(deck: DeckCards, card: NormalizedCard): EditOutcome {
  if (!findEntry(deck, card)?.unknown) return {}
  // A quantity of 0 keeps the placeholder's own: 3 copies become 3 + 0 = 3.
  return { changes: placeFoundCard(deck, card, 0), notice: success(`${card.cardCode} is ${card.name}.`) }
}

/** Adds an imported list without enforcing any limits. The validation reports broken rules. */
function commitImport(deck: DeckCards, { matched, unknown }: ImportPreview, isOwnList = false): EditOutcome {
  // Each step receives the deck left by the one before, so the first Leader fills an empty slot
  // and later ones go to the entries.
  const withMatched = matched.reduce((cards, { card, qty }) => placeFoundCard(cards, card, qty), deck)
  const entries = unknown.reduce(
    (merged, { code, qty }) => mergeEntry(merged, { card: makeUnknownCard(code), qty, unknown: true }),
    withMatched.entries,
  )
  // For a list that isn't the deck's own, `unreadList` is left out of the changes rather than set.
  return {
    changes: { leader: withMatched.leader, entries, ...(isOwnList && { unreadList: null }) },
    notice: success(`Imported ${matched.length} matched, ${unknown.length} unknown.`),
  }
}

/**
 * Swaps a placeholder for the card first, then adds `qty`: a placeholder with 3 copies and an
 * import of 4 give 7. A Leader that fills the empty slot loses its quantity, and its placeholder
 * goes.
 */
function placeFoundCard(deck: DeckCards, card: NormalizedCard, qty: number): DeckCards {
  // Undefined if there is none, in which case the comparisons below match no entry.
  const placeholder = deck.entries.find((entry) => entry.unknown && isSameCard(entry, card))
  if (isLeader(card) && !deck.leader) {
    return { leader: card, entries: deck.entries.filter((entry) => entry !== placeholder) }
  }
  const entries = deck.entries.map((entry) => (entry === placeholder ? { card, qty: entry.qty } : entry))
  return { leader: deck.leader, entries: mergeEntry(entries, { card, qty }) }
}

/**
 * Takes a negative `qty` to remove copies; an entry that reaches 0 is dropped.
 */
function addCopies({ entries }: DeckCards, card: NormalizedCard, qty: number): EditOutcome {
  return { changes: { entries: mergeEntry(entries, { card, qty }).filter((entry) => entry.qty > 0) } }
}

/**
 * Keeps the position and card data of an existing entry and changes just its quantity, which is
 * why a placeholder has to be swapped before merging. New cards go to the end.
 */
function mergeEntry(entries: DeckEntry[], added: DeckEntry): DeckEntry[] {
  if (!findEntry({ entries }, added.card)) return [...entries, added]
  return entries.map((entry) =>
    isSameCard(entry, added.card) ? { ...entry, qty: entry.qty + added.qty } : entry,
  )
}

const isSameCard = (entry: DeckEntry, card: NormalizedCard) => entry.card.cardCode === card.cardCode
const findEntry = ({ entries }: Pick<DeckCards, 'entries'>, card: NormalizedCard) =>
  entries.find((entry) => isSameCard(entry, card))
const withoutCard = ({ entries }: DeckCards, card: NormalizedCard) =>
  entries.filter((entry) => !isSameCard(entry, card))
/**
 * Not an equality check, because imports ignore the limit and can leave more than 50 cards.
 */
const isFull = (deck: DeckCards) => totalMain(deck) >= MAX_MAIN_DECK
const hasPlayset = (deck: DeckCards, card: NormalizedCard) => (findEntry(deck, card)?.qty ?? 0) >= MAX_COPIES
