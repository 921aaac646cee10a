import {
  getAllCardsForCoverage,
  getFullCardCatalog,
  getSavedDeckCatalog,
} from '@/lib/dozad-effect-coverage-scans.functions'
import type { CatalogSource, CoverageCatalog } from './catalog'

/** What the Effect Coverage tab hands to each of its runs. */
export type CoverageOptions = { source: CatalogSource }

const FETCHERS = { full: getFullCardCatalog, saved: getSavedDeckCatalog, db: getAllCardsForCoverage }

export const loadCatalog = (source: CatalogSource): Promise<CoverageCatalog> => FETCHERS[source]()
