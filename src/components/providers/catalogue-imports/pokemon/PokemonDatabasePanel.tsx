/*
 * Puts together the admin panel for the Pokémon catalogue, where one language choice drives the
 * coverage report, the imports and the search. The audit query supplies the number of cards, which
 * the marketplace counts display and which decides whether the search may run. Choosing Japanese
 * adds the card on source coverage, with the manual import inside it. Figures load separately in
 * each card, so one that is slow or fails doesn't hold back the others.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { faults, Stats } from '@/components/providers/Stats'
import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'
import { formatShortDate } from '@/lib/base/format-date'
import { EMPTY_MANUAL_SET } from '@/lib/providers/catalogue-imports/pokemon/manual-set-form'
import {
  catalogueAuditQuery,
  listingCountsQuery,
  POKEMON_KEY,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import type { CatalogueLanguage } from '@/lib/providers/catalogue-imports/pokemon/pokemon-schemas'
import { RebuildButton } from '../RebuildButton'
import { CatalogueImports } from './CatalogueImports'
import { CatalogueSearch } from './CatalogueSearch'
import { JapaneseSource } from './JapaneseSource'
import { ManualSetImport } from './ManualSetImport'

export function PokemonDatabasePanel() {
  const [language, setLanguage] = useState<CatalogueLanguage>('en')
  // Stored here, so that a pasted card list survives switching to the English catalogue and back.
  const [manualSet, setManualSet] = useState(EMPTY_MANUAL_SET)
  // CatalogueCoverage uses the same query for the same language, so both read one cache entry and
  // a rebuilt report updates this number too. Until the audit has data the number is 0, which
  // keeps the search disabled.
  const totalCards = useQuery(catalogueAuditQuery(language)).data?.totalCards ?? 0
  // The imports and the search keep their place in the tree when the Japanese card comes or goes,
  // so the picked set and the filters survive a change of language. The Japanese card itself is
  // mounted anew each time.
  return (
    <>
      <Field label="Language:" className="flex-row items-center gap-3">
        <Select value={language} onChange={(event) => setLanguage(event.target.value as CatalogueLanguage)}>
          <option value="en">English (PokemonTCG)</option>
          <option value="jp">Japanese (TCGdex)</option>
        </Select>
      </Field>
      <CatalogueCoverage language={language} />
      <MarketplaceCoverage totalCards={totalCards} />
      {language === 'jp' && (
        <JapaneseSource>
          <ManualSetImport form={manualSet} onChange={setManualSet} />
        </JapaneseSource>
      )}
      <CatalogueImports language={language} />
      <CatalogueSearch language={language} hasCards={totalCards > 0} />
    </>
  )
}

/**
 * Indexed directly by language, so each catalogue language needs an entry.
 */
const SOURCES = {
  en: (
    <>
      <Code>PokemonTCG/pokemon-tcg-data</Code> (GitHub)
    </>
  ),
  jp: (
    <>
      <Code>TCGdex</Code> Japanese API
    </>
  ),
}

/**
 * Counts that should be 0 go through faults: 3 failed syncs show in red, 0 without a tone. The
 * coverage arrives as a finished percentage and only gets its sign here, and a catalogue without
 * any import shows a dash for the date.
 */
function CatalogueCoverage({ language }: { language: CatalogueLanguage }) {
  // The button in the card's header reads isFetching from this query, but it invalidates
  // everything under POKEMON_KEY. It can therefore be idle again while other queries under that
  // key are still refetching.
  const audit = useQuery(catalogueAuditQuery(language))
  return (
    <ConsoleCard
      title={`Pokémon TCG Database Coverage (${language.toUpperCase()})`}
      note={<>Sourced from {SOURCES[language]}. No pricing data.</>}
      actions={<RebuildButton label="Rebuild Report" isFetching={audit.isFetching} refreshes={POKEMON_KEY} />}
    >
      <Loaded query={audit}>
        {(counts) => (
          <Stats
            stats={[
              ['Sets imported', counts.totalSets],
              ['Cards imported', counts.totalCards],
              ['Holvane-hosted images', counts.withImage, 'gold'],
              ['Image coverage', `${counts.holvaneCoveragePct}%`, 'gold'],
              ['With rarity', counts.withRarity],
              ['With rules text', counts.withRules],
              faults('Missing image (no source)', counts.missingImage),
              faults('Failed image syncs', counts.failed),
              ['External (Pokémon CDN)', counts.externalBreakdown.other],
              ['Last import', counts.lastImportAt ? formatShortDate(counts.lastImportAt) : '—'],
            ]}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * Only the searchable cards depend on the chosen language, as the listing counts are queried
 * without one. That number comes from the parent's audit, not from the query that Loaded waits for
 * here, so it can still be 0 when the listings are already shown.
 */
function MarketplaceCoverage({ totalCards }: { totalCards: number }) {
  const listings = useQuery(listingCountsQuery())
  return (
    <ConsoleCard
      title="Pokémon Marketplace Coverage"
      note="Live counts of Pokémon-tagged listings across Holvane marketplace."
    >
      <Loaded query={listings}>
        {({ total, approved, sold }) => (
          <Stats
            stats={[
              ['Pokémon listings (all)', total],
              ['Active', approved, 'gold'],
              ['Sold', sold],
              ['Searchable cards', totalCards],
            ]}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
