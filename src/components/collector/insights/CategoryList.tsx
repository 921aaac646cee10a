/*
 * Shows the ranked cards of one grading upside category under a heading with their number and the
 * time of the last update. CategoryList derives the heading from the answer and passes its props
 * on to Results, which picks between a spinner, two explanations and the list. Each entry of the
 * list is drawn by ResultCard, with the identity and figures coming from the shared summary
 * components. The heading is there in all of these states, even before an answer has arrived.
 */
import { Link } from '@tanstack/react-router'
import { Badge } from '@/components/ui/badge'
import { EmptyLine } from '@/components/ui/empty-line'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import { pluralize } from '@/lib/base/pluralize'
import { formatRelativeTime } from '@/lib/base/relative-time'
import type { PublicUpsideResults } from '@/lib/collector/insights/results.server'
import type { GradingUpsideResult } from '@/lib/collector/insights/upside-result'
import type { UpsideCategory } from '@/lib/collector/insights/upside-settings'
import { dynamicTitle } from '@/lib/collector/insights/upside-texts'
import { ResultFigures, ResultIdentity } from './ResultSummary'

/**
 * The answer is missing while it loads and also after a failed request, so isLoading is needed to
 * tell the two apart.
 */
type CategoryListProps = { category: UpsideCategory; answer?: PublicUpsideResults; isLoading: boolean }

export function CategoryList(props: CategoryListProps) {
  const { category, answer } = props
  // Is 0 as long as there is no answer, which hides the badge. The title receives the number too.
  const count = answer?.results.length ?? 0
  // The data is only loaded in the browser, so reading the clock can't cause a hydration mismatch.
  const updated = formatRelativeTime(answer?.run?.finished_at, Date.now())
  return (
    <>
      <div className="mt-4 mb-2.5 flex flex-wrap items-center gap-x-2 gap-y-1">
        <h2>{dynamicTitle(category, count)}</h2>
        {count > 0 && <Badge>Showing {pluralize(count, 'card')}</Badge>}
        {updated && <span className="text-ink-faint text-xs sm:ml-auto">Updated {updated}</span>}
      </div>
      <Results {...props} />
    </>
  )
}

function Results({ answer, isLoading }: CategoryListProps) {
  // Must come first: without an answer the next check would announce "Coming soon" during each
  // load.
  if (isLoading) {
    return (
      <div className="grid h-96 place-items-center">
        <Spinner label="Loading…" />
      </div>
    )
  }
  // Also catches a missing answer, so a failed request shows this text as well. Past this point
  // the answer is known to exist, and its results can be read without optional chaining.
  if (answer?.visibility !== 'public') {
    return <EmptyLine>Coming soon. We're finalizing data quality before showing public results.</EmptyLine>
  }
  if (answer.results.length === 0) {
    return (
      <EmptyLine>
        No eligible cards in the current snapshot. Check back soon — we only publish when there's enough
        usable data.
      </EmptyLine>
    )
  }
  // Cards ranked 1, 3 and 4 are shown as 1, 2 and 3, because the place in the array starts at 0
  // and gets 1 added. The key keeps the original rank, which stays with its card when another one
  // drops out.
  return (
    <ol className="grid grid-cols-1 gap-3">
      {/* Counts the cards anew, since those with a low confidence may be hidden */}
      {answer.results.map((result, place) => (
        <ResultCard key={result.rank} result={{ ...result, rank: place + 1 }} />
      ))}
    </ol>
  )
}

/**
 * With asChild the panel passes its styling to the list item instead of adding an element around
 * it, so the items remain direct children of the ordered list. The rank shown is the recounted one
 * from Results. The link carries this page's address, so that the card page knows where the
 * visitor came from.
 */
function ResultCard({ result }: { result: GradingUpsideResult }) {
  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <li>
        <div className="flex items-center gap-3">
          <span className="price grid size-8 shrink-0 place-items-center rounded-sm bg-raised">
            {result.rank}
          </span>
          <ResultIdentity result={result} hasRarity />
        </div>
        {result.category === 'hidden' && (
          <Badge tone="warn" className="justify-self-start">
            Higher risk signal · review confidence
          </Badge>
        )}
        <ResultFigures
          result={result}
          labels={['Raw Reference', 'PSA 10 Reference', 'Estimated Upside']}
          hasRatios
        />
        <Link
          to="/pokemon-db/card/$scrydexId"
          params={{ scrydexId: result.scrydex_card_id }}
          search={{ from: '/insights/grading-upside' }}
          className="link justify-self-end text-sm"
        >
          View Card →
        </Link>
      </li>
    </Panel>
  )
}
