/*
 * Builds small catalogues for tests from effect texts whose classification is known.
 */
import { auditCatalog } from '../audited-cards'
import type { CatalogCard, CoverageCatalog } from '../catalog'

export const DRAWS = '[On Play] Draw 1 card.'
export const KNOCKS_OUT = "[On Play] K.O. up to 1 of your opponent's Characters with a cost of 3 or less."
export const UNREADABLE = '[When Attacking] Dance 2 times.'

/** Returns a catalogue of the Characters C1, C2, … named Nami, with these effect texts or fields. */
export function catalogOf(...cards: (string | Partial<CatalogCard>)[]): CoverageCatalog {
  // The total equals the number of cards passed, so a test that adds an entry for a further card
  // must raise it too. Given fields replace the defaults; `{}` leaves a Character without effect
  // text.
  return {
    source: 'db',
    totalAvailable: cards.length,
    skipped: [],
    preScanAccounting: [],
    cards: cards.map((card, place) => ({
      code: `C${place + 1}`,
      name: 'Nami',
      set_code: 'OP-01',
      color: 'Red',
      type: 'CHARACTER',
      effect: null,
      ...(typeof card === 'string' ? { effect: card } : card),
    })),
  }
}

/**
 * The fixed date keeps results the same on every run.
 */
export const audited = (...cards: Parameters<typeof catalogOf>) =>
  auditCatalog(catalogOf(...cards), 7, new Date(0))
