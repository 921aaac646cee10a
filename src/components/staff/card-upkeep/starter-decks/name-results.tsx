import { Note } from '@/components/audits/frame/blocks'
import { faults, Stats } from '@/components/providers/Stats'
import type { CoverageRow, ResolutionRow } from '@/lib/staff/card-upkeep/starter-audits'
import { Verdict } from '../parts'
import { StarterTable } from './StarterTable'

type CoverageResultProps = { cards: CoverageRow[]; seed?: { inserted: number; skipped: number } }

export function CoverageResult({ cards, seed }: CoverageResultProps) {
  const present = cards.filter(({ row }) => row).length
  const percent = Math.round((present / Math.max(cards.length, 1)) * 100)
  return (
    <>
      <Stats
        stats={[
          ['Starter deck cards', cards.length],
          ['Found in dozad_cards', present],
          faults('Missing', cards.length - present),
          ['Coverage', `${percent}%`, percent < 100 && 'bad'],
        ]}
      />
      {seed && (
        <p className="text-sm">
          Inserted {seed.inserted} new card(s). Skipped {seed.skipped} existing record(s) (admin-owned rows
          preserved).
        </p>
      )}
      <StarterTable
        label="Starter deck coverage"
        cards={cards}
        columns={[
          { title: 'Bandai name', kind: 'prose', cell: (card) => card.name },
          { title: 'Deck', kind: 'prose', cell: (card) => card.deck },
          { title: 'dozad_cards name', kind: 'prose', cell: ({ row }) => row?.name ?? '—' },
          { title: 'Source', cell: ({ row }) => row?.source ?? '—' },
          {
            title: 'Status',
            cell: ({ row }) => <Verdict ok={Boolean(row)}>{row ? 'Present' : 'Missing'}</Verdict>,
          },
        ]}
      />
    </>
  )
}

const isOurs = ({ source }: ResolutionRow) => source === 'override' || source === 'dozad_cards'

export function ResolutionResult({ cards }: { cards: ResolutionRow[] }) {
  const count = (source: ResolutionRow['source']) => cards.filter((card) => card.source === source).length
  return (
    <>
      <Stats
        stats={[
          ['Cards audited', cards.length],
          ['override', count('override')],
          ['dozad_cards', count('dozad_cards')],
          faults('external_api', count('external_api')),
          faults('unresolved', count('none')),
        ]}
      />
      {cards.length > 0 && cards.every(isOurs) ? (
        <Note tone="good">
          PASS — 100% of starter deck cards resolve from override + dozad_cards (0 from external_api).
        </Note>
      ) : (
        <Note tone="bad">
          FAIL — {count('external_api')} card(s) fall through to external_api, {count('none')} unresolved. Run
          "Seed Starter Deck Cards" to fix.
        </Note>
      )}
      <StarterTable
        label="Resolution sources"
        cards={cards}
        columns={[
          { title: 'Resolved name', cell: (card) => card.resolvedName ?? '—' },
          { title: 'Source', cell: (card) => <Verdict ok={isOurs(card)}>{card.source}</Verdict> },
          { title: 'Deck', cell: (card) => card.deck },
        ]}
      />
    </>
  )
}
