/*
 * Shows the latest snapshot of one category to admins, before or after it is published. The
 * section fetches the preview and puts its size and finish time in the card's heading, then passes
 * the results on to be drawn as a list on narrow screens and as a table on wide ones. The list
 * reuses the shared result pieces, whereas the table formats the same fields itself, so a new
 * figure has to be added in both places.
 */
import { useQuery } from '@tanstack/react-query'
import { Loaded } from '@/components/providers/Loaded'
import { EmptyLine } from '@/components/ui/empty-line'
import { Table } from '@/components/ui/table'
import { insightPreviewQuery } from '@/lib/collector/insights/admin-queries'
import type { GradingUpsideResult } from '@/lib/collector/insights/upside-result'
import type { UpsideCategory } from '@/lib/collector/insights/upside-settings'
import { CATEGORY_NAMES, nameOf, originOf, pct, php, times } from '@/lib/collector/insights/upside-texts'
import { ConfidenceBadge, ResultFigures, ResultIdentity } from '../ResultSummary'
import { AdminCard } from './AdminCard'

export function PreviewSection({ category }: { category: UpsideCategory }) {
  // The heading reads this data directly, outside `Loaded`, so it says "Top 0" until the results
  // are there.
  const query = useQuery(insightPreviewQuery(category))
  // Missing while loading, without a run, or when the run has no finish time. The card then leaves
  // out its line.
  const finishedAt = query.data?.run?.finished_at
  return (
    <AdminCard
      title={`Latest ${CATEGORY_NAMES[category]} Upside Preview — Top ${query.data?.results.length ?? 0}`}
      line={finishedAt ? `Last generated: ${finishedAt}` : undefined}
    >
      <Loaded query={query}>{({ results }) => <Rows results={results} />}</Loaded>
    </AdminCard>
  )
}

/**
 * Both layouts are always rendered, and CSS hides one of them at the `md` breakpoint. That needs
 * no measuring of the screen, but each result is in the document twice. Rows are keyed by rank, so
 * ranks must be unique within a category.
 */
function Rows({ results }: { results: GradingUpsideResult[] }) {
  // Without this check an empty preview would still show the table's header row.
  if (results.length === 0) return <EmptyLine>No snapshot yet for this category.</EmptyLine>
  return (
    <>
      <ol className="grid grid-cols-1 gap-3 md:hidden">
        {results.map((result) => (
          <li key={result.rank} className="grid grid-cols-1 gap-2 border-line border-t pt-3">
            <ResultIdentity result={result} title={`#${result.rank} · ${nameOf(result)}`} />
            <ResultFigures result={result} labels={['Raw', 'PSA 10', 'Net']} hasRatios />
          </li>
        ))}
      </ol>
      <div className="max-md:hidden">
        <Table>
          <thead>
            <tr>
              <th>#</th>
              <th>Card</th>
              {['Raw', 'PSA 10', 'Net', 'Upside', '×'].map((figure) => (
                <th key={figure} className="text-end">
                  {figure}
                </th>
              ))}
              <th>Conf.</th>
            </tr>
          </thead>
          <tbody>
            {results.map((result) => (
              <tr key={result.rank}>
                <td>{result.rank}</td>
                <td>
                  {nameOf(result)}
                  <p className="text-ink-faint text-xs">{originOf(result)}</p>
                </td>
                <td className="text-end">{php(result.raw_reference_php)}</td>
                <td className="text-end">{php(result.psa10_reference_php)}</td>
                <td className="text-end text-good">{php(result.estimated_net_upside_php)}</td>
                <td className="text-end">{pct(result.estimated_upside_percent)}</td>
                <td className="text-end">{times(result.multiplier)}</td>
                <td className="lowercase">
                  <ConfidenceBadge level={result.confidence} />
                </td>
              </tr>
            ))}
          </tbody>
        </Table>
      </div>
    </>
  )
}
