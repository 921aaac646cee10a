import { groupBy } from '@/lib/base/group-by'

type CardRow = { code: string; image_url: string | null; rarity: string | null }

const LISTED_GAPS = 50

export type SetCoverage = ReturnType<typeof measureSet>

/** Measures how complete each set of the catalogue is. */
export function measureSets(cards: CardRow[]): SetCoverage[] {
  return [...groupBy(cards, ({ code }) => code.split('-')[0]!)]
    .map(([set, rows]) => measureSet(set, rows))
    .sort((a, b) => a.set.localeCompare(b.set, 'en'))
}

/** Promos and reprint sets don't use every number. */
const isSparseSet = (set: string) => set === 'P' || set.startsWith('PRB')

function measureSet(set: string, rows: CardRow[]) {
  const numbers = new Set(rows.flatMap(({ code }) => /^[^-]*-(\d+)/.exec(code)?.[1] ?? []).map(Number))
  const sorted = [...numbers].sort((a, b) => a - b)
  const maxNumber = sorted.at(-1) ?? null
  const sparse = isSparseSet(set)
  const lastExpected = sparse ? 0 : (maxNumber ?? 0)

  // One mistyped code can leave millions of gaps, so only the first ones are listed. `missingCount` is
  // calculated without listing them.
  const missingNumbers: number[] = []
  for (let number = 1; number <= lastExpected && missingNumbers.length < LISTED_GAPS; number++) {
    if (!numbers.has(number)) missingNumbers.push(number)
  }
  return {
    set,
    rows: rows.length,
    uniqueCards: numbers.size,
    duplicateCount: rows.length - numbers.size,
    withImage: rows.filter((row) => row.image_url).length,
    withRarity: rows.filter((row) => row.rarity).length,
    minNumber: sorted[0] ?? null,
    maxNumber,
    sparse,
    missingNumbers,
    missingCount: lastExpected - sorted.filter((number) => number >= 1 && number <= lastExpected).length,
  }
}
