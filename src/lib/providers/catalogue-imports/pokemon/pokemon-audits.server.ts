import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { failureMessage } from '@/lib/base/message-of'
import { classifyImageHost, type ImageHost } from '@/lib/catalogue/cards/card-images'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { CatalogueLanguage } from './pokemon-schemas'
import { fetchJapaneseSets } from './pokemon-sources.server'

/** Sets that collectors asked for and that TCGdex added late. */
const WATCHED_JP_SETS = [{ id: 'M2a', label: 'MEGA Dream ex (メガドリームex)', otherIds: ['m2a'] }]

export async function auditCatalogue(language: CatalogueLanguage) {
  const { count: totalSets } = await supabaseAdmin
    .from('pokemon_sets')
    .select('set_id', { count: 'exact', head: true })
    .eq('language', language)
    .throwOnError()
  const rows = await readAll(() =>
    supabaseAdmin
      .from('pokemon_cards')
      .select(
        'holvane_image_url, image_large_url, image_small_url, image_sync_status, rarity, rules, source_updated_at',
      )
      .eq('language', language)
      .order('card_id'),
  )
  const cards = rows.map((row) => ({
    ...row,
    host: classifyImageHost(row.image_large_url || row.image_small_url),
  }))
  const count = (holds: (card: (typeof cards)[number]) => unknown) => cards.filter(holds).length
  const countAt = (host: ImageHost) => count((card) => card.host === host)
  const withImage = count((card) => card.holvane_image_url)
  const lastImport = cards.reduce(
    (last, card) => Math.max(last, Date.parse(card.source_updated_at ?? '') || 0),
    0,
  )

  return {
    totalSets: totalSets ?? 0,
    totalCards: cards.length,
    withImage,
    withExternalImage: cards.length - countAt('missing'),
    withRarity: count((card) => card.rarity),
    withRules: count(({ rules }) => Array.isArray(rules) && rules.length > 0),
    missingImage: count((card) => !card.holvane_image_url && card.host === 'missing'),
    failed: count((card) => card.image_sync_status === 'failed'),
    holvaneCoveragePct: pctOf(withImage, cards.length),
    externalBreakdown: {
      optcgapi: countAt('optcgapi'),
      bandai: countAt('bandai'),
      other: countAt('other'),
      missing: countAt('missing'),
    },
    lastImportAt: lastImport ? new Date(lastImport).toISOString() : null,
  }
}

export async function auditJapaneseSource() {
  const { sets, sourceError } = await fetchJapaneseSets().then(
    (sets) => ({ sets, sourceError: null }),
    (error) => ({ sets: [], sourceError: failureMessage(error, 'Failed to reach TCGdex') }),
  )
  const sourceIds = new Map(sets.map(({ id }) => [id.toLowerCase(), id]))
  const stored = await readAll(() =>
    supabaseAdmin.from('pokemon_sets').select('source_set_id, source').eq('language', 'jp').order('set_id'),
  )
  const importedIds = new Set(stored.map((set) => set.source_set_id?.toLowerCase()))

  return {
    sourceError,
    sourceSetsDetected: sourceIds.size,
    sourceSetsRaw: sets.length,
    importedSets: stored.length,
    importedFromManual: stored.filter((set) => set.source === 'manual_jp').length,
    watched: WATCHED_JP_SETS.map(({ id, label, otherIds }) => {
      const ids = [id, ...otherIds].map((one) => one.toLowerCase())
      const sourceId = ids.map((one) => sourceIds.get(one)).find(Boolean) ?? null
      const imported = ids.some((one) => importedIds.has(one))
      return { id, label, presentInSource: sourceId !== null, sourceId, imported }
    }),
  }
}
