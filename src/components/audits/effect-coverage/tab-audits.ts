/*
 * Collects the audits of one tab into lists that fix which audits appear and in what order. The
 * buttons and the sections are built from the same audit objects, which matters because the
 * runner's state is compared with an audit by identity: a copied object would never count as
 * running or finished.
 */
import { DECK_AUDITS } from '@/components/audits/deck-audits/deck-audits'
import { attackOutcomeAudit } from '@/components/audits/simulation-analytics/log-audits/attack-outcome-audit'
import { attackScoreAudit } from '@/components/audits/simulation-analytics/log-audits/attack-score-audit'
import { attackValidationAudit } from '@/components/audits/simulation-analytics/log-audits/attack-validation-audit'
import { combatResolutionAudit } from '@/components/audits/simulation-analytics/log-audits/combat-resolution-audit'
import { leaderDamageAudit } from '@/components/audits/simulation-analytics/log-audits/leader-damage-audit'
import type { CoverageOptions } from '@/lib/audits/effect-coverage/load-catalog'
import type { Audit } from '@/lib/audits/frame/audit'
import { keywordAudit } from './audits/keyword-audit'
import { keywordHeaderReclassAudit } from './audits/keyword-header-reclass-audit'
import { koAudit } from './audits/ko-audit'
import { patternAudit } from './audits/pattern-audit'
import { rootCauseAudit } from './audits/root-cause-audit'
import { timingAudit } from './audits/timing-audit'
import { timingDetectionAudit } from './audits/timing-detection-audit'
import { unknownTimingAudit } from './audits/unknown-timing-audit'
import { unsupportedAudit } from './audits/unsupported-audit'

/**
 * Every audit listed here takes the same options type, so one options object can start any of
 * them.
 */
export type TabAudit = Audit<CoverageOptions>

// The audits of the Effect Coverage tab. Each list is in the order of its buttons and of its sections.

export const EFFECT_TEXT_AUDITS: TabAudit[] = [
  patternAudit,
  koAudit,
  unsupportedAudit,
  timingAudit,
  keywordAudit,
  rootCauseAudit,
  timingDetectionAudit,
  unknownTimingAudit,
  keywordHeaderReclassAudit,
]

export const COMBAT_AUDITS: TabAudit[] = [
  attackScoreAudit,
  attackOutcomeAudit,
  combatResolutionAudit,
  leaderDamageAudit,
  attackValidationAudit,
]

/**
 * Deck audits share a group with the effect audits here, although their sections come last.
 */
export const BUTTON_GROUPS: Record<string, TabAudit[]> = {
  'Effect Audits': [...EFFECT_TEXT_AUDITS, ...DECK_AUDITS],
  'Combat Audits': COMBAT_AUDITS,
}

/**
 * An audit added to one of the three lists gets both a button and a section. The five combat
 * audits follow the nine effect audits.
 */
export const SECTIONS: TabAudit[] = [...EFFECT_TEXT_AUDITS, ...COMBAT_AUDITS, ...DECK_AUDITS]
