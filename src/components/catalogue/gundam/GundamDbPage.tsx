/*
 * Renders the Gundam hub with two tabs, one for browsing sets and one for searching cards. The
 * sets tab loads the whole set list and filters it in the browser, while the card tab sends its
 * text to a query. Both tabs bind their text box to the URL under different parameter names, so
 * neither overwrites the other's text. Card results are priced with the shared yen rate.
 */
import { useQuery } from '@tanstack/react-query'
import { linkOptions } from '@tanstack/react-router'
import { RocketIcon } from 'lucide-react'
import { useState } from 'react'
import { HubControls, HubFrame, HubTabs } from '@/components/catalogue/card-database/HubFrame'
import { HubHint, HubList } from '@/components/catalogue/card-database/HubList'
import { type CatalogueLanguage, LanguageSelect } from '@/components/catalogue/card-database/LanguageSelect'
import { FROM_YUYUTEI } from '@/components/catalogue/card-database/PriceNote'
import { SetGrid, SetTile } from '@/components/catalogue/card-database/SetTile'
import { TileGrid } from '@/components/catalogue/card-database/TileGrid'
import { SetGridSkeleton } from '@/components/catalogue/cards/SetGridSkeleton'
import { Badge } from '@/components/ui/badge'
import { SearchInput } from '@/components/ui/search-input'
import { useNewestSetsWarmUp } from '@/lib/catalogue/card-database/use-newest-sets-warm-up'
import { useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { useGundamYenRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { gundamSearchQuery, gundamSetsQuery } from '@/lib/catalogue/gundam/gundam-queries'
import { GundamTile } from './GundamTile'

export function GundamDbPage() {
  return (
    <HubFrame
      title="Gundam Card Game Database"
      icon={RocketIcon}
      badges={['GUNDAM CARD GAME', 'YUYUTEI MARKET REFERENCE', 'BETA']}
      intro={<>Browse Gundam Card Game sets and cards. {FROM_YUYUTEI}</>}
    >
      <HubTabs sets={<SetsTab />} search={<SearchTab />} />
    </HubFrame>
  )
}

function SetsTab() {
  // Kept in component state, so the choice is not part of the URL and returns to Japanese on a
  // fresh mount. Choosing English disables the set search and replaces the list with a hint, which
  // also unmounts JapaneseSets.
  const [language, setLanguage] = useState<CatalogueLanguage>('JP')
  const { text, box } = useUrlTextBox('q', { letterCase: 'upper', delay: 200 })
  return (
    <>
      <HubControls>
        <SearchInput
          {...box}
          disabled={language === 'EN'}
          aria-label="Search sets"
          placeholder="Search sets by code or name e.g. GD04"
        />
        <LanguageSelect
          value={language}
          onChange={setLanguage}
          englishHint="English Gundam data is coming soon"
          englishTag={<Badge>Soon</Badge>}
        />
      </HubControls>
      {language === 'JP' ? (
        <JapaneseSets text={text} />
      ) : (
        <HubHint title="English Gundam card data is coming soon.">
          Japanese (Yuyutei) data is available today.
        </HubHint>
      )}
    </>
  )
}

/**
 * Filtering happens on the loaded list, so typing sends no request. The text reaches this
 * component through its parent because the search box stays visible for both languages.
 */
function JapaneseSets({ text }: { text: string }) {
  const query = useQuery(gundamSetsQuery())
  const all = query.data?.sets ?? []
  // A string pattern makes replace drop just the first zero, so GD01 is also searchable as GD1.
  // The original code stays in the list, so the full spelling matches too.
  const sets = all.filter(({ set_code: code, set_name }) =>
    // Many people write GD1 for GD01.
    containsCardWords([code, code.replace('0', ''), set_name], text),
  )
  // Uses the unfiltered list, so typing in the search box does not change which sets are warmed
  // up. The codes are passed in the opposite order to the query's result. Reversing in place is
  // harmless here because map has just created a new array, so the cached sets keep their order.
  useNewestSetsWarmUp('gundam', all.map((set) => set.set_code).reverse())
  // The count is that of the filtered sets, so a search without matches counts as 0. The banner
  // uses || so that an empty set name also falls back to the code.
  return (
    <HubList
      name="GundamSets"
      routeName="/gundam-db:sets"
      query={query}
      count={sets.length}
      skeleton={<SetGridSkeleton label="Loading Gundam sets…" />}
      empty="No Gundam sets are available yet."
    >
      <SetGrid>
        {sets.map(({ set_code: setCode, set_name, category_label }) => (
          <SetTile
            key={setCode}
            link={linkOptions({ to: '/gundam-db/sets/$setCode', params: { setCode } })}
            banner={(set_name || setCode).toUpperCase()}
            name={setCode}
          >
            {category_label}
          </SetTile>
        ))}
      </SetGrid>
    </HubList>
  )
}

function SearchTab() {
  const { text, box } = useUrlTextBox('searchQ')
  const rate = useGundamYenRate()
  // One character would match far too much, so the query stays disabled until there are two: "G"
  // shows the hint, and "GD" starts a search.
  const isLongEnough = text.length >= 2
  // The text is passed to the query options even when it is too short. Spreading them first
  // matters, because the enabled flag must override any value they contain.
  const query = useQuery({ ...gundamSearchQuery(text), enabled: isLongEnough })
  const tiles = query.data?.cards ?? []
  // A disabled query without data stays pending in TanStack Query, so a list drawn for short text
  // would look as if it were loading. The hint takes its place instead.
  return (
    <>
      <HubControls>
        <SearchInput
          {...box}
          maxLength={64}
          aria-label="Search cards"
          placeholder="Search by code or name (GD04-001, GD04050, …)"
        />
      </HubControls>
      {isLongEnough ? (
        <HubList
          name="GundamSearch"
          routeName="/gundam-db:search"
          query={query}
          count={tiles.length}
          skeleton={<SetGridSkeleton count={4} variant="row" label="Searching Gundam cards…" />}
          empty={`No Gundam cards match “${text}”.`}
        >
          <TileGrid rows={tiles} keyOf={(tile) => tile.id}>
            {(tile) => <GundamTile tile={tile} rate={rate} />}
          </TileGrid>
        </HubList>
      ) : (
        <HubHint title="Type at least 2 characters to search Gundam cards." />
      )}
    </>
  )
}
