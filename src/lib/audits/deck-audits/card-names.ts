type Name = string | null | undefined

const squeezeBlanks = (text: string) => text.replace(/\s+/g, ' ').trim()

/** Keeps spaces, so "Monkey.D.Luffy" and "Monkey D. Luffy" differ. */
export const normalizeName = (name: Name) =>
  squeezeBlanks((name ?? '').toLowerCase().replace(/[.\-_'`"’]/g, ''))

export const normalizeNameForCompare = (name: Name) => (name ?? '').toLowerCase().replace(/[^a-z0-9]/g, '')

/** Removes remarks in parentheses. */
export function normalizeLabelForCompare(label: string) {
  return squeezeBlanks(
    label
      .toLowerCase()
      .replace(/\([^)]*\)/g, '')
      .replace(/[.\-_'`"!?]/g, ''),
  )
}

export const labelsMatch = (label: string, officialName: string) =>
  normalizeLabelForCompare(label) === normalizeLabelForCompare(officialName)

export const upperTrimmed = (text: Name) => (text ?? '').trim().toUpperCase()

/** Returns whether the texts differ once `form` has normalized them. Missing ones are ignored. */
export const disagree = (texts: Name[], form: (text: Name) => string) =>
  new Set(texts.filter(Boolean).map(form)).size > 1
