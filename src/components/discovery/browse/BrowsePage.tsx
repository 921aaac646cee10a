/*
 * Lays out the marketplace page: activity counts, view tabs, search, sorting, active filters and
 * results. The URL search is the shared state, which the results and filter chips read for
 * themselves through useBrowseSearch. Only the two text boxes have extra state here, passed down
 * to SearchRow.
 */
import { useEffect } from 'react'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { type BrowseSearch, VIEWS } from '@/lib/discovery/browse/browse-search'
import { logSearchEvent } from '@/lib/discovery/browse/log-search-event'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'
import { useUrlText } from '@/lib/discovery/browse/use-url-text'
import { ActiveFilters } from './ActiveFilters'
import { ActivityStrip } from './ActivityStrip'
import { BrowseResults } from './BrowseResults'
import { BrowseAuctionsView, BrowseLfView } from './CommunityViews'
import { SearchRow } from './SearchRow'
import { SortRow } from './SortRow'

export function BrowsePage() {
  const { search, change, clear } = useBrowseSearch()
  // An emptied box becomes undefined rather than an empty string, so that no blank q remains in
  // the search.
  const [text, setText] = useUrlText(search.q ?? '', (q) => change({ q: q || undefined }))
  // Stored here, not in the filter sheet, so that closing the sheet right after typing doesn't lose the text.
  const [seller, setSeller] = useUrlText(search.seller ?? '', (name) => change({ seller: name || undefined }))

  // Also runs on arrival with a q in the URL. A failed log is dropped, since it shouldn't disturb
  // the search.
  useEffect(() => {
    if (search.q) logSearchEvent(search.q).catch(() => {})
  }, [search.q])

  // Clears the texts as well as the search, because the boxes hold their own copies.
  function clearAll() {
    setText('')
    setSeller('')
    clear()
  }

  // No view in the URL means 'active', for which the body below is false and BrowseResults shows
  // its listings.
  const view = search.view ?? 'active'
  return (
    <Tabs
      value={view}
      onValueChange={(next) => change({ view: next as BrowseSearch['view'] })}
      activationMode="manual"
    >
      <h1 className="sr-only">Marketplace</h1>
      <ActivityStrip game={search.game} />
      <TabList aria-label="What to show" className="mt-1">
        {VIEWS.map(({ value, label }) => (
          <Tab key={value} value={value}>
            {label}
          </Tab>
        ))}
      </TabList>
      <SearchRow
        text={text}
        onTextChange={setText}
        seller={seller}
        onSellerChange={setSeller}
        onClearAll={clearAll}
      />
      <SortRow />
      <ActiveFilters onClearAll={clearAll} />
      <TabPanel value={view} tabIndex={-1}>
        <BrowseResults
          body={view === 'lf' ? <BrowseLfView /> : view === 'auctions' && <BrowseAuctionsView />}
        />
      </TabPanel>
    </Tabs>
  )
}
