import {
  getAllCardsForCoverage,
  getFullCardCatalog,
  getSavedDeckCatalog,
} from '@/lib/dozad-effect-coverage-scans.functions'
import type { CatalogSource, CoverageCatalog } from './catalog'

/** The options that the Effect Coverage tab passes to each run. */
export type CoverageOptions = { source: CatalogSource }

const FETCHERS = { full: getFullCardCatalog, saved: getSavedDeckCatalog, db: getAllCardsForCoverage }

export const loadCatalog = (source: CatalogSource): Promise<CoverageCatalog> => FETCHERS[source]()
