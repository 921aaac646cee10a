/*
 * Draws the audit cards for the Blocker and Trigger keywords. Both exported panels are thin
 * wrappers that pass a keyword, a wiring list and a draw function to KeywordAudit. That component
 * queries the card pool for its keyword and passes the cards to the draw function, which
 * summarizes them and returns tiles and breakdowns. The wiring table comes from constants, so it
 * is shown whatever state the query is in.
 */
import { useQuery } from '@tanstack/react-query'
import {
  CheckIcon,
  type LucideIcon,
  RefreshCwIcon,
  ShieldIcon,
  TriangleAlertIcon,
  ZapIcon,
} from 'lucide-react'
import { type ReactNode, useMemo } from 'react'
import { Block, Note } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { type Columns, column } from '@/lib/audits/frame/column'
import {
  keywordPoolQuery,
  type PoolCard,
  summarizeBlockers,
  summarizeTriggers,
} from '@/lib/audits/simulation-integrity/keyword-pools'
import { scoreOf } from '@/lib/audits/simulation-integrity/score'
import { BLOCKER_WIRING, TRIGGER_WIRING, type WiringRow } from '@/lib/audits/simulation-integrity/wiring'

/**
 * Limits the rows of the blocker issue table. The note under that table subtracts the same
 * constant, so the two must change together.
 */
const MAX_ISSUES = 50

/**
 * Keyed by the status of a wiring row. A new status needs an entry here, or its table cell has
 * nothing to show.
 */
const STATUS_BADGES = {
  wired: (
    <Badge tone="good">
      <CheckIcon aria-hidden />
      wired
    </Badge>
  ),
  gap: (
    <Badge tone="warn">
      <TriangleAlertIcon aria-hidden />
      gap (audit-only)
    </Badge>
  ),
}

const WIRING: Columns<WiringRow> = {
  Hook: column.prose('hook', { isBold: true }),
  Location: column.code(({ file, at }) => `${file} · ${at}`, { look: 'prose' }),
  Status: column.view(({ status }) => STATUS_BADGES[status]),
}

type KeywordAuditProps = {
  keyword: 'Blocker' | 'Trigger'
  icon: LucideIcon
  intro: string
  wiring: WiringRow[]
  /**
   * Pass a function whose identity is stable, such as one declared at module level. It is a
   * dependency of the useMemo in KeywordAudit, so an inline arrow would summarize the whole pool
   * again on every render.
   */
  drawPool: (cards: PoolCard[]) => ReactNode
}

function KeywordAudit({ keyword, icon, intro, wiring, drawPool }: KeywordAuditProps) {
  const { data: cards, error, isFetching, refetch } = useQuery(keywordPoolQuery(keyword))
  // An error from the last attempt is hidden while a new fetch runs. With no cards yet, that
  // brings back the loading note instead of leaving the old error up during the retry.
  const failure = isFetching ? null : error
  // Stays undefined until cards arrive, which React renders as nothing. The memo spares a new
  // summary when just the fetching state changes.
  const pool = useMemo(() => cards && drawPool(cards), [cards, drawPool])
  const refresh = (
    <Button size="sm" busy={isFetching} busyLabel="Refresh" onClick={() => refetch()}>
      <RefreshCwIcon aria-hidden />
      Refresh
    </Button>
  )
  // The error note and the pool do not exclude each other. When a refresh fails after an earlier
  // success, the query keeps its old data, so the error appears above the cards already loaded.
  return (
    <ReportCard title={`${keyword} Audit`} icon={icon} description={intro} actions={refresh}>
      {table(wiring, WIRING, { title: 'Engine Wiring' })}
      {failure && <Note tone="bad">Error: {failure.message}</Note>}
      {!cards && !failure && <Note>Loading {keyword.toLowerCase()} pool…</Note>}
      {pool}
    </ReportCard>
  )
}

/**
 * Takes pairs of name and count and draws them in the order given, so ['Red', 12] becomes the
 * badge "Red: 12". Names serve as React keys and must not repeat within one list.
 */
function Breakdown({ title, counts }: { title: string; counts: [string, number][] }) {
  return (
    <Block title={title}>
      <p className="flex flex-wrap gap-1.5 text-ink-soft text-sm">
        {counts.length === 0 && 'No data.'}
        {counts.map(([key, count]) => (
          <Badge key={key}>{`${key}: ${count}`}</Badge>
        ))}
      </p>
    </Block>
  )
}

/**
 * A null score is printed as 0%, so these tiles show a number even where scoreOf has none to give.
 */
const rate = (count: number, total: number) => `${scoreOf(count, total) ?? 0}%`

/**
 * The issue list drives three things: the red tile, the table and the note on hidden rows. With 53
 * issues the table is capped at 50 and the note says "+3 more rows hidden."; with none, both table
 * and note are left out.
 */
function renderBlockers(cards: PoolCard[]) {
  const { total, detected, issues, byColor, byCost } = summarizeBlockers(cards)
  return (
    <>
      <Tiles>
        <MetricCard label="[Blocker] cards" value={total} />
        <MetricCard label="Detected by engine" value={detected} />
        <MetricCard
          label="Missing power"
          value={issues.length}
          tone={issues.length > 0 ? 'bad' : undefined}
        />
        <MetricCard label="Detection rate" value={rate(detected, total)} />
      </Tiles>
      <Breakdown title="By color" counts={byColor} />
      <Breakdown title="By cost" counts={byCost} />
      {issues.length > 0 &&
        table(
          issues,
          { Code: column.code('code'), Name: 'name', Color: 'color', Cost: column.count('cost') },
          { title: 'Blockers missing power — battle resolution will fail', cap: MAX_ISSUES },
        )}
      {issues.length > MAX_ISSUES && <Note>+{issues.length - MAX_ISSUES} more rows hidden.</Note>}
    </>
  )
}

/**
 * Both rates divide by the total number of trigger cards, not by the detected ones, so the
 * auto-resolve rate also drops when detection does. The choice and unparsed tiles turn to a
 * warning from the first card on.
 */
function renderTriggers(cards: PoolCard[]) {
  const { total, detected, withText, auto, choice, unknown, byColor, byType } = summarizeTriggers(cards)
  return (
    <>
      <Tiles>
        <MetricCard label="[Trigger] cards" value={total} />
        <MetricCard label="Detected by engine" value={detected} />
        <MetricCard label="Auto-resolvable (AI-safe)" value={auto} />
        <MetricCard
          label="Choice-only (human or skip)"
          value={choice}
          tone={choice > 0 ? 'warn' : undefined}
        />
        <MetricCard label="Trigger text extracted" value={withText} />
        <MetricCard label="Unparsed text" value={unknown} tone={unknown > 0 ? 'warn' : undefined} />
        <MetricCard label="Detection rate" value={rate(detected, total)} />
        <MetricCard label="AI auto-resolve rate" value={rate(auto, total)} />
      </Tiles>
      <Breakdown title="By color" counts={byColor} />
      <Breakdown title="By type" counts={byType} />
      <Note>
        Auto-resolvable = trigger effect parses to deterministic steps the engine can apply without a choice
        (e.g. draw N, attach DON, deck → life). Choice-only = trigger needs a target/selection; the human
        resolves manually, the AI skips and logs the gap to the battle log.
      </Note>
    </>
  )
}

export function BlockerAuditPanel() {
  return (
    <KeywordAudit
      keyword="Blocker"
      icon={ShieldIcon}
      wiring={BLOCKER_WIRING}
      drawPool={renderBlockers}
      intro="Verifies the [Blocker] gameplay pipeline: declaration → optional blocker pick → rest → target redirect → counter step → battle resolution. Player and AI sides both wired in the Solo Playtest."
    />
  )
}

export function TriggerAuditPanel() {
  return (
    <KeywordAudit
      keyword="Trigger"
      icon={ZapIcon}
      wiring={TRIGGER_WIRING}
      drawPool={renderTriggers}
      intro="Verifies the [Trigger] pipeline: life taken → life card revealed → trigger checked → executed (auto for deterministic, choice dialog for human, deterministic-only for AI) → card routed to hand / trash / play."
    />
  )
}
