/*
 * Shows what the AI sides did in a run and offers the same data as a JSON file. Stored diagnostics
 * are normalised before the comparison and before the export. The details appear if the Hard AI
 * took part or the parent's override is on, and otherwise a hint explains how to show them.
 */
import { ActivityIcon } from 'lucide-react'
import { FileButtons } from '@/components/audits/frame/FileButtons'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Switch } from '@/components/ui/switch'
import type { AuditFile } from '@/lib/audits/frame/audit-files'
import { type Columns, column } from '@/lib/audits/frame/column'
import { normalizeAiDiagnostics } from '@/lib/audits/simulation-analytics/ai-diagnostics'
import type { AiAnalyticsReport } from '@/lib/audits/simulation-analytics/analytics-report'
import { type ComparisonRow, compareHardWithNormal } from '@/lib/audits/simulation-analytics/hard-vs-normal'
import { SideDiagnosticsView } from './SideDiagnosticsView'

const EXPORT: AuditFile<AiAnalyticsReport> = {
  label: 'Export',
  extension: 'json',
  name: ({ ts }) => `ai-diagnostics-${ts}`,
  // Picks out the fields that describe the run, so the rest of the report stays out of the file.
  // The default covers a report whose `diagnostics` is undefined, which then passes through the
  // same normalising step.
  write({ ts, matchupLabel, totalGames, playerAiProfile, enemyAiProfile, diagnostics = {} }) {
    const run = { ts, matchupLabel, totalGames, playerAiProfile, enemyAiProfile }
    return JSON.stringify({ ...run, diagnostics: normalizeAiDiagnostics(diagnostics) }, null, 2)
  },
  savedText: 'Exported diagnostics',
}

/**
 * Colours by the number in `difference`, while the cell prints `delta`. So 3 is good, -3 is bad
 * and 0 is neutral.
 */
function toneOf({ difference }: ComparisonRow) {
  if (difference === 0) return 'neutral'
  return difference > 0 ? 'good' : 'bad'
}

const COMPARISON_COLUMNS: Columns<ComparisonRow> = {
  Metric: 'label',
  'Hard AI': column.count('hard'),
  'Normal AI': column.count('normal'),
  Δ: column.count('delta', { tone: toneOf }),
}

export type AiDiagnosticsSectionProps = {
  report: AiAnalyticsReport
  /** Shows the diagnostics even if neither side used the Hard AI. */
  showOverride: boolean
  /**
   * The parent holds the state of the switch. Unless it passes the new value back as
   * `showOverride`, the switch does not move.
   */
  onToggle: (showOverride: boolean) => void
}

export function AiDiagnosticsSection({ report, showOverride, onToggle }: AiDiagnosticsSectionProps) {
  const stored = report.diagnostics
  // Without diagnostics the whole card is left out, including the switch and the export button.
  if (!stored) return null
  const diagnostics = normalizeAiDiagnostics(stored)
  // May give no result, and the comparison table is then omitted while both sides are still shown.
  const comparison = compareHardWithNormal(report, diagnostics)
  return (
    <ReportCard
      title="AI Diagnostics"
      icon={ActivityIcon}
      description="Decision analytics derived from trace data. Telemetry-only — does not affect gameplay or AI logic."
      actions={
        <div className="flex w-full items-center justify-between gap-3">
          <Switch
            label="Force show"
            checked={showOverride}
            onChange={({ target }) => onToggle(target.checked)}
          />
          <FileButtons files={[EXPORT]} report={report} />
        </div>
      }
    >
      {diagnostics.hardParticipated || showOverride ? (
        <>
          <SideDiagnosticsView side={stored.player} />
          <hr className="border-line" />
          <SideDiagnosticsView side={stored.enemy} />
          {comparison &&
            table(comparison, COMPARISON_COLUMNS, { title: 'Match Comparison · Hard vs Normal' })}
        </>
      ) : (
        <p className="text-ink-soft text-sm">
          Hard AI did not participate in this run. Enable "Force show" to view proxy diagnostics for the
          current sides.
        </p>
      )}
    </ReportCard>
  )
}
