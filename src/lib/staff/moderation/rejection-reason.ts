export const PRESET_REASONS = [
  'Missing timestamp photo',
  'Blurry image',
  'Wrong category',
  'Suspicious price',
  'Insufficient item details',
  'Possible stolen photo',
  'Other',
] as const

export type PresetReason = (typeof PRESET_REASONS)[number]

/** The text that the seller reads; empty while "Other" is chosen and nothing is written yet. */
export function composeRejectionReason(preset: PresetReason, details: string): string {
  const written = details.trim()
  if (preset === 'Other') return written
  return written ? `${preset} \u2014 ${written}` : preset
}
