import { holdsCardWords, withTypedSize } from '@/lib/catalogue/cards/card-search'

export type CardNumberQuery = {
  raw: string
  /** Without the "#" that people put in front of a number. */
  text: string
  numeric: number | null
  /** How catalogues may write the number: 4, 04, 004. */
  numberForms: string[]
  isNumberLike: boolean
  /** The number and the size of its set, as printed on the card: 4/102. */
  isCollectorFormat: boolean
  setTotal: number | null
  setTotalForms: string[]
}

/** Reads what somebody typed as the number of a card, where it is one. */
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

/** Whether a loaded card is what somebody typed: by one of its names, its id or its number. */
export function cardMatchesNumberQuery(
  card: Record<'name' | 'name_en' | 'scrydex_id' | 'number', string | null>,
  query: CardNumberQuery,
  typed: string,
): boolean {
  const texts = [card.name, card.name_en, card.scrydex_id, withTypedSize(card.number, typed)]
  if (!typed.trim() || holdsCardWords(texts, typed)) return true
  // "4/102" and "base1-4" name one card, not number 14 as well.
  if (/[a-z/]/.test(query.text)) return Number(/\d+/.exec(card.number ?? '')?.[0]) === query.numeric
  // Among the forms is the number without zeros in front, so this finds 25 in "TG025", too.
  return query.numberForms.some((form) => card.number?.includes(form))
}
