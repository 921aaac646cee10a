import { isUnsupported } from './automation-status'
import { type CatalogSource, type CoverageCatalog, isLeaderType } from './catalog'
import { type Classification, classifyCard } from './classify-card'

/** A card with effect text that is no leader, and what the classifier says about it. */
export type AuditedCard = Classification & {
  code: string
  name: string
  effect: string
  /** The card's name in examples. */
  label: string
}

/** What every audit of effect texts is built from. */
export type AuditedCatalog = {
  head: { scannedAt: string; source: CatalogSource; totalAvailable: number; cardsScanned: number }
  /** How long the run took until the build started. */
  durationMs: number
  cards: AuditedCard[]
  unsupported: AuditedCard[]
}

export type AuditReport = AuditedCatalog['head'] & { durationMs: number }

export function auditCatalog(catalog: CoverageCatalog, durationMs: number, now: Date): AuditedCatalog {
  const cards = catalog.cards.flatMap((card) => {
    const { code, name, effect, type } = card
    if (!effect || isLeaderType(type)) return []
    return { code, name, effect, label: `${code} ${name}`, ...classifyCard(card) }
  })
  const { source, totalAvailable } = catalog
  return {
    head: { scannedAt: now.toISOString(), source, totalAvailable, cardsScanned: cards.length },
    durationMs,
    cards,
    unsupported: cards.filter(({ result }) => isUnsupported(result.status)),
  }
}
