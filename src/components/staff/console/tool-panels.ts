import { lazyPart } from '@/components/ui/lazy-part'

// The tabs of "Developer Tools". Each one's code is loaded when it is first opened.

export const DozadIngestionPanel = lazyPart(
  () => import('@/components/staff/card-upkeep/ingestion/DozadIngestionPanel'),
  'DozadIngestionPanel',
)
export const CardDatabasePanel = lazyPart(
  () => import('@/components/staff/card-upkeep/CardDatabasePanel'),
  'CardDatabasePanel',
)
export const CardImagesPanel = lazyPart(
  () => import('@/components/staff/card-upkeep/CardImagesPanel'),
  'CardImagesPanel',
)
export const MissingCardsQueuePanel = lazyPart(
  () => import('@/components/staff/card-upkeep/MissingCardsQueuePanel'),
  'MissingCardsQueuePanel',
)
export const DeckLibraryPanel = lazyPart(
  () => import('@/components/staff/card-upkeep/deck-library/DeckLibraryPanel'),
  'DeckLibraryPanel',
)
export const PokemonDatabasePanel = lazyPart(
  () => import('@/components/providers/catalogue-imports/pokemon/PokemonDatabasePanel'),
  'PokemonDatabasePanel',
)
export const PokemonImagesPanel = lazyPart(
  () => import('@/components/providers/catalogue-imports/pokemon/PokemonImagesPanel'),
  'PokemonImagesPanel',
)
export const AuditLog = lazyPart(() => import('@/components/staff/moderation/AuditLog'), 'AuditLog')
export const EffectCoveragePanel = lazyPart(
  () => import('@/components/audits/effect-coverage/EffectCoveragePanel'),
  'EffectCoveragePanel',
)
export const YuyuteiPricesPanel = lazyPart(
  () => import('@/components/providers/yuyutei/one-piece/YuyuteiPricesPanel'),
  'YuyuteiPricesPanel',
)
export const GundamYuyuteiPanel = lazyPart(
  () => import('@/components/providers/yuyutei/gundam/GundamYuyuteiPanel'),
  'GundamYuyuteiPanel',
)
export const AiAnalyticsTab = lazyPart(
  () => import('@/components/audits/simulation-analytics/AiAnalyticsTab'),
  'AiAnalyticsTab',
)
export const SimulatorAuditsTab = lazyPart(
  () => import('@/components/audits/simulation-integrity/SimulatorAuditsTab'),
  'SimulatorAuditsTab',
)
export const MetaDeckCoverageLabPanel = lazyPart(
  () => import('@/components/audits/meta-lab/MetaDeckCoverageLabPanel'),
  'MetaDeckCoverageLabPanel',
)
