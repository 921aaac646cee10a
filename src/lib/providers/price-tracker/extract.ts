/*
 * Finds the list of cards or of price history rows in an answer whose shape varies, and names the
 * place where it was found so that callers can report it. Possible places are written as pairs of
 * label and value, `listsAmong` drops those without an array, and the first filled list wins. If
 * none is filled, an empty list that was present still gives its label, and otherwise the result
 * is `NOTHING`.
 */
import type { Json } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'
import { asRecord, asRecords, type JsonRecord } from '../lenient-readers'

// The provider's responses have several shapes. Both `findCards` and `extractPptHistoryRows` use the first
// one that fits.

type Place = [location: string, value: Json | undefined]
type List = [location: string, items: Json[]]

const NOTHING: List = ['none', []]

const listsAmong = (places: Place[]) => places.filter((place): place is List => Array.isArray(place[1]))
const isFilled = ([, items]: List) => items.length > 0

export function extractPptCardsArray(answer: Json): { cards: Json[]; location: string } {
  const [location, cards] = findCards(answer)
  return { cards, location }
}

function findCards(answer: Json): List {
  if (Array.isArray(answer)) return ['root[]', answer]
  if (!isRecord(answer)) return NOTHING
  const data = asRecord(answer.data)
  // An id or name directly in `data` marks it as one card, so it is wrapped in a list before the
  // other places are tried.
  if ((data.tcgPlayerId ?? data.id ?? data.name ?? null) !== null) return ['data', [data]]
  const usual = listsAmong([
    ['data.cards', data.cards],
    ['data.results', data.results],
    ['data', answer.data],
    ['cards', answer.cards],
    ['results', answer.results],
    ['items', answer.items],
  ])
  // Catches lists under unexpected keys: `{ total: 1, hits: [{ id: 5 }] }` gives `hits`. Lists of
  // strings and empty lists don't count, as their first item is no object.
  const anyOfObjects = listsAmong(Object.entries(answer)).find(([, items]) => typeof items[0] === 'object')
  return usual.find(isFilled) ?? anyOfObjects ?? usual[0] ?? NOTHING
}

export function extractPptHistoryRows(record: Json): { rows: Json[]; location: string } {
  const card = asRecord(record)
  const prices = asRecord(card.prices)
  const { conditions } = asRecord(card.priceHistory)
  const usual = listsAmong([
    ['priceHistory', card.priceHistory],
    ['history', card.history],
    ['prices.history', prices.history],
    ['prices.priceHistory', prices.priceHistory],
    ['data.history', asRecord(card.data).history],
  ])
  const gathered: List[] = [
    ['variants[].history', asRecords(card.variants).flatMap(historyOfVariant)],
    ['priceHistory.conditions', Object.entries(asRecord(conditions)).flatMap(historyOfCondition)],
  ]
  const [location, rows] = [...usual, ...gathered].find(isFilled) ?? usual[0] ?? NOTHING
  return { rows, location }
}

const historyOfVariant = (variant: JsonRecord) =>
  asRecords(variant.history ?? variant.priceHistory).map((row) => ({
    ...row,
    variant: row.variant ?? variant.variant ?? variant.name,
  }))

/**
 * Here the key in `conditions` replaces a condition in the row, whereas `historyOfVariant` prefers
 * the row's own variant.
 */
const historyOfCondition = ([condition, series]: [string, Json | undefined]) =>
  asRecords(asRecord(series).history).map((row) => ({ ...row, condition }))

/** Returns the records in the response's `data`, or in the response itself if that is a list. */
export const listedIn = (answer: Json) => asRecords(Array.isArray(answer) ? answer : asRecord(answer).data)

export const firstKeys = (value: unknown, count: number) => Object.keys(asRecord(value)).slice(0, count)
