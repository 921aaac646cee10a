/*
 * Stacks four simulator audit panels in one column, and passes no props or state between them, so
 * each works on its own.
 */
import { CardDatabaseCoveragePanel } from './CardDatabaseCoveragePanel'
import { CombatIntegrityAuditPanel } from './CombatIntegrityAuditPanel'
import { EffectAutomationCoveragePanel } from './EffectAutomationCoveragePanel'
import { MetadataIntegrityAuditPanel } from './MetadataIntegrityAuditPanel'

export function SimulatorAuditsTab() {
  return (
    <div className="grid grid-cols-1 gap-3">
      <CombatIntegrityAuditPanel />
      <MetadataIntegrityAuditPanel />
      <CardDatabaseCoveragePanel />
      <EffectAutomationCoveragePanel />
    </div>
  )
}
