/*
 * Shows two sets of statistics over dealt hands: a batch run started on request, and the running
 * tally of the session. Both read from the same `DealtHands` object and turn counts into shares
 * with `formatShare` and `weakHands`. Neither section stores anything itself.
 */
import { Button } from '@/components/ui/button'
import { Section } from '@/components/ui/section'
import { formatShare } from '@/lib/decks/deck-wording'
import { AUTO_TEST_SIZES, weakHands } from '@/lib/decks/hand-test/dealing'
import type { DealtHands } from '@/lib/decks/hand-test/use-dealt-hands'
import { Stats } from '../Stats'

/**
 * One button is made for each size in `AUTO_TEST_SIZES`. During a run they are all disabled and
 * read "Running…", so a second run can't be started from here. The figures stay hidden until there
 * is a report.
 */
export function AutoTestSection({ hands }: { hands: DealtHands }) {
  const { autoResults: report, isAutoRunning } = hands
  return (
    <Section title="Auto Test" action="Consistency report">
      <div className="grid grid-cols-3 gap-2">
        {AUTO_TEST_SIZES.map((runs) => (
          <Button
            key={runs}
            className="px-2"
            disabled={isAutoRunning || !hands.canDeal}
            onClick={() => hands.runAutoTest(runs)}
          >
            {isAutoRunning ? 'Running…' : `Run ${runs}`}
          </Button>
        ))}
      </div>
      {report && (
        <Stats
          className="mt-2 grid-cols-3 sm:grid-cols-5"
          stats={[
            ['Runs', report.runs],
            ['Strong %', formatShare(report.strong, report.runs)],
            ['Playable %', formatShare(report.playable, report.runs)],
            ['Brick %', formatShare(weakHands(report), report.runs)],
            ['Avg Score', report.avgScore],
          ]}
        />
      )}
    </Section>
  )
}

/**
 * The shares are taken of `tally.hands`, so `formatShare` has to cope with a total of 0. The tally
 * keeps its counts by strength in `buckets`, whereas the auto test report has them at its top
 * level.
 */
export function SessionSection({ hands: { tally, resetStats } }: { hands: DealtHands }) {
  return (
    <Section
      title="Session"
      action={
        <button type="button" className="link" onClick={resetStats}>
          Reset
        </button>
      }
    >
      <Stats
        className="grid-cols-3 sm:grid-cols-5"
        stats={[
          ['Hands', tally.hands],
          ['Mulligans', tally.mulligans],
          ['Best Streak', tally.bestStreak],
          ['Strong %', formatShare(tally.buckets.strong, tally.hands)],
          ['Brick %', formatShare(weakHands(tally.buckets), tally.hands)],
        ]}
      />
    </Section>
  )
}
