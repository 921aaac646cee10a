import { containsCardWords, withTypedSize } from '@/lib/catalogue/cards/card-search'

export type CardNumberQuery = {
  raw: string
  /** The search text in lower case, without a leading "#". */
  text: string
  numeric: number | null
  /** How catalogues may write the number: 4, 04, 004. */
  numberForms: string[]
  isNumberLike: boolean
  /** Whether the text has both the number and the size of its set, as printed on the card: 4/102. */
  isCollectorFormat: boolean
  setTotal: number | null
  setTotalForms: string[]
}

/** Parses a search text as a card number, if it is one. */
export function parseCardNumberQuery(query: string | null | undefined): CardNumberQuery {
  const raw = (query ?? '').trim().toLowerCase()
  const text = raw.replace(/^#+/, '').trim()
  const [, collectorNumber, setTotal] = /^(\d{1,4})\s*\/\s*(\d{1,4})$/.exec(text) ?? []
  const digits = collectorNumber ?? findDigits(text)
  return {
    raw,
    text,
    numeric: digits === undefined ? null : Number(digits),
    numberForms: numberFormsOf(digits),
    isNumberLike: digits !== undefined,
    isCollectorFormat: setTotal !== undefined,
    setTotal: setTotal === undefined ? null : Number(setTotal),
    setTotalForms: numberFormsOf(setTotal),
  }
}

function findDigits(text: string): string | undefined {
  const cardId = /^[a-z0-9]+-(\d{1,4})$/.exec(text)
  if (cardId) return cardId[1]
  return /^[#\d\s\\-]+$/.test(text) ? /\d{1,4}/.exec(text)?.[0] : undefined
}

function numberFormsOf(digits: string | undefined): string[] {
  if (digits === undefined) return []
  const bare = String(Number(digits))
  return [...new Set([bare, digits, bare.padStart(2, '0'), bare.padStart(3, '0')])]
}

/**
 * Returns a card's number as it is printed: 4/102, GG44/GG70 or, on promos, SWSH284. Leaves out the size of
 * other series of extra cards, such as RC25/RC32, which the catalogue lacks.
 */
export function formatPrintedNumber(
  { set_name, number }: Record<'set_name' | 'number', string | null>,
  setSize: number | null | undefined,
): string | null {
  const letters = /^[A-Z]+(?=\d)/.exec(number ?? '')?.[0] ?? ''
  const hasSize = ['', 'TG', 'GG', 'SV'].includes(letters) && !set_name?.endsWith('Promos')
  return number && setSize && hasSize ? `${number}/${letters}${setSize}` : number
}

/** Whether a loaded card matches the typed text by one of its names, its id or its number. */
export function cardMatchesNumberQuery(
  card: Record<'name' | 'name_en' | 'scrydex_id' | 'number', string | null>,
  query: CardNumberQuery,
  typed: string,
): boolean {
  const texts = [card.name, card.name_en, card.scrydex_id, withTypedSize(card.number, typed)]
  if (!typed.trim() || containsCardWords(texts, typed)) return true
  // "4/102" and "base1-4" mean one card, and must not match number 14 as well.
  if (/[a-z/]/.test(query.text)) return Number(/\d+/.exec(card.number ?? '')?.[0]) === query.numeric
  // One of the forms has no leading zeros, so this also finds 25 in "TG025".
  return query.numberForms.some((form) => card.number?.includes(form))
}
