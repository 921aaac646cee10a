/*
 * Lists all Lorcana sets with a text filter and a choice of sort order. One query loads every set,
 * and filtering and sorting then run in the browser on each render. The sort order is read from
 * the URL, while the text starts from the URL and then lives in component state. Set links carry
 * the hub's own address as their from value.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, linkOptions } from '@tanstack/react-router'
import { SparklesIcon } from 'lucide-react'
import { useState } from 'react'
import { FactBadges, joinFacts, SizeAndRelease } from '@/components/catalogue/card-database/facts'
import { HubControls, HubFrame, SetSortSelect } from '@/components/catalogue/card-database/HubFrame'
import { HubList } from '@/components/catalogue/card-database/HubList'
import { CONVERTED_ESTIMATES } from '@/components/catalogue/card-database/PriceNote'
import { SetGrid, SetTile } from '@/components/catalogue/card-database/SetTile'
import { SetGridSkeleton } from '@/components/catalogue/cards/SetGridSkeleton'
import { SearchInput } from '@/components/ui/search-input'
import { idsByRelease, useNewestSetsWarmUp } from '@/lib/catalogue/card-database/use-newest-sets-warm-up'
import { useOwnUrl } from '@/lib/catalogue/card-database/use-url-search'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { lorcanaSetsQuery } from '@/lib/catalogue/lorcana/lorcana-queries'
import { LORCANA_SET_SORTS } from '@/lib/catalogue/lorcana/lorcana-set'

const route = getRouteApi('/lorcana-db/')

export function LorcanaDbPage() {
  const { q, listSort } = route.useSearch()
  // The URL value is read on mount alone, so a later change of q does not replace what is in the
  // box.
  const [text, setText] = useState(q ?? '')
  const from = useOwnUrl()
  const query = useQuery(lorcanaSetsQuery())
  const all = query.data ?? []
  // Filtering must come before sorting: filter returns a new array, whereas sort works in place
  // and would otherwise reorder the cached query data. Trimming the text lets a trailing space
  // while typing leave the matches unchanged. Without a chosen order, the sort is release-desc.
  const sets = all
    .filter((set) => containsCardWords([set.name, set.code, set.expansion_id], text.trim()))
    .sort(LORCANA_SET_SORTS[listSort ?? 'release-desc'].compare)
  // Takes the full list, so neither the search text nor the chosen order affects which sets are
  // warmed up.
  useNewestSetsWarmUp('lorcana', idsByRelease(all))

  // The empty message depends on the unfiltered list, which separates a search without matches
  // from a database that has no sets. Sets without a name or code show their expansion id instead.
  return (
    <HubFrame
      title="Disney Lorcana"
      icon={SparklesIcon}
      badges={['External Market Reference', 'PHP Estimate']}
      intro={CONVERTED_ESTIMATES}
    >
      <HubControls>
        <SearchInput
          value={text}
          onValueChange={setText}
          aria-label="Search sets"
          placeholder="Search set name or code"
        />
        <SetSortSelect sorts={LORCANA_SET_SORTS} />
      </HubControls>
      <HubList
        name="LorcanaSets"
        routeName="/lorcana-db"
        query={query}
        count={sets.length}
        skeleton={<SetGridSkeleton />}
        empty={all.length > 0 ? 'No sets match your search.' : 'No Lorcana sets synced yet.'}
      >
        <SetGrid>
          {sets.map(({ expansion_id: expansionId, ...set }) => (
            <SetTile
              key={expansionId}
              link={linkOptions({
                to: '/lorcana-db/sets/$expansionId',
                params: { expansionId },
                search: { from },
              })}
              logo={set.logo}
              banner={set.code ?? expansionId}
              name={set.name ?? expansionId}
            >
              <FactBadges facts={[set.type]}>{joinFacts(expansionId, set.code)}</FactBadges>
              <SizeAndRelease size={`${set.card_count} cards`} date={set.release_date} />
            </SetTile>
          ))}
        </SetGrid>
      </HubList>
    </HubFrame>
  )
}
