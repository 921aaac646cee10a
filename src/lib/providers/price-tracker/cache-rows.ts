/*
 * Maps the provider's JSON records to rows for the cached sets, cards, prices, price history and
 * population reports. Text that belongs to a row's key becomes "" when missing, not null, because
 * Postgres by default treats nulls in a unique key as different, and repeated syncs would then add
 * duplicates. For sets and cards, an empty id instead marks a record that can't be stored, and the
 * writers filter it out. Each row also keeps a raw payload.
 */
import { asRecord, type JsonRecord, pickNum, pickText, textFields } from '../lenient-readers'

// The provider has several names for some fields. The first one with a value wins, even if it is "", 0 or
// false.

export const cardKeyOf = (card: JsonRecord) => pickText(card.tcgPlayerId, card.id, card.card_id) ?? ''

/**
 * Strings must consist of digits alone: "604" gives 604, while "", "-5" and "12a" give null.
 * Numbers pass unchanged.
 */
export function readNumericId(value: unknown): number | null {
  if (typeof value === 'number') return value
  return typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : null
}

/**
 * For the card count, "??" picks the field before pickNum converts it. A count of "12" gives 12,
 * and one that can't be read gives null without trying the next field.
 */
export const toSetRow = (set: JsonRecord) => ({
  provider_set_id: pickText(set.id, set.set_id, set.code) ?? '',
  tcg_player_numeric_id: readNumericId(set.tcgPlayerNumericId),
  set_code: pickText(set.code, set.set_code),
  ...textFields(set, 'name', 'series', 'language'),
  release_date: pickText(set.releaseDate, set.release_date),
  card_count: pickNum(set.cardCount ?? set.card_count ?? set.total),
  raw_payload: set,
})

/**
 * What the caller already knows about the set. In toCardRow these values win over those in the
 * card.
 */
export type SetContext = { providerSetId?: string; setCode?: string | null }

/**
 * Fields are read from the most to the least specific source: the caller's context, the card
 * itself, then its nested set. Values still missing become null, which lets fillFromStored keep
 * what an earlier sync stored.
 */
export function toCardRow(card: JsonRecord, { providerSetId, setCode }: SetContext) {
  const set = asRecord(card.set)
  // A number is TCGPlayer's id of the set, not the provider's.
  const setId = typeof card.setId === 'number' ? null : card.setId
  const images = asRecord(card.images)
  // The order is a preference: the 800 image first, the 200 one last. Other image fields are used
  // only if none of these four has a value.
  const cdnImage = pickText(card.imageCdnUrl800, card.imageCdnUrl400, card.imageCdnUrl, card.imageCdnUrl200)
  return {
    provider_card_id: cardKeyOf(card),
    provider_set_id: pickText(providerSetId, setId, card.set_id, set.id),
    set_code: pickText(setCode, card.setCode, card.set_code, set.code),
    ...textFields(card, 'name', 'rarity', 'language'),
    number: pickText(card.number, card.cardNumber),
    printed_number: pickText(card.printedNumber, card.printed_number, card.cardNumber, card.number),
    image_url: pickText(cdnImage, card.imageUrl, card.image_url, images.large, images.small),
    raw_price: pickNum(asRecord(card.prices).market ?? card.market_price ?? card.price),
    graded_summary: card.graded ?? card.gradedPrices ?? null,
    ebay_summary: card.ebay ?? card.ebayData ?? null,
    history_summary: card.history ?? card.priceHistory ?? null,
    raw_payload: card,
  }
}

/**
 * The part of the key that prices, history and population reports share. An ungraded price has ""
 * for both company and grade.
 */
const gradeKey = (cardId: string, record: JsonRecord) => ({
  provider_card_id: cardId,
  company: pickText(record.company) ?? '',
  grade: pickText(record.grade) ?? '',
})

/**
 * A record { market: 12.5 } gives variant "", condition "", type "raw", a market price of 12.5, no
 * low price, and the currency "USD".
 */
export const toPriceRow = (cardId: string, price: JsonRecord) => ({
  ...gradeKey(cardId, price),
  variant: pickText(price.variant, price.primaryPrinting) ?? '',
  condition: pickText(price.condition, price.primaryCondition) ?? '',
  price_type: pickText(price.price_type, price.type) ?? 'raw',
  low_price: pickNum(price.low_price ?? price.low),
  market_price: pickNum(price.market_price ?? price.market ?? price.price),
  currency: pickText(price.currency) ?? 'USD',
  raw_payload: price,
})

/**
 * The day must have a `date`, since a missing one would become the text "undefined". storeHistory
 * makes sure of that. The type defaults to "market" here, but to "raw" in toPriceRow.
 */
export const toHistoryRow = (cardId: string, day: JsonRecord) => ({
  ...gradeKey(cardId, day),
  date: String(day.date),
  variant: pickText(day.variant) ?? '',
  condition: pickText(day.condition) ?? '',
  price_type: pickText(day.price_type, day.type) ?? 'market',
  price: pickNum(day.price ?? day.market),
  currency: pickText(day.currency) ?? 'USD',
  raw_payload: day,
})

export const toPopRow = (cardId: string, report: JsonRecord) => ({
  ...gradeKey(cardId, report),
  population: pickNum(report.population),
  raw_payload: report.raw ?? report,
})
