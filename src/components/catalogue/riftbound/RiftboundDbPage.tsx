/*
 * Lists the Riftbound sets as rows that can be searched and sorted. The search text goes from the
 * box through the URL hook into the query, while the sort order comes from the route's search
 * parameters and is applied here in the browser. HubList gets the query and the number of sets,
 * along with the skeleton and the text for an empty list. Each row links to its set's page and
 * hands over an address that leads back to this list.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, linkOptions } from '@tanstack/react-router'
import { SwordsIcon } from 'lucide-react'
import { joinFacts } from '@/components/catalogue/card-database/facts'
import { HubControls, HubFrame, SetSortSelect } from '@/components/catalogue/card-database/HubFrame'
import { HubList } from '@/components/catalogue/card-database/HubList'
import { SetGrid, SetTile } from '@/components/catalogue/card-database/SetTile'
import { SetGridSkeleton } from '@/components/catalogue/cards/SetGridSkeleton'
import { SearchInput } from '@/components/ui/search-input'
import { stringifySearch } from '@/lib/app/router/search-text'
import { idsByRelease, useNewestSetsWarmUp } from '@/lib/catalogue/card-database/use-newest-sets-warm-up'
import { useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import { riftboundSetsQuery } from '@/lib/catalogue/riftbound/riftbound-queries'
import { RIFTBOUND_SET_SORTS } from '@/lib/catalogue/riftbound/riftbound-set'
import { describeSetSize } from './set-size'

const route = getRouteApi('/riftbound-db/')

export function RiftboundDbPage() {
  const { listSort } = route.useSearch()
  // The text is what the query uses, and box holds the props of the search input. The delay of 250
  // milliseconds keeps fast typing from starting a request for each letter.
  const { text, box } = useUrlTextBox('q', { delay: 250 })
  const query = useQuery(riftboundSetsQuery(text))
  // Sorts a copy, because sort works in place and would otherwise reorder the array held in the
  // query cache. Without a chosen order the newest releases come first, and without data the list
  // is empty.
  const sets = [...(query.data?.sets ?? [])].sort(RIFTBOUND_SET_SORTS[listSort ?? 'release-desc'].compare)
  // Travels in each set link as the search parameter "from", so that the set page's address
  // records the sort order chosen here.
  const from = `/riftbound-db${stringifySearch({ listSort })}`
  // A hook, so it must run on every render, also while the list is still empty.
  useNewestSetsWarmUp('riftbound', idsByRelease(sets))

  return (
    <HubFrame
      title="Riftbound Card Database"
      icon={SwordsIcon}
      badges={['RIFTBOUND', 'EXTERNAL MARKET REFERENCE']}
      intro={
        <>
          Browse Riftbound sets and search cards. Prices shown are <em>External Market References</em> —
          converted estimates from synced international pricing data and may differ from actual Philippine
          market prices. Holvane Verified Sales remain the local marketplace reference.
        </>
      }
    >
      <HubControls>
        <SearchInput {...box} aria-label="Search sets" placeholder="Search by set name or code…" />
        <SetSortSelect sorts={RIFTBOUND_SET_SORTS} />
      </HubControls>
      <HubList
        name="RiftboundSets"
        routeName="/riftbound-db"
        query={query}
        count={sets.length}
        skeleton={<SetGridSkeleton count={4} variant="row" label="Loading Riftbound sets…" />}
        empty="No Riftbound sets available yet."
      >
        <SetGrid asRows>
          {sets.map((set) => (
            <SetTile
              key={set.expansion_id}
              asRow
              link={linkOptions({
                to: '/riftbound-db/sets/$expansionId',
                params: { expansionId: set.expansion_id },
                search: { from },
              })}
              logo={set.logo_url}
              banner={set.code ?? set.expansion_id}
              name={set.name ?? set.expansion_id}
            >
              <p>{joinFacts(set.code, set.type, set.release_date, set.language)}</p>
              <p>{describeSetSize(set)}</p>
            </SetTile>
          ))}
        </SetGrid>
      </HubList>
    </HubFrame>
  )
}
