import { readAllByIds } from '@/lib/backend/read-all'
import { failureMessage } from '@/lib/base/message-of'
import { requestProvider } from '@/lib/providers/request-provider.server'
import { type ImportedCard, type Importer, writeImportedCards } from './imported-card'
import { parseStarterPage } from './starter-page'
import { assignVariantCodes } from './variant-codes'

const CHUNK = 25

export type StarterBackfillReport = ReturnType<typeof emptyReport>

const emptyReport = (setCode: string) => ({
  setCode,
  source: 'bandai' as const,
  attempted: 0,
  imported: 0,
  skipped: 0,
  failed: 0,
  missing: 0,
  errorSamples: [] as string[],
  importedSamples: [] as string[],
  skippedSamples: [] as string[],
})

/** Imports a starter deck from the publisher's own list. The public card API can't find its cards by code. */
export async function importStarterDeck(
  deckCode: string,
  importer: Importer,
): Promise<StarterBackfillReport> {
  const report = emptyReport(deckCode.toUpperCase())
  let printings: ImportedCard[]
  try {
    printings = await fetchBandaiStarterSet(report.setCode)
  } catch (error) {
    return { ...report, failed: 1, errorSamples: [`fetch ${report.setCode}: ${failureMessage(error)}`] }
  }
  if (printings.length === 0) return { ...report, missing: 1 }

  const skipped = await findBetterStored(printings, importer)
  const wanted = printings.filter(({ code }) => !skipped.includes(code))
  const written: string[] = []
  const failures: string[] = []
  for (let start = 0; start < wanted.length; start += CHUNK) {
    const chunk = wanted.slice(start, start + CHUNK)
    try {
      await writeImportedCards(chunk, importer)
      written.push(...chunk.map(({ code }) => code))
    } catch (error) {
      failures.push(`chunk ${start}: ${failureMessage(error)}`)
    }
  }

  return {
    ...report,
    attempted: printings.length,
    imported: written.length,
    skipped: skipped.length,
    failed: wanted.length - written.length,
    errorSamples: failures.slice(0, 5),
    importedSamples: written.slice(0, 40),
    skippedSamples: skipped.slice(0, 20),
  }
}

/**
 * Returns the codes whose new data has no image, while the stored row is complete. Throws if the rows can't
 * be read, since the import would overwrite them.
 */
async function findBetterStored(printings: ImportedCard[], { supabase }: Importer) {
  const stored = await readAllByIds(
    printings.filter((printing) => !printing.image_url).map(({ code }) => code),
    (codes) =>
      supabase.from('dozad_cards').select('code, image_url, name, effect').in('code', codes).order('code'),
  )
  return stored.filter((row) => row.image_url && row.name && row.effect).map(({ code }) => code)
}

function bandaiSeriesIdForStarter(deckCode: string) {
  const number = Number(/^ST(\d{1,2})$/.exec(deckCode)?.[1])
  return number ? `569${String(number).padStart(3, '0')}` : null
}

async function fetchBandaiStarterSet(deckCode: string) {
  const series = bandaiSeriesIdForStarter(deckCode)
  if (!series) throw new Error(`Not a starter deck set: ${deckCode}`)
  const origin = (process.env.BANDAI_BASE || 'https://en.onepiece-cardgame.com').replace(/\/+$/, '')
  const page = await requestProvider(`${origin}/cardlist/?series=${series}`, {
    headers: { 'User-Agent': 'Mozilla/5.0 (compatible; HolvaneIngest/1.0)', Accept: 'text/html' },
  })
  if (page.status === 404) return []
  if (!page.ok) throw new Error(`Bandai HTTP ${page.status} for ${deckCode}`)
  if (page.isCut) throw new Error('The page broke off')
  return assignVariantCodes(parseStarterPage(page.text, deckCode, origin))
}
