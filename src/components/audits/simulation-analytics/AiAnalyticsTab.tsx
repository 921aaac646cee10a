/*
 * Stacks six audit panels in a single column. They receive no props and share no state through
 * this component, so their order here decides only where they appear.
 */
import { CardHydrationAuditPanel } from '@/components/audits/simulation-integrity/CardHydrationAuditPanel'
import {
  BlockerAuditPanel,
  TriggerAuditPanel,
} from '@/components/audits/simulation-integrity/KeywordAuditPanels'
import { ResolverParityPanel } from '@/components/audits/simulation-integrity/ResolverParityPanel'
import { AiAnalyticsPanel } from './analytics/AiAnalyticsPanel'
import { BenchmarkTournamentPanel } from './benchmark/BenchmarkTournamentPanel'

export function AiAnalyticsTab() {
  return (
    <div className="grid grid-cols-1 gap-3">
      <AiAnalyticsPanel />
      <CardHydrationAuditPanel />
      <BenchmarkTournamentPanel />
      <BlockerAuditPanel />
      <TriggerAuditPanel />
      <ResolverParityPanel />
    </div>
  )
}
