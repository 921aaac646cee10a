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

/** Returns the reason that the seller reads. It is empty if "Other" is chosen without details. */
export function composeRejectionReason(preset: PresetReason, details: string): string {
  const written = details.trim()
  if (preset === 'Other') return written
  return written ? `${preset} \u2014 ${written}` : preset
}
