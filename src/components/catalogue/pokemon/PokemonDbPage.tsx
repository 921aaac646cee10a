import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { getRouteApi, linkOptions } from '@tanstack/react-router'
import { ZapIcon } from 'lucide-react'
import { FactBadges, SizeAndRelease } from '@/components/catalogue/card-database/facts'
import { HubControls, HubFrame, HubTabs } from '@/components/catalogue/card-database/HubFrame'
import { HubHint, HubList, ListEnd } from '@/components/catalogue/card-database/HubList'
import { SetGrid, SetTile } from '@/components/catalogue/card-database/SetTile'
import { TileGrid } from '@/components/catalogue/card-database/TileGrid'
import { CardGridSkeleton } from '@/components/catalogue/cards/CardGridSkeleton'
import { SetGridSkeleton } from '@/components/catalogue/cards/SetGridSkeleton'
import { Checkbox } from '@/components/ui/checkbox'
import { LoadMore } from '@/components/ui/load-more'
import { SearchInput } from '@/components/ui/search-input'
import { Select } from '@/components/ui/select'
import { idsByRelease, useNewestSetsWarmUp } from '@/lib/catalogue/card-database/use-newest-sets-warm-up'
import { useUrlSearch, useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import { displayLang } from '@/lib/catalogue/pokemon/pokemon-language'
import { pokemonNames } from '@/lib/catalogue/pokemon/pokemon-names'
import { pokemonSearchQuery, pokemonSetsQuery } from '@/lib/catalogue/pokemon/pokemon-queries'
import type { PokemonSetSummary } from '@/lib/catalogue/pokemon/pokemon-sets.server'
import { PokemonCardTile } from './PokemonCardTile'
import { SetStatus } from './SetStatus'

const route = getRouteApi('/pokemon-db/')

export function PokemonDbPage() {
  return (
    <HubFrame
      title="Pokémon Card Database"
      icon={ZapIcon}
      badges={['POKÉMON TCG', 'EXTERNAL MARKET REFERENCE']}
      intro={
        <>
          Browse Pokémon sets and search cards. Prices shown are <em>External Market References</em> synced
          from our data providers and may differ from actual Philippine market prices. Holvane Verified Sales
          remain the local reference.
        </>
      }
    >
      <HubTabs sets={<SetsTab />} search={<SearchTab />} />
    </HubFrame>
  )
}

const NO_SETS = new Map([
  ['en', 'No English Pokémon sets match your filters yet.'],
  ['ja', 'No Japanese Pokémon sets match your filters yet.'],
])

function SetsTab() {
  const { language = 'en', showAll } = route.useSearch()
  const { change } = useUrlSearch()
  const { text, box } = useUrlTextBox('q')
  const list = useInfiniteQuery(pokemonSetsQuery({ search: text, language, showAll: Boolean(showAll) }))
  const pages = list.data?.pages ?? []
  // If an import runs between the requests of two pages, both can contain the same set.
  const sets = [...new Map(pages.flatMap((page) => page.sets).map((set) => [set.expansion_id, set])).values()]
  useNewestSetsWarmUp('pokemon', idsByRelease(sets))

  return (
    <>
      <HubControls>
        <SearchInput {...box} aria-label="Search sets" placeholder="Search sets by name…" />
        <LanguageFilter value={language} onChange={(next) => change({ language: next })} />
      </HubControls>
      <Checkbox
        label="Show all sets (including sets with no card data yet)"
        checked={Boolean(showAll)}
        onChange={(event) => change({ showAll: event.target.checked ? 'true' : undefined })}
        className="-mt-2.5 mb-1.5"
      />
      <HubList
        name="PokemonSets"
        routeName="/pokemon-db:sets"
        query={list}
        count={sets.length}
        skeleton={<SetGridSkeleton label="Loading Pokémon sets…" routeName="/pokemon-db" />}
        empty={text ? 'No sets match your search.' : (NO_SETS.get(language) ?? 'No sets found.')}
        staleNotice="Showing cached sets — refresh failed."
      >
        <SetGrid>
          {sets.map((set) => (
            <PokemonSetTile key={set.expansion_id} set={set} />
          ))}
        </SetGrid>
        {list.hasNextPage ? (
          <LoadMore
            auto={!list.isError}
            loading={list.isFetching}
            onLoadMore={() => list.fetchNextPage()}
            busyLabel="Loading more sets…"
          >
            Scroll to load more
          </LoadMore>
        ) : (
          <ListEnd>
            End of sets · {sets.length} of {pages[0]?.total}
          </ListEnd>
        )}
      </HubList>
    </>
  )
}

function PokemonSetTile({ set }: { set: PokemonSetSummary }) {
  const { title, original } = pokemonNames(set.name, set.name_en, set.expansion_id)
  return (
    <SetTile
      link={linkOptions({ to: '/pokemon-db/sets/$expansionId', params: { expansionId: set.expansion_id } })}
      logo={set.logo_url}
      logoAlt={`${title} logo`}
      symbol={set.symbol_url}
      banner={title}
      bannerCaption={set.expansion_id === 'miscp' ? 'Other Pokémon Cards' : 'Pokémon TCG'}
      name={title}
    >
      {original && <p lang="ja">{original}</p>}
      <FactBadges facts={[displayLang(set.language)]}>{set.series}</FactBadges>
      <SizeAndRelease
        size={set.total !== null && `${set.total} cards`}
        date={set.release_date}
        className="mb-auto"
      />
      <SetStatus set={set} />
    </SetTile>
  )
}

function SearchTab() {
  const { searchLanguage } = route.useSearch()
  const { change } = useUrlSearch()
  const { text, box } = useUrlTextBox('searchQ')
  return (
    <>
      <HubControls>
        <SearchInput
          {...box}
          aria-label="Search cards"
          placeholder="Search by name or number e.g. Chespin, 087/086"
        />
        <LanguageFilter
          value={searchLanguage ?? ''}
          onChange={(next) => change({ searchLanguage: next || undefined })}
        />
      </HubControls>
      {text.length < 2 ? (
        <HubHint title="Type at least 2 characters to search." />
      ) : (
        <SearchResults text={text} language={searchLanguage} />
      )}
    </>
  )
}

function SearchResults({ text, language }: { text: string; language: string | undefined }) {
  const query = useQuery(pokemonSearchQuery(text, language))
  const cards = query.data?.cards ?? []
  return (
    <HubList
      name="PokemonCardSearch"
      routeName="/pokemon-db:search"
      query={query}
      count={cards.length}
      skeleton={<CardGridSkeleton routeName="/pokemon-db" />}
      empty={
        /\d\s*\/\s*\d/.test(text) ? `No exact collector number matches for “${text}”.` : 'No cards found.'
      }
      staleNotice="Couldn't refresh search results. Showing previous matches."
    >
      <TileGrid rows={cards} keyOf={(card) => card.scrydex_id}>
        {(card) => <PokemonCardTile card={card} rates={query.data?.fx} />}
      </TileGrid>
    </HubList>
  )
}

function LanguageFilter({ value, onChange }: { value: string; onChange: (language: string) => void }) {
  return (
    <Select aria-label="Language" value={value} onChange={(event) => onChange(event.target.value)}>
      <option value="">All languages</option>
      <option value="en">English</option>
      <option value="ja">Japanese</option>
    </Select>
  )
}
