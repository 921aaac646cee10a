import { CardHydrationAuditPanel } from '@/components/audits/simulation-integrity/CardHydrationAuditPanel'
import {
  BlockerAuditPanel,
  TriggerAuditPanel,
} from '@/components/audits/simulation-integrity/KeywordAuditPanels'
import { ResolverParityPanel } from '@/components/audits/simulation-integrity/ResolverParityPanel'

export function AiAnalyticsTab() {
  return (
    <div className="grid grid-cols-1 gap-3">
      <CardHydrationAuditPanel />
      <BlockerAuditPanel />
      <TriggerAuditPanel />
      <ResolverParityPanel />
    </div>
  )
}
