import { isUnsupported } from './automation-status'
import { type CatalogSource, type CoverageCatalog, isLeaderType } from './catalog'
import { type Classification, classifyCard } from './classify-card'

/** A card with its classification. Leaders and cards without effect text are not audited. */
export type AuditedCard = Classification & {
  code: string
  name: string
  effect: string
  /** The card's code and name, as shown in examples. */
  label: string
}

/** The input of every audit of effect texts. */
export type AuditedCatalog = {
  head: { scannedAt: string; source: CatalogSource; totalAvailable: number; cardsScanned: number }
  /** How long the run took before the report was built, in ms. */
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
