import { TriangleAlertIcon } from 'lucide-react'
import { type Column, ColumnTable } from '@/components/providers/ColumnTable'
import { Badge } from '@/components/ui/badge'
import type { SetCoverage } from '@/lib/providers/catalogue-imports/one-piece/set-coverage'

const SHOWN_NUMBERS = 20

const COLUMNS: Column<SetCoverage>[] = [
  {
    title: 'Rows',
    kind: 'figure',
    cell: (set) => (
      <span title={`${set.uniqueCards} unique · ${set.duplicateCount} variants`}>{set.rows}</span>
    ),
  },
  { title: 'w/ Image', kind: 'figure', cell: (set) => `${set.withImage}/${set.rows}` },
  { title: 'w/ Rarity', kind: 'figure', cell: (set) => `${set.withRarity}/${set.rows}` },
  { title: 'Max #', kind: 'figure', cell: (set) => set.maxNumber ?? '—' },
  {
    title: 'Missing numbers',
    cell: (set) => (
      <span title={set.missingNumbers.join(', ')} className="block max-w-72 truncate text-ink-soft">
        {describeGaps(set)}
      </span>
    ),
  },
]

function describeGaps({
  sparse,
  uniqueCards,
  duplicateCount,
  missingCount,
  missingNumbers,
  maxNumber,
}: SetCoverage) {
  if (sparse)
    return `sparse · ${uniqueCards} unique cards${duplicateCount > 0 ? ` · ${duplicateCount} variants` : ''}`
  if (missingCount === 0) return `complete (up to #${maxNumber ?? '—'})`
  const numbers = missingNumbers.slice(0, SHOWN_NUMBERS).map((number) => String(number).padStart(3, '0'))
  return `${missingCount} missing: ${numbers.join(', ')}${missingCount > SHOWN_NUMBERS ? ' …' : ''}`
}

const isIncomplete = (set: SetCoverage) =>
  set.missingCount > 0 || set.withImage < set.rows || set.withRarity < set.rows

export function SetCoverageTable({
  sets,
  onPick,
}: {
  sets: SetCoverage[]
  onPick: (set: SetCoverage) => void
}) {
  const code: Column<SetCoverage> = {
    title: 'Set',
    cell: (set) => (
      <span className="flex items-center gap-1.5">
        {isIncomplete(set) && (
          <TriangleAlertIcon role="img" aria-label="Incomplete" className="size-4 shrink-0 text-warn" />
        )}
        <button
          type="button"
          className="touch-target relative font-semibold text-gold"
          onClick={() => onPick(set)}
        >
          {set.set}
        </button>
        {set.sparse && <Badge>promo</Badge>}
      </span>
    ),
  }
  return (
    <ColumnTable
      label="Coverage by set"
      className="max-h-96 [&_tr:has(.text-warn)_td]:bg-[color-mix(in_srgb,var(--color-warn)_5%,var(--color-surface))]"
      columns={[code, ...COLUMNS]}
      rows={sets}
      keyOf={(set) => set.set}
      empty="No card rows found."
    />
  )
}
