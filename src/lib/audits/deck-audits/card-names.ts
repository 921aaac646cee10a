type Name = string | null | undefined

const squeezeBlanks = (text: string) => text.replace(/\s+/g, ' ').trim()

/** Spaces count: "Monkey.D.Luffy" is not "Monkey D. Luffy". */
export const normalizeName = (name: Name) =>
  squeezeBlanks((name ?? '').toLowerCase().replace(/[.\-_'`"’]/g, ''))

/** Only letters and digits count. */
export const normalizeNameForCompare = (name: Name) => (name ?? '').toLowerCase().replace(/[^a-z0-9]/g, '')

/** Remarks in parentheses do not count. */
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

/** Whether the texts that are present differ once `form` is applied to them. */
export const disagree = (texts: Name[], form: (text: Name) => string) =>
  new Set(texts.filter(Boolean).map(form)).size > 1
