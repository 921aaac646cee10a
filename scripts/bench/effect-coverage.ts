import { readPrintedCards, toCatalogueRow } from '../../local-backend/demo/printed-cards.ts'
import { load } from './load.ts'
import { format, measureMedian } from './measure.ts'

/**
 * Measures how much longer the coverage scan takes as the catalogue grows, and how long each audit takes
 * compared with a scan. The printed cards are repeated to fill the catalogue.
 */
export async function benchEffectCoverage(): Promise<string[]> {
  const { buildScan } = await load<typeof import('../../src/lib/audits/effect-coverage/build-scan')>(
    'audits/effect-coverage/build-scan',
  )
  const { auditCatalog } = await load<typeof import('../../src/lib/audits/effect-coverage/audited-cards')>(
    'audits/effect-coverage/audited-cards',
  )
  const printed = readPrintedCards().map(toCatalogueRow)
  // Takes about every fifth card, so that both catalogues contain the same mix of old and new sets.
  const sample = Array.from(
    { length: 1000 },
    (_, place) => printed[Math.floor((place * printed.length) / 1000)]!,
  )
  const catalogOf = (size: number) => ({
    source: 'db' as const,
    cards: Array.from({ length: size }, (_, place) => ({ ...sample[place % 1000]!, code: `OP01-${place}` })),
    totalAvailable: size,
    skipped: [],
    preScanAccounting: [],
  })
  const [small, large] = [catalogOf(1000), catalogOf(10_000)]
  const time = (work: () => unknown) => measureMedian(async () => work(), 5)

  buildScan(large)
  const smallScan = await time(() => buildScan(small))
  const largeScan = await time(() => buildScan(large))
  const ratios: string[] = []
  for (const [file, builder] of Object.entries(BUILDERS)) {
    const module = await load<Record<string, (input: unknown) => unknown>>(
      `audits/effect-coverage/audits/${file}-audit`,
    )
    const taken = await time(() => module[builder]!(auditCatalog(large, 0, new Date())))
    ratios.push(`${file} ${(taken / largeScan).toFixed(1)}`)
  }
  return [
    `Coverage scan: 1,000 cards in ${format(smallScan)} ms, 10,000 in ${format(largeScan)} ms (${(largeScan / smallScan).toFixed(1)} times)`,
    `Each audit of 10,000 cards, in scans: ${ratios.join(', ')}`,
  ]
}

const BUILDERS = {
  pattern: 'buildPatternAudit',
  ko: 'buildKoAudit',
  unsupported: 'buildUnsupportedAudit',
  timing: 'buildTimingAudit',
  keyword: 'buildKeywordAudit',
  'root-cause': 'buildRootCauseAudit',
  'timing-detection': 'buildTimingDetectionAudit',
  'unknown-timing': 'buildUnknownTimingAudit',
  'keyword-header-reclass': 'buildKeywordHeaderReclassAudit',
}
