import { Note } from '@/components/audits/frame/blocks'
import type { Column } from '@/components/providers/ColumnTable'
import { faults, Stats } from '@/components/providers/Stats'
import type { GameplayField, MetadataRow } from '@/lib/staff/card-upkeep/starter-audits'
import { OneLine, Verdict } from '../parts'
import { StarterTable } from './StarterTable'

const COLUMNS: Column<MetadataRow>[] = [
  { title: 'Name', kind: 'prose', cell: ({ row, name }) => row?.name ?? name },
  { title: 'Type', cell: ({ row }) => row?.type ?? '—' },
  { title: 'Power', kind: 'figure', cell: ({ row }) => row?.power ?? '—' },
  { title: 'Cost', kind: 'figure', cell: ({ row }) => row?.cost ?? '—' },
  { title: 'Color', cell: ({ row }) => row?.color ?? '—' },
]

const hasGaps = (card: MetadataRow) => card.missing.length > 0

export function MetadataResult({ cards }: { cards: MetadataRow[] }) {
  const without = (field: GameplayField) => cards.filter((card) => card.missing.includes(field)).length
  const incomplete = cards.filter(hasGaps)
  return (
    <>
      <Stats
        stats={[
          ['Cards audited', cards.length],
          faults('Missing type', without('type')),
          faults('Missing power', without('power')),
          faults('Missing cost', without('cost')),
          faults('Missing color', without('color')),
          ['Missing counter', without('counter')],
          ['Missing effect', without('effect')],
        ]}
      />
      <Note>
        Bandai rows are authoritative for code + name. When any of type/power/cost/color is null,
        resolveDeck() merges gameplay metadata from the external API at lookup time — name and code are never
        overwritten. {incomplete.length} of {cards.length} row(s) currently rely on fallback.
      </Note>
      <StarterTable
        label="Incomplete cards"
        cards={incomplete}
        columns={[...COLUMNS, { title: 'Missing', cell: (card) => card.missing.join(', ') }]}
      />
    </>
  )
}

export function StarterSetsResult({ cards }: { cards: MetadataRow[] }) {
  const incomplete = cards.filter(hasGaps).length
  const hasPassed = cards.length > 0 && incomplete === 0
  return (
    <>
      <Stats
        stats={[
          ['ST cards audited', cards.length],
          ['Complete', cards.length - incomplete],
          faults('Incomplete', incomplete),
          ['Status', hasPassed ? 'PASS' : 'FAIL', !hasPassed && 'bad'],
        ]}
      />
      <Note>
        optcgapi does not index ST sets. ST-code metadata must live locally in dozad_cards. Run Seed ST07
        Starter Metadata to populate the ST07 starter deck.
      </Note>
      <StarterTable
        label="ST metadata"
        cards={cards}
        columns={[
          ...COLUMNS,
          { title: 'Counter', kind: 'figure', cell: ({ row }) => row?.counter ?? '—' },
          { title: 'Effect', cell: ({ row }) => <OneLine text={row?.effect ?? '—'} /> },
          {
            title: 'Status',
            cell: (card) => <Verdict ok={!hasGaps(card)}>{card.missing.join(', ') || 'Complete'}</Verdict>,
          },
        ]}
      />
    </>
  )
}
