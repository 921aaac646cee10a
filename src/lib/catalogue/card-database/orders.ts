export type Compare<Row> = (a: Row, b: Row) => number

/** One option of a sort sheet. Rows that compare as equal keep their order, unless a set has a `tieOrder`. */
export type Sort<Row> = {
  label: string
  compare: Compare<Row>
  /** Whether the sort sheet offers this option; by default, always. URLs may use it even if it doesn't. */
  isOffered?: (rows: readonly Row[]) => boolean
}

/**
 * Returns an ascending order; strings are compared by character code. Values aren't subtracted, since
 * Infinity minus Infinity is NaN.
 */
export function rising<Row, Value extends number | string>(read: (row: Row) => Value): Compare<Row> {
  return (a, b) => {
    const [first, second] = [read(a), read(b)]
    return first === second ? 0 : first < second ? -1 : 1
  }
}

export function reversed<Row>(compare: Compare<Row>): Compare<Row> {
  return (a, b) => compare(b, a)
}

// The same order on the server and in every browser: some languages sort differently, Filipino among them.
const inEnglish = new Intl.Collator('en')

export function alphabetical<Row>(read: (row: Row) => string | null, collator = inEnglish): Compare<Row> {
  return (a, b) => collator.compare(read(a) ?? '', read(b) ?? '')
}

/** Combines orders: each one decides only between rows that the earlier ones find equal. */
export function combineComparators<Row>(...orders: Compare<Row>[]): Compare<Row> {
  return (a, b) => orders.reduce((result, compare) => result || compare(a, b), 0)
}

/**
 * Returns the number in the pattern's first group. Cards without one get `Infinity`, and come last in
 * ascending order.
 */
export function readCardNumber(text: string | null | undefined, pattern: RegExp): number {
  return Number(pattern.exec(text ?? '')?.[1] ?? Infinity)
}

export const FIRST_DIGITS = /(\d+)/
export const LAST_DIGITS = /(\d+)\s*$/

export function numberSorts<Row>(numberOf: (row: Row) => number) {
  const compare = rising(numberOf)
  return {
    'number-asc': { label: 'Card Number: Low to High', compare },
    'number-desc': { label: 'Card Number: High to Low', compare: reversed(compare) },
  }
}

/** Cards without a price come last in both orders. */
export function priceSorts<Row>(priceOf: (row: Row) => number | null, { isAlwaysOffered = false } = {}) {
  const isOffered = (rows: readonly Row[]) => isAlwaysOffered || rows.some((row) => priceOf(row) !== null)
  const cheapestFirst = rising((row: Row) => priceOf(row) ?? Infinity)
  const dearestFirst = reversed(rising((row: Row) => priceOf(row) ?? -Infinity))
  return {
    'price-desc': { label: 'Price: High to Low', compare: dearestFirst, isOffered },
    'price-asc': { label: 'Price: Low to High', compare: cheapestFirst, isOffered },
  }
}

export function nameSorts<Row>(compare: Compare<Row>, to = ' to ') {
  return {
    'name-asc': { label: `Name: A${to}Z`, compare },
    'name-desc': { label: `Name: Z${to}A`, compare: reversed(compare) },
  }
}

export function raritySorts<Row>(commonFirst: Compare<Row>) {
  return {
    'rarity-desc': { label: 'Rarity: High to Low', compare: reversed(commonFirst) },
    'rarity-asc': { label: 'Rarity: Low to High', compare: commonFirst },
  }
}

export function marketSorts<Row>(hasMarket: (row: Row) => boolean) {
  const missingFirst = rising((row: Row) => Number(hasMarket(row)))
  return {
    'market-available': { label: 'Market Data: Available First', compare: reversed(missingFirst) },
    'market-missing': { label: 'Market Data: Missing First', compare: missingFirst },
  }
}

export function recentSort<Row>(timeOf: (row: Row) => string | null): Sort<Row> {
  return { label: 'Recently Updated', compare: reversed(rising((row) => Date.parse(timeOf(row) ?? '') || 0)) }
}

export const oldestFirst = rising((set: { release_date: string | null }) => set.release_date ?? '')
export const newestFirst = reversed(oldestFirst)
