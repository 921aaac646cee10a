/*
 * Defines the possible automation results of a card with their labels and display tones. The
 * status type is derived from the list, and both records are keyed by it, so a status added to the
 * list must also get a label and a tone before the code compiles.
 */
import type { Tone } from '@/lib/audits/frame/tone'

export const AUTOMATION_STATUSES = [
  'fully',
  'partial',
  'smart',
  'supported_keyword',
  'manual',
  'unsupported',
  'none',
] as const

export type AutomationStatus = (typeof AUTOMATION_STATUSES)[number]

export const STATUS_LABEL: Record<AutomationStatus, string> = {
  fully: 'Fully Automated',
  partial: 'Partial',
  smart: 'Smart Auto',
  supported_keyword: 'Supported Keyword',
  manual: 'Parsed — Choice Required',
  unsupported: 'Unsupported',
  none: 'No Effect',
}

export const STATUS_COLOR: Record<AutomationStatus, Tone> = {
  fully: 'good',
  partial: 'warn',
  smart: 'violet',
  supported_keyword: 'teal',
  manual: 'info',
  unsupported: 'bad',
  none: 'neutral',
}

/** Includes "none": an effect text in which no timing was found isn't automated either. */
export const isUnsupported = (status: AutomationStatus) => status === 'unsupported' || status === 'none'
