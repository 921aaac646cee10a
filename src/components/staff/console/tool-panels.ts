import { lazy } from 'react'

// The tabs of "Developer Tools". Each is fetched when it is first opened.

export const DozadIngestionPanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/ingestion/DozadIngestionPanel')).DozadIngestionPanel,
}))
export const CardDatabasePanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/CardDatabasePanel')).CardDatabasePanel,
}))
export const CardImagesPanel = lazy(async () => ({
  default: (await import('@/components/staff/card-upkeep/CardImagesPanel')).CardImagesPanel,
}))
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
export const AuditLog = lazy(async () => ({
  default: (await import('@/components/staff/moderation/AuditLog')).AuditLog,
}))
export const EffectCoveragePanel = lazy(async () => ({
  default: (await import('@/components/audits/effect-coverage/EffectCoveragePanel')).EffectCoveragePanel,
}))
export const YuyuteiPricesPanel = lazy(async () => ({
  default: (await import('@/components/providers/yuyutei/one-piece/YuyuteiPricesPanel')).YuyuteiPricesPanel,
}))
export const GundamYuyuteiPanel = lazy(async () => ({
  default: (await import('@/components/providers/yuyutei/gundam/GundamYuyuteiPanel')).GundamYuyuteiPanel,
}))
export const AiAnalyticsTab = lazy(async () => ({
  default: (await import('@/components/audits/simulation-analytics/AiAnalyticsTab')).AiAnalyticsTab,
}))
export const SimulatorAuditsTab = lazy(async () => ({
  default: (await import('@/components/audits/simulation-integrity/SimulatorAuditsTab')).SimulatorAuditsTab,
}))
export const MetaDeckCoverageLabPanel = lazy(async () => ({
  default: (await import('@/components/audits/meta-lab/MetaDeckCoverageLabPanel')).MetaDeckCoverageLabPanel,
}))
