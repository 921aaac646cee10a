// Options for an admin's feedback on a scan. The keys are saved, the labels shown.

export const ACCURACY_LABELS = { accurate: 'Accurate', too_strict: 'Too Strict', too_lenient: 'Too Lenient' }

export const MISSED_LABELS = {
  whitening: 'Missed Whitening',
  dent: 'Missed Dent',
  scratch: 'Missed Scratch',
  surface_damage: 'Missed Surface Damage',
  tear: 'Missed Tear',
  edge_wear: 'Missed Edge Wear',
  corner_damage: 'Missed Corner Damage',
  centering: 'Missed Centering Issue',
}

export const FALSE_POSITIVE_LABELS = {
  whitening: 'False Whitening Detection',
  dent: 'False Dent Detection',
  scratch: 'False Scratch Detection',
  surface_damage: 'False Surface Detection',
}

export type Accuracy = keyof typeof ACCURACY_LABELS
export type MissedFlag = keyof typeof MISSED_LABELS
export type FalsePositiveFlag = keyof typeof FALSE_POSITIVE_LABELS

export const ACCURACY_OPTIONS = Object.keys(ACCURACY_LABELS) as Accuracy[]
export const MISSED_FLAGS = Object.keys(MISSED_LABELS) as MissedFlag[]
export const FALSE_POSITIVE_FLAGS = Object.keys(FALSE_POSITIVE_LABELS) as FalsePositiveFlag[]

export const MAX_NOTES_LENGTH = 2000

export const REVIEW_STATUSES = ['reviewed', 'ground_truth'] as const
export type ReviewStatus = (typeof REVIEW_STATUSES)[number]

export type PregradeFeedbackRecord = {
  id: string
  scanId: string
  /** Null once the reviewer's account is deleted. */
  reviewerId: string | null
  accuracy: Accuracy
  missedFlags: string[]
  falsePositiveFlags: string[]
  notes: string | null
  createdAt: string
}
