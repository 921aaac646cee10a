import type { CoverageOptions } from '@/lib/audits/effect-coverage/load-catalog'
import type { Audit } from '@/lib/audits/frame/audit'
import { koAudit } from './audits/ko-audit'
import { patternAudit } from './audits/pattern-audit'

export type TabAudit = Audit<CoverageOptions>

// The audits of the Effect Coverage tab. Each list is in the order of its buttons and of its sections.

const EFFECT_TEXT_AUDITS: TabAudit[] = [patternAudit, koAudit]

const DECK_AUDITS: TabAudit[] = []

const COMBAT_AUDITS: TabAudit[] = []

export const BUTTON_GROUPS = {
  'Effect Audits': [...EFFECT_TEXT_AUDITS, ...DECK_AUDITS],
  'Combat Audits': COMBAT_AUDITS,
}

export const SECTIONS = [...EFFECT_TEXT_AUDITS, ...COMBAT_AUDITS, ...DECK_AUDITS]
