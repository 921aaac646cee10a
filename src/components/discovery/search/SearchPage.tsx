/*
 * Renders the search route from the q parameter in the URL. The box on top starts with q, and the
 * part below it shows either a typing hint or the fetched answer for q. Typing alone leaves that
 * answer as it is: the box has to navigate to a new q first, which then changes both parts.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { QueryError } from '@/components/ui/query-error'
import { Spinner } from '@/components/ui/spinner'
import { ecosystemSearchQuery, isEmptyResult } from '@/lib/discovery/search/ecosystem-search'
import { isSearchable } from '@/lib/discovery/search/search-rules'
import { EcosystemSearchBar } from './EcosystemSearchBar'
import { SearchResults } from './SearchResults'

const route = getRouteApi('/search')

/**
 * Serves as the query's limit and as the mark of a full group below, so both uses must keep the
 * same value.
 */
const PER_GROUP = 12

export function SearchPage() {
  const { q } = route.useSearch()
  return (
    <>
      <h1>Search</h1>
      {/* The key resets the box when the URL changes, for example when the user goes back. */}
      <EcosystemSearchBar
        key={q}
        autoFocus
        initialQuery={q}
        placeholder="Search cards, decks, archetypes, leaders…"
        className="my-4"
      />
      {isSearchable(q) ? (
        <Answer text={q} />
      ) : (
        <p className="text-ink-soft">
          Type at least 2 characters. Try a card code (e.g. <code>OP09-093</code>), a leader (e.g.{' '}
          <code>BY Luffy</code>), or a card name.
        </p>
      )}
    </>
  )
}

function Answer({ text }: { text: string }) {
  const { data: results, isPending, refetch } = useQuery(ecosystemSearchQuery(text, PER_GROUP))
  if (isPending) return <Spinner label="Searching the ecosystem…" />
  // Once nothing is pending, absent data means that the first load failed. If a later refetch
  // fails, the earlier data stays and is still shown.
  if (!results) return <QueryError onRetry={refetch} />
  if (isEmptyResult(results)) {
    return (
      <p role="status" className="wrap-anywhere text-ink-soft">
        No ecosystem matches for “{results.query}”. Try a leader name, card name, or set code.
      </p>
    )
  }
  // A full group counts as cut: 12 listings give true, even if there are exactly 12 matches, and
  // 11 give false.
  return <SearchResults results={results} isCut={results.listings.length === PER_GROUP} />
}
