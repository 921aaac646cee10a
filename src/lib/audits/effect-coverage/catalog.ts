import type { AccountingEntry, SkippedCard } from './scan-schema'

export const SOURCE_LABEL = {
  full: 'Full card catalog (API)',
  saved: 'Saved decks only',
  db: 'Current loaded cards',
}

export type CatalogSource = keyof typeof SOURCE_LABEL

export type CatalogCard = {
  code: string
  name: string
  set_code: string | null
  color: string | null
  type: string | null
  effect: string | null
}

/** The cards that a scan or an audit runs over. */
export type CoverageCatalog = {
  source: CatalogSource
  /** One card for each code, in the source's order. */
  cards: CatalogCard[]
  /** How many cards the source offered, before any were left out. */
  totalAvailable: number
  skipped: SkippedCard[]
  /** An entry for every offered card that is not in `cards`. */
  preScanAccounting: AccountingEntry[]
}

export const isLeaderType = (type: string | null | undefined) => /leader/i.test(type ?? '')
export const isCharacterType = (type: string | null | undefined) => /character/i.test(type ?? '')
