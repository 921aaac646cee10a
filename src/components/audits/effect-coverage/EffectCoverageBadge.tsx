/*
 * Shows the coverage percentage of the latest scan as a badge, and nothing while there is no scan
 * data.
 */
import { useQuery } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { latestCoverageQuery } from '@/lib/audits/effect-coverage/coverage-badge-query'

export function EffectCoverageBadge() {
  const { data: scan } = useQuery(latestCoverageQuery())
  return scan && <Badge>{scan.coverage_pct}%</Badge>
}
