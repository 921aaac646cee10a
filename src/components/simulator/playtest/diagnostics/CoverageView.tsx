/*
 * Shows how much of the two decks' effect text the parser understood, and lets the user rebuild
 * that report from the current lookups. The report is copied into state, drawn as figures, tags
 * and lists, and saved as the last coverage report whenever it changes. Choosing an unknown row
 * stores it in a second state, which opens the parser trace dialog for that row; closing the
 * dialog clears it.
 */
import { ChartColumnIcon, RefreshCwIcon } from 'lucide-react'
import { useEffect, useState } from 'react'
import { Button } from '@/components/ui/button'
import { FigureGrid } from '@/components/ui/figure-tile'
import { formatExactTime } from '@/lib/base/format-date'
import type { DeckMap } from '@/lib/decks/library/deck-integrity'
import { buildCoverageReport, type CoverageReport } from '@/lib/simulator/effect-text/coverage'
import { lastCoverageReport } from '@/lib/simulator/playtest/diagnostics/last-coverage-report'
import type { UnknownRowData } from '@/lib/simulator/playtest/diagnostics/unknown-rows'
import { ParserTraceDialog } from './ParserTraceDialog'
import { NumberedList, ReportPart, Stat, Tags } from './report-parts'
import { UnknownFamilies } from './UnknownFamilies'

type CoverageViewProps = {
  report: { coverage: CoverageReport }
  playerLookups: DeckMap
  enemyLookups: DeckMap
}

/**
 * A percentage. The coverage figure is highlighted strictly below it: 89 is highlighted, 90 is
 * not.
 */
const GOOD_COVERAGE = 90
/**
 * Passed as the list's limit, while the heading counts the whole list: with 40 cards it still says
 * 40.
 */
const SHOWN_REVIEWS = 15

/** Shows a batch's coverage. A rebuilt report stays in its state, so each batch needs its own `key`. */
export function CoverageView({ report, playerLookups, enemyLookups }: CoverageViewProps) {
  const [coverage, setCoverage] = useState(report.coverage)
  const [traced, setTraced] = useState<UnknownRowData | null>(null)
  // Runs after the first render and after each refresh, so the saved report matches the one on
  // screen. `savedAt` is the time the report was computed, not the time of writing. A report with
  // no clauses is written too, since the early return below doesn't stop an effect that is already
  // registered.
  useEffect(() => {
    lastCoverageReport.tryWrite({ savedAt: coverage.computedAt, report: coverage })
  }, [coverage])
  // Has to stay below the hooks, because React needs the same hooks to run on each render, and a
  // refresh can change the clause count from zero or to zero.
  if (coverage.totalClauses === 0) return null
  const {
    computedAt,
    mostCommonStepKinds,
    timingBreakdown,
    newParserMatches,
    cardsRequiringManualReview: toReview,
  } = coverage

  // `UnknownFamilies` is keyed by the computation time, so a refresh mounts it anew and drops
  // whatever state it held for the old rows. The trace dialog stays mounted and gets a null entry
  // while no row is chosen.
  return (
    <section aria-label="Effect Coverage Report" className="flex flex-col gap-3 border-line border-t pt-3">
      <header className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <ChartColumnIcon aria-hidden className="size-4 text-ink-soft" />
        <h3 className="text-md">Effect Coverage Report</h3>
        <span className="text-ink-soft text-xs">
          ({coverage.cardsInspected} unique cards · {coverage.totalClauses} clauses)
        </span>
        <Button
          size="sm"
          className="ml-auto"
          onClick={() => setCoverage(buildCoverageReport(playerLookups, enemyLookups))}
        >
          <RefreshCwIcon aria-hidden /> Refresh Coverage
        </Button>
        <p role="status" className="w-full text-ink-soft text-xs">
          Coverage computed at: {formatExactTime(computedAt)}
        </p>
      </header>
      <Figures coverage={coverage} />
      <TagPart
        title="Most Common Effect Types"
        texts={mostCommonStepKinds.map(({ kind, count }) => `${kind} · ${count}`)}
      />
      <TagPart
        title="Timing Distribution"
        texts={timingBreakdown.map(({ timing, count }) => `${timing} · ${count}`)}
      />
      <UnknownFamilies key={computedAt} entries={coverage.unknownFamilies} onTrace={setTraced} />
      <TagPart title={`New Parser Matches (${newParserMatches.length})`} texts={newParserMatches} />
      {toReview.length > 0 && (
        <ReportPart title={`Cards Requiring Manual Review (${toReview.length})`}>
          <NumberedList items={toReview} limit={SHOWN_REVIEWS}>
            {({ card, cardCode, timings }) => (
              <>
                <b>{card}</b> ({cardCode}) {timings.join(' · ')}
              </>
            )}
          </NumberedList>
        </ReportPart>
      )}
      <ParserTraceDialog
        entry={traced}
        onClose={() => setTraced(null)}
        playerLookups={playerLookups}
        enemyLookups={enemyLookups}
      />
    </section>
  )
}

/**
 * Two figures can be highlighted: coverage under the threshold, and unknown clauses as soon as
 * there is one. The others are plain counts without a good or bad value.
 */
function Figures({ coverage }: { coverage: CoverageReport }) {
  return (
    <FigureGrid className="sm:grid-cols-4">
      <Stat
        label="Coverage"
        value={`${coverage.coveragePct}%`}
        highlight={coverage.coveragePct < GOOD_COVERAGE}
      />
      <Stat label="Parsed" value={coverage.parsedClauses} />
      <Stat label="Unknown" value={coverage.unknownClauses} highlight={coverage.unknownClauses > 0} />
      <Stat label="Auto-resolved" value={coverage.autoResolved} />
      <Stat label="Choice" value={coverage.choiceResolved} />
      <Stat label="Trigger" value={coverage.triggerResolved} />
      <Stat label="Status effects" value={coverage.statusResolved} />
      <Stat label="Families known" value={coverage.knownFamilies.length} />
    </FigureGrid>
  )
}

/**
 * An empty list hides the heading too, so a title such as "New Parser Matches (0)" isn't shown.
 */
function TagPart({ title, texts }: { title: string; texts: string[] }) {
  if (texts.length === 0) return null
  return (
    <ReportPart title={title}>
      <Tags tags={texts.map((text) => ({ text }))} />
    </ReportPart>
  )
}
