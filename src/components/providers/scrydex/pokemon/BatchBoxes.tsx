/*
 * Renders the three reports of a batch sync: its current state, the estimate before a run and the
 * result after it. The boxes are independent and only display the data they are given. Estimate
 * and result share a scrolling list with one entry per expansion, and add price details only when
 * their kind is prices. Loosely typed values pass through lenient readers, so absent fields turn
 * into dashes or zeros.
 */
import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { MINUTE } from '@/lib/base/time-units'
import { type JsonRecord, pickNum, pickText, pickTexts } from '@/lib/providers/lenient-readers'
import type { BatchEstimate, BatchStatus } from '@/lib/providers/scrydex/pokemon/batch-queries'
import type { BatchResult } from '@/lib/providers/scrydex/pokemon/batch-reports'
import { Code, formatCardCount, formatTime } from '../../cells'
import { Fact, FactBox } from '../../FactBox'

/**
 * Taken from the estimate's type, which keeps PriceSelection and nameCard in step with it.
 */
type Expansion = BatchEstimate['expansions'][number]

/**
 * Accepts unknown because some lists come from an untyped summary. An empty list joins to an empty
 * string, which || turns into a dash; ?? would leave it blank.
 */
const listIds = (ids: unknown) => pickTexts(ids).join(', ') || '—'

/**
 * Without an active run, only "Running: no" is shown. Times arrive in milliseconds: an age of
 * 90,400 is divided by 1000 and rounded to 90s. The stale note gives the time limit in whole
 * minutes, from ttlMs divided by MINUTE.
 */
export function BatchStatusBox({ status: { active, ttlMs } }: { status: BatchStatus }) {
  return (
    <FactBox title="Batch status">
      <Fact label="Running">
        {active ? 'yes' : 'no'}
        {active?.stale && <span className="text-bad">{` (stale > ${Math.round(ttlMs / MINUTE)}m)`}</span>}
      </Fact>
      {active && (
        <>
          <Fact label="Started">{formatTime(active.startedAt)}</Fact>
          <Fact label="Age">{Math.round(active.ageMs / 1000)}s</Fact>
          <Fact label="Heartbeat">{formatTime(active.heartbeatAt)}</Fact>
          <Fact label="Current expansion">{active.current ?? '—'}</Fact>
          <Fact label="Completed">{listIds(active.completed)}</Fact>
          <Fact label="Failed">{listIds(active.failed)}</Fact>
        </>
      )}
    </FactBox>
  )
}

/**
 * The tilde marks figures that are estimates; the number of expansions is the actual length of the
 * list below.
 */
export function BatchEstimateBox({ estimate }: { estimate: BatchEstimate }) {
  return (
    <FactBox title="Estimate">
      <Fact label="Expansions affected">{estimate.expansions.length}</Fact>
      <Fact label="Estimated cards">~{estimate.estimatedCards}</Fact>
      <Fact label="Estimated requests">~{estimate.estimatedRequests}</Fact>
      <Fact label="Estimated credits">~{estimate.estimatedCredits}</Fact>
      <p className="text-warn">{estimate.warning}</p>
      <ScrollingList>
        {estimate.expansions.map((expansion) => (
          <li key={expansion.expansion_id}>
            <p className="text-ink">
              {expansion.expansion_id} · {expansion.name} · {formatCardCount(expansion)} ({expansion.status})
            </p>
            {estimate.kind === 'prices' && <PriceSelection expansion={expansion} />}
          </li>
        ))}
      </ScrollingList>
    </FactBox>
  )
}

/**
 * Shows which cards a price run would pick, next to the coverage the expansion has already. Counts
 * that are absent are shown as 0.
 */
function PriceSelection({ expansion }: { expansion: Expansion }) {
  return (
    <>
      <p>
        raw {expansion.raw_cards_before ?? 0} · graded {expansion.graded_cards_before ?? 0} · both{' '}
        {expansion.cards_with_both_raw_and_graded ?? 0} · candidates {expansion.candidate_cards_count ?? 0}
      </p>
      <p>first {nameCard(expansion.first_selected_card)}</p>
      <p>last {nameCard(expansion.last_selected_card)}</p>
      <p>selected IDs: {listIds(expansion.selected_card_ids)}</p>
    </>
  )
}

/**
 * An id of abc-4 with number 4 and name Example gives "abc-4 #4 · Example"; without a number and a
 * name, only the id remains.
 */
function nameCard(card: Expansion['first_selected_card']) {
  if (!card) return '—'
  // The parentheses are needed, because + binds more tightly than the conditional operator and
  // would otherwise become part of its condition.
  return card.scrydex_id + (card.number ? ` #${card.number}` : '') + (card.name ? ` · ${card.name}` : '')
}

/**
 * The mismatch is read from the result, not worked out here from the two target lists. It sets
 * both the ring around the box and the "yes" in its row, while the lists let the reader see what
 * differs.
 */
export function BatchResultBox({ result }: { result: BatchResult }) {
  return (
    <FactBox title="Last batch result" className={cn(result.mismatch && 'inset-ring inset-ring-warn')}>
      <p className="text-ink">
        Processed: {result.processed} · imported: {result.totalImported}
        {result.dryRun && ' · dry-run'}
      </p>
      <Fact label="Estimated targets">
        <Code>{listIds(result.estimatedTargets)}</Code>
      </Fact>
      <Fact label="Actual targets">
        <Code>{listIds(result.targets)}</Code>
      </Fact>
      <Fact label="Mismatch">{result.mismatch ? <strong className="text-warn">yes</strong> : 'no'}</Fact>
      <ScrollingList>
        {result.results.map(({ expansion_id, ok, message, raw_summary }) => (
          <li key={expansion_id}>
            <p className={ok ? 'text-ink' : 'text-bad'}>
              {ok ? '✓' : '✗'} {expansion_id} — {message}
            </p>
            {result.kind === 'prices' && raw_summary && <PriceOutcome summary={raw_summary} />}
          </li>
        ))}
      </ScrollingList>
    </FactBox>
  )
}

/**
 * Maps each label to a key in the raw summary. The order here is the order on screen, and a key
 * the summary lacks still gets its line, with a dash.
 */
const ID_LISTS = {
  'selected IDs': 'selected_card_ids',
  'processed IDs': 'processed_card_ids',
  'provider prices': 'provider_returned_prices_for',
  'newly raw': 'newly_raw_covered_card_ids',
  'newly graded': 'newly_graded_covered_card_ids',
  'already covered skipped': 'already_price_covered_skipped',
}

/**
 * The summary is a plain JSON record without known fields, so each value is read through listIds,
 * pickText or count instead of being rendered directly.
 */
function PriceOutcome({ summary }: { summary: JsonRecord }) {
  // Whatever pickNum can't read as a number is shown as 0, so a 0 here can also mean that the
  // field was absent.
  const count = (key: string) => pickNum(summary[key]) ?? 0
  return (
    <>
      <p>
        raw {count('raw_cards_before')}→{count('raw_cards_after')} · graded {count('graded_cards_before')}→
        {count('graded_cards_after')}
      </p>
      {Object.entries(ID_LISTS).map(([label, key]) => (
        <p key={key}>
          {label}: {listIds(summary[key])}
        </p>
      ))}
      <p>
        price rows inserted {count('price_rows_inserted')} · updated {count('price_rows_updated')}
      </p>
      <p>
        mode: {pickText(summary.mode)} · endpoints: {listIds(summary.endpoints_called)}
      </p>
      <p>
        current price requests: {count('current_price_requests')} · price history requests:{' '}
        {count('price_history_requests')} · estimated credits: ~{count('estimated_credits')}
      </p>
    </>
  )
}

/**
 * The list is limited in height and scrolls on its own, so a long batch doesn't stretch the box.
 * Callers pass a single mapped array as the only child; adding a sibling would nest that array and
 * make the length check below count the wrong thing.
 */
function ScrollingList({ children }: { children: ReactNode[] }) {
  // An empty batch would otherwise leave a bare border and a tab stop with nothing to scroll.
  if (children.length === 0) return null
  return (
    <ul
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it
      tabIndex={0}
      className="scrollbar-thin mt-1 grid max-h-64 gap-2 overflow-y-auto border-line border-t pt-2"
    >
      {children}
    </ul>
  )
}
