import { capitalize } from '@/lib/base/capitalize'

/** The condition codes that price providers use, in lower case. */
export const CONDITION_FULL: ReadonlyMap<string, { full: string; abbr: string }> = new Map([
  ['nm', { full: 'Near Mint', abbr: 'NM' }],
  ['lp', { full: 'Lightly Played', abbr: 'LP' }],
  ['mp', { full: 'Moderately Played', abbr: 'MP' }],
  ['hp', { full: 'Heavily Played', abbr: 'HP' }],
  ['dm', { full: 'Damaged', abbr: 'DM' }],
  ['dmg', { full: 'Damaged', abbr: 'DM' }],
  ['damaged', { full: 'Damaged', abbr: 'DM' }],
])

const separators = /[_-]+/g
const toTitleCase = (word: string) => capitalize(word.toLowerCase())

/** Returns the display name of a variant: "1st Edition Holofoil" for firstEditionHolofoil. */
export function formatVariantLabel(variant: string | null | undefined): string {
  const words = (variant ?? '')
    .replace(separators, ' ')
    .replace(/([a-z0-9])([A-Z])/g, '$1 $2')
    .trim()
  if (!words) return '—'
  return words
    .split(/\s+/)
    .map((word) => (word.toLowerCase() === 'first' ? '1st' : toTitleCase(word)))
    .join(' ')
}

export function formatConditionLabel(condition: string | null | undefined): string {
  const code = condition?.trim()
  if (!code) return '—'
  const known = CONDITION_FULL.get(code.toLowerCase())
  if (known) return `${known.full} (${known.abbr})`
  return code.replace(separators, ' ').split(' ').map(toTitleCase).join(' ')
}
