/*
 * Lists what went wrong in a batch of games, one section per kind of issue. Issues are collected
 * from the batch by kind, and repeats are merged before they are counted and listed. Plays that
 * were filtered out take another path: they are read from each game's play audit and keep their
 * repeats. A section without entries disappears along with its heading.
 */
import {
  BanIcon,
  DatabaseIcon,
  FilterIcon,
  HandIcon,
  type LucideIcon,
  PuzzleIcon,
  TriangleAlertIcon,
} from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import type { SimIssue } from '@/lib/dozad-test-runner/game-records'
import type { BatchResult } from '@/lib/dozad-test-runner/run-batch'
import { collect, dedupe } from '@/lib/simulator/playtest/diagnostics/batch-report'
import { NumberedList, ReportPart } from './report-parts'

/**
 * Both limits cut the lists and not the headings, which count the full arrays: 20 unique issues
 * give "(20)" above a list limited to 8.
 */
const SHOWN_ISSUES = 8
const SHOWN_PLAYS = 12

export function IssueGroups({ batch }: { batch: BatchResult }) {
  return (
    <>
      <IssueGroup title="Illegal Actions" icon={BanIcon} issues={collect(batch, 'illegal_action')} />
      <FilteredPlayAudit batch={batch} />
      <IssueGroup title="Manual Prompts Required" icon={HandIcon} issues={collect(batch, 'manual_prompt')} />
      <IssueGroup
        title="Missing Effect Patterns"
        icon={PuzzleIcon}
        issues={collect(batch, 'missing_pattern')}
        showsPattern
      />
      <IssueGroup
        title="Parser Warnings"
        icon={TriangleAlertIcon}
        issues={collect(batch, 'partial_effect_warning')}
        showsPattern
      />
      <IssueGroup
        title="Stoppage / Database Misses"
        icon={DatabaseIcon}
        issues={collect(batch, 'stoppage')}
      />
    </>
  )
}

type IssueGroupProps = { title: string; icon: LucideIcon; issues: SimIssue[]; showsPattern?: boolean }

/**
 * The heading counts issues after merging, so it can be lower than the batch's own totals.
 * `showsPattern` adds the pattern badge, and even then just for issues that carry a pattern type.
 */
function IssueGroup({ title, icon, issues, showsPattern }: IssueGroupProps) {
  const unique = dedupe(issues)
  if (unique.length === 0) return null
  return (
    <ReportPart title={`${title} (${unique.length})`} icon={icon}>
      <NumberedList items={unique} limit={SHOWN_ISSUES}>
        {({ card, cardCode, phase, reason, expected, patternType }) => (
          <>
            {card && <b>{card} </b>}
            {cardCode && `(${cardCode}) `}
            {phase && <span className="text-xs uppercase">[{phase}] </span>}
            {reason} {expected && <i>→ {expected} </i>}
            {showsPattern && patternType && <Badge>{patternType}</Badge>}
          </>
        )}
      </NumberedList>
    </ReportPart>
  )
}

/**
 * Joins the filtered plays of the games in order. Nothing is merged, so a candidate recorded in
 * three places counts three times.
 */
function FilteredPlayAudit({ batch }: { batch: BatchResult }) {
  const plays = batch.games.flatMap(({ playAudit }) => playAudit.filtered)
  if (plays.length === 0) return null
  return (
    <ReportPart title={`Filtered Play Candidates (${plays.length})`} icon={FilterIcon}>
      <NumberedList items={plays} limit={SHOWN_PLAYS}>
        {({ card, cost, activeDon, reason, source }) => (
          <>
            <b>{card}</b> Cost {cost} · Active DON {activeDon} · {reason} [{source}]
          </>
        )}
      </NumberedList>
    </ReportPart>
  )
}
