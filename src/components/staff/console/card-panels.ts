/*
 * Wraps seven panels for React's `lazy`, which expects a module with a default export. The panels
 * are named exports, so each loader awaits its import and returns the panel as `default`. A panel
 * suspends while its code loads, so it needs a Suspense boundary above it.
 */
import { lazy } from 'react'

// The tabs that keep the card data whole. Each is fetched when it is first opened.

export const DozadIngestionPanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/ingestion/DozadIngestionPanel')).DozadIngestionPanel,
}))
export const CardDatabasePanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/CardDatabasePanel')).CardDatabasePanel,
}))
export const CardImagesPanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/CardImagesPanel')).CardImagesPanel,
}))
/**
 * Used without `GameScopedPanel`, so it relies on a Suspense boundary further up, as does
 * `DeckLibraryPanel`.
 */
export const MissingCardsQueuePanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/MissingCardsQueuePanel')).MissingCardsQueuePanel,
}))
export const DeckLibraryPanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/deck-library/DeckLibraryPanel')).DeckLibraryPanel,
}))
export const PokemonDatabasePanel = lazy(async () => ({
  default: (await import('@/components/providers/catalogue-imports/pokemon/PokemonDatabasePanel'))
    .PokemonDatabasePanel,
}))
export const PokemonImagesPanel = lazy(async () => ({
  default: (await import('@/components/providers/catalogue-imports/pokemon/PokemonImagesPanel'))
    .PokemonImagesPanel,
}))
