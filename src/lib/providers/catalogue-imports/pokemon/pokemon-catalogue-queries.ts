import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import {
  auditPokemon,
  auditPokemonJpCoverage,
  backfillPokemonJpAliases,
  importPokemonSetCards,
  importPokemonSetCardsJp,
  importPokemonSetManualJp,
  importPokemonSets,
  importPokemonSetsJp,
  listFailedPokemonImages,
  listPokemonSetsAdmin,
  searchPokemonCards,
  syncPokemonImages,
  updatePokemonCardAliases,
} from '@/lib/pokemon-cards.functions'
import { consoleAction } from '@/lib/providers/use-console-action'
import { imageCopyAction } from '../images/image-copy-action'
import { type ManualSetForm, readManualSetForm } from './manual-set-form'
import type { CatalogueLanguage } from './pokemon-schemas'

export const POKEMON_KEY = ['admin', 'pokemon']
export const POKEMON_IMAGE_BATCH = 20

export const catalogueAuditQuery = (language: CatalogueLanguage) =>
  queryOptions({
    queryKey: [...POKEMON_KEY, 'audit', language],
    queryFn: () => auditPokemon({ data: { language } }),
  })

export const catalogueSetsQuery = (language: CatalogueLanguage) =>
  queryOptions({
    queryKey: [...POKEMON_KEY, 'sets', language],
    queryFn: () => listPokemonSetsAdmin({ data: { language } }),
  })

export const japaneseSourceQuery = () =>
  queryOptions({ queryKey: [...POKEMON_KEY, 'jp-coverage'], queryFn: () => auditPokemonJpCoverage() })

export const failedPokemonImagesQuery = () =>
  queryOptions({ queryKey: [...POKEMON_KEY, 'images-failed'], queryFn: () => listFailedPokemonImages() })

export const listingCountsQuery = () =>
  queryOptions({
    queryKey: [...POKEMON_KEY, 'market-audit'],
    async queryFn() {
      const [total, approved, sold] = await Promise.all([
        countListings(),
        countListings('approved'),
        countListings('sold'),
      ])
      return { total, approved, sold }
    },
  })

async function countListings(status?: 'approved' | 'sold') {
  const listings = supabase
    .from('listings')
    .select('id', { count: 'exact', head: true })
    .eq('game', 'pokemon')
  if (status) listings.eq('status', status)
  return (await listings.throwOnError()).count ?? 0
}

/** An empty string means no filter. */
export type CardFilters = Record<'text' | 'setId' | 'rarity' | 'type', string>

export const cardSearchQuery = (language: CatalogueLanguage, { text, setId, rarity, type }: CardFilters) =>
  queryOptions({
    queryKey: [...POKEMON_KEY, 'search', language, text, setId, rarity, type],
    queryFn: () => searchPokemonCards({ data: { q: text.trim(), setId, rarity, type, language, limit: 60 } }),
    placeholderData: keepPreviousData,
  })

const AFTER_IMPORT = { refreshes: [POKEMON_KEY], failure: 'Failed' }

export const importSets = consoleAction({
  ...AFTER_IMPORT,
  run: (language: CatalogueLanguage) => (language === 'jp' ? importPokemonSetsJp() : importPokemonSets()),
  report: ({ upserted, setsFound }) => [['success', `Imported ${upserted} sets (catalog: ${setsFound}).`]],
})

export const importSetCards = consoleAction({
  ...AFTER_IMPORT,
  run: ({ language, setId }: { language: CatalogueLanguage; setId: string }) =>
    language === 'jp'
      ? importPokemonSetCardsJp({ data: { setId } })
      : importPokemonSetCards({ data: { setId } }),
  report: ({ setId, upserted }) => [['success', `${setId}: ${upserted} cards imported.`]],
})

export const importManualSet = consoleAction({
  ...AFTER_IMPORT,
  run: (form: ManualSetForm) => importPokemonSetManualJp({ data: readManualSetForm(form) }),
  report: ({ setId, cardsUpserted }) => [
    ['success', `Manual set imported: ${setId} (${cardsUpserted} cards).`],
  ],
})

export const backfillAliases = consoleAction({
  ...AFTER_IMPORT,
  run: () => backfillPokemonJpAliases(),
  report: ({ updated, aliased }) => [
    ['success', `Backfilled ${updated} JP cards (${aliased} with English alias).`],
  ],
})

export const updateAliases = consoleAction({
  run: (data: { cardId: string; aliases: string[] }) => updatePokemonCardAliases({ data }),
  report: () => [['success', 'Aliases updated']],
  refreshes: [[...POKEMON_KEY, 'search']],
  failure: 'Failed',
})

export const copyPokemonImages = imageCopyAction(
  ({ ids, retryFailed }) =>
    syncPokemonImages({ data: { limit: POKEMON_IMAGE_BATCH, cardIds: ids, retryFailed } }),
  POKEMON_KEY,
)
