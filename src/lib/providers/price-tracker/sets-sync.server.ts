/*
 * Fills the set catalogue page by page from the provider, or with a few sample sets in a dry run,
 * inside a job that records how many were saved.
 */
import { fetchPptSets } from '@/lib/ppt.server'
import { upsertPptSets } from './cache-writes.server'
import { listedIn } from './extract'
import { isDryRun, runPptJob } from './ppt-jobs.server'

const PAGE_SIZE = 100
/**
 * The last page may start here, so a run makes at most 51 requests, for offsets 0 to 5000.
 */
const LAST_OFFSET = 5000

const SAMPLE_SETS = [
  { id: 'sv8', code: 'SV8', name: 'Surging Sparks', releaseDate: '2024-11-08', cardCount: 252 },
  { id: 'sv7', code: 'SV7', name: 'Stellar Crown', releaseDate: '2024-09-13', cardCount: 175 },
  { id: 'sv6', code: 'SV6', name: 'Twilight Masquerade', releaseDate: '2024-05-24', cardCount: 226 },
  { id: 'sv5', code: 'SV5', name: 'Temporal Forces', releaseDate: '2024-03-22', cardCount: 218 },
].map((set) => ({ ...set, series: 'Scarlet & Violet', language: 'en' }))

export function syncSets(input: { dryRun: boolean }) {
  const dryRun = isDryRun(input.dryRun)
  return runPptJob({ jobType: 'sets_catalog', dryRun }, async () => {
    const imported = await (dryRun ? upsertPptSets(SAMPLE_SETS, { keepsStored: true }) : importAllSets())
    return {
      job: { sets_found: imported, raw_summary: dryRun ? { dryRun, seeded: imported } : null },
      result: { ok: true, dryRun, imported },
    }
  })
}

async function importAllSets() {
  let imported = 0
  for (let offset = 0; offset <= LAST_OFFSET; offset += PAGE_SIZE) {
    const sets = listedIn(await fetchPptSets({ limit: PAGE_SIZE, offset }))
    imported += await upsertPptSets(sets)
    // A short page is the last one. With exactly 200 sets, a third request is needed, which
    // returns none.
    if (sets.length < PAGE_SIZE) break
  }
  return imported
}
