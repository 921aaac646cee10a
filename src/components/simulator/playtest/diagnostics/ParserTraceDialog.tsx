/*
 * Shows step by step how the parser treated one card's effect text, from the raw text through its
 * clauses to the final step kinds. The dialog replays the parse for the chosen row with the two
 * decks' lookups and draws the resulting trace in six stages. For the fifth stage, each clause
 * gets a box with its condition, its inner body and the patterns that were tried. The caller
 * controls opening: a non-null entry asks for a trace, and `onClose` is expected to clear it.
 */
import { type ReactNode, useMemo } from 'react'
import { Badge } from '@/components/ui/badge'
import { DialogBody } from '@/components/ui/dialog'
import type { DeckMap } from '@/lib/decks/library/deck-integrity'
import type { UnknownFamily } from '@/lib/simulator/effect-text/coverage'
import type { ClauseTrace } from '@/lib/simulator/effect-text/parse'
import type { PatternAttempt } from '@/lib/simulator/effect-text/patterns'
import { traceUnknownRow } from '@/lib/simulator/playtest/diagnostics/unknown-rows'
import { BoardDialog } from '../dialogs/BoardDialog'
import { NumberedList, type Tag, Tags } from './report-parts'

type ParserTraceDialogProps = {
  /**
   * Null keeps the dialog closed.
   */
  entry: UnknownFamily | null
  onClose: () => void
  playerLookups: DeckMap
  enemyLookups: DeckMap
}

export function ParserTraceDialog({ entry, onClose, playerLookups, enemyLookups }: ParserTraceDialogProps) {
  // The parse is replayed when the entry or one of the lookup maps is a different object, not on
  // every render of the parent. A caller that builds new maps each time would lose that saving.
  // With a null entry `&&` stops early and nothing is traced.
  const trace = useMemo(
    () => entry && traceUnknownRow(entry, playerLookups, enemyLookups),
    [entry, playerLookups, enemyLookups],
  )
  // Comes after `useMemo` so the hook runs on each render, open or closed. It also covers an entry
  // for which no trace was produced.
  if (!entry || !trace) return null
  const { timing, rawClauses, foldedClauses, clauseTraces, finalStepKinds } = trace
  // Stages follow the order of parsing, so the first one that looks wrong shows where to search.
  // The clause counts of stages 3 and 4 can be compared to see whether folding joined any clauses.
  // In stage 6 the kind `raw` gets the warning tone and other kinds the good one.
  return (
    <BoardDialog
      title={
        <>
          Parser Trace — {entry.card} <small className="font-mono font-normal">({entry.cardCode})</small>{' '}
          <small className="font-normal font-sans uppercase">[{timing}]</small>
        </>
      }
      description={trace.summary}
      className="sm:w-[min(48rem,calc(100vw-3rem))]"
      onClose={onClose}
    >
      <DialogBody tabIndex={0}>
        <TraceStage label="1. Raw effect text">
          <pre className="whitespace-pre-wrap font-mono text-xs">{trace.rawEffectText}</pre>
        </TraceStage>
        <TraceStage label={`2. Timing block [${timing}] ${trace.timingFound ? 'FOUND' : 'NOT FOUND'}`}>
          <pre className="whitespace-pre-wrap font-mono text-xs">{trace.timingBody || '(empty)'}</pre>
        </TraceStage>
        <TraceStage label={`3. Raw clauses after splitClauses (${rawClauses.length})`}>
          <NumberedList items={rawClauses}>{(clause) => clause}</NumberedList>
        </TraceStage>
        <TraceStage label={`4. After foldSearchSequence (${foldedClauses.length})`}>
          <NumberedList items={foldedClauses}>{(clause) => clause}</NumberedList>
        </TraceStage>
        <TraceStage label={`5. Per-clause parser attempts (${clauseTraces.length})`}>
          {clauseTraces.map((clause, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a clause is identified by its position
            <ClauseBox key={index} number={index + 1} trace={clause} />
          ))}
        </TraceStage>
        <TraceStage label="6. Final step kinds">
          {finalStepKinds.length > 0 ? (
            <Tags
              tags={finalStepKinds.map((kind) => ({ text: kind, tone: kind === 'raw' ? 'warn' : 'good' }))}
            />
          ) : (
            <i>No steps emitted.</i>
          )}
        </TraceStage>
      </DialogBody>
    </BoardDialog>
  )
}

function TraceStage({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div>
      <h3 className="mb-1 font-bold font-sans text-2xs text-ink-soft uppercase tracking-wide">{label}</h3>
      <div className="space-y-2 rounded-md border border-line bg-surface p-2.5 text-sm">{children}</div>
    </div>
  )
}

/**
 * A clause taken by the prerequisite parser shows one line in place of the pattern attempts, and
 * the "Accepted kind" line is then left out because that line already names the kind. The inner
 * body appears just when it differs from the clause, for example once a condition has been split
 * off.
 */
function ClauseBox({ number, trace }: { number: number; trace: ClauseTrace }) {
  const { clause, innerBody, conditionKind, acceptedKind, prereqChain, failureReason } = trace
  return (
    <div className="space-y-1 rounded-sm border border-line p-2">
      <p>
        <b className="font-semibold">Clause {number}:</b> {clause}{' '}
        {acceptedKind && <Badge tone="good">acceptedKind = {acceptedKind}</Badge>}
      </p>
      {conditionKind && (
        <p className="text-info">
          Condition extracted: [{conditionKind}] "{trace.conditionRaw}"
        </p>
      )}
      {innerBody !== clause && <p className="text-ink-soft">→ inner body: {innerBody}</p>}
      {prereqChain ? (
        <p className="text-good">✓ Handled by parsePrerequisiteClause → kind: {acceptedKind}</p>
      ) : (
        <Attempts attempts={trace.attempts} />
      )}
      {acceptedKind && !prereqChain && <p className="text-good">✓ Accepted kind: {acceptedKind}</p>}
      {failureReason && <p className="text-bad">✗ Failure: {failureReason}</p>}
    </div>
  )
}

/**
 * Matching and acceptance are counted apart, since a pattern can match and still be turned down.
 * With 12 attempts, 3 matches and 1 acceptance the line reads "tested: 12 · matched: 3 · accepted:
 * 1", and three tags follow. Attempts that matched nothing are counted but get no tag.
 */
function Attempts({ attempts }: { attempts: PatternAttempt[] }) {
  const matched = attempts.filter(({ matchedKind }) => matchedKind)
  const acceptedCount = attempts.filter(({ accepted }) => accepted).length
  return (
    <>
      <p className="text-ink-soft">
        Patterns tested: {attempts.length} · matched: {matched.length} · accepted: {acceptedCount}
      </p>
      {matched.length > 0 ? (
        <Tags tags={matched.map(tagOf)} />
      ) : (
        <p className="italic">No patterns matched this clause.</p>
      )}
    </>
  )
}

/**
 * Receives matched attempts alone, so `matchedKind` is set. An accepted attempt with index 4, kind
 * `draw` and confidence 0.9 gives "#4 draw (0.90) ✓"; a missing confidence prints as 0.00.
 */
function tagOf({ index, matchedKind, confidence = 0, accepted }: PatternAttempt): Tag {
  return {
    text: `#${index} ${matchedKind} (${confidence.toFixed(2)}) ${accepted ? '✓' : '✗'}`,
    tone: accepted ? 'good' : 'warn',
  }
}
