import { createServerFn } from '@tanstack/react-start'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import {
  deriveAllAliases,
  editAliases,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-aliases.server'
import {
  auditCatalogue,
  auditJapaneseSource,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-audits.server'
import {
  copyPokemonImages,
  readFailedPokemonImages,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-images.server'
import {
  importEnglishCards,
  importEnglishSets,
  importJapaneseCards,
  importJapaneseSets,
  importManualSet,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-imports.server'
import { findCards, readSets } from '@/lib/providers/catalogue-imports/pokemon/pokemon-lists.server'
import {
  aliasesSchema,
  cardSearchSchema,
  imageCopySchema,
  languageSchema,
  manualSetSchema,
  setIdSchema,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-schemas'

export const listPokemonSetsAdmin = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(languageSchema))
  .handler(({ data }) => readSets(data.language))

export const importPokemonSets = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .handler(() => importEnglishSets())

export const importPokemonSetCards = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(setIdSchema))
  .handler(({ data }) => importEnglishCards(data.setId))

export const importPokemonSetsJp = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .handler(() => importJapaneseSets())

export const importPokemonSetCardsJp = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(setIdSchema))
  .handler(({ data }) => importJapaneseCards(data.setId))

export const importPokemonSetManualJp = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(manualSetSchema))
  .handler(({ data }) => importManualSet(data))

export const syncPokemonImages = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(imageCopySchema))
  .handler(({ data }) => copyPokemonImages(data))

export const listFailedPokemonImages = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(() => readFailedPokemonImages())

export const auditPokemon = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(languageSchema))
  .handler(({ data }) => auditCatalogue(data.language))

export const auditPokemonJpCoverage = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .handler(() => auditJapaneseSource())

// The name of the constant becomes part of the server function's URL, and `pokemon-public.functions.ts` has a
// `searchPokemonCards`, too.
const searchPokemonCardsAdmin = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(cardSearchSchema))
  .handler(({ data }) => findCards(data))

export { searchPokemonCardsAdmin as searchPokemonCards }

export const updatePokemonCardAliases = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(aliasesSchema))
  .handler(({ data }) => editAliases(data))

export const backfillPokemonJpAliases = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .handler(() => deriveAllAliases())
