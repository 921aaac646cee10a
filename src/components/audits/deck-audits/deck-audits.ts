import type { Audit } from '@/lib/audits/frame/audit'
import { databaseIntegrityAudit } from './identity/database-integrity-audit'
import { evidenceAudit } from './identity/evidence-audit'
import { identityResolutionAudit } from './identity/identity-resolution-audit'
import { provenanceAudit } from './identity/provenance-audit'
import { repairPlanAudit } from './identity/repair-plan-audit'
import { labelVerificationAudit } from './lines/label-verification-audit'
import { sourceMappingAudit } from './lines/source-mapping-audit'
import { starterRepairAudit } from './lines/starter-repair-audit'
import { starterValidationAudit } from './lines/starter-validation-audit'
import { deckInitializationAudit } from './loading/deck-initialization-audit'
import { deckIntegrityAudit } from './loading/deck-integrity-audit'
import { deckLossAudit } from './loading/deck-loss-audit'
import { deckRealityAudit } from './loading/deck-reality-audit'
import { leaderClassificationAudit } from './loading/leader-classification-audit'

/** All deck audits, in the order of their buttons and sections. */
export const DECK_AUDITS: Audit[] = [
  deckInitializationAudit,
  deckIntegrityAudit,
  deckLossAudit,
  leaderClassificationAudit,
  sourceMappingAudit,
  starterRepairAudit,
  starterValidationAudit,
  databaseIntegrityAudit,
  provenanceAudit,
  deckRealityAudit,
  identityResolutionAudit,
  repairPlanAudit,
  evidenceAudit,
  labelVerificationAudit,
]
