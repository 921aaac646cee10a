/*
 * Renders a report card with the cards that moved from Choice Required to Smart Auto, pattern by
 * pattern, with their estimated coverage gain. It keeps no state and derives its content from the
 * pattern audit passed in.
 */
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import { type PatternAudit, smartContributions } from '@/lib/audits/effect-coverage/audits/pattern-audit'
import { column } from '@/lib/audits/frame/column'

export function SmartAutoContributionsCard({ audit }: { audit: PatternAudit }) {
  // The rows and both totals come from one call, so the badge and description are based on the
  // same audit as the table. Gains get a plus sign and a percent sign here: 1.5 is shown as
  // "+1.5%".
  const { rows, totalMoved, totalGain } = smartContributions(audit)
  return (
    <ReportCard
      title="Smart Auto Contributions"
      badges={<Badge tone="violet">{totalMoved} cards moved</Badge>}
      description={`Choice Required → Smart Auto · est. coverage gain +${totalGain}%`}
    >
      {table(
        rows,
        {
          Pattern: column.code('label', { sub: (row) => row.patternName }),
          Cards: column.count('totalCards'),
          'Moved From Choice': column.count('smart', { tone: 'violet' }),
          'Coverage Gain': column.figure('gain', (gain) => `+${gain}%`),
        },
        {
          label: 'Smart Auto Contributions',
          note: 'Effects that auto-resolve at runtime when only one legal target exists. Weighted at 0.75 vs 1.0 for Fully Automated.',
          empty: 'No Smart Auto contributions detected. Run the pattern audit to populate.',
        },
      )}
    </ReportCard>
  )
}
