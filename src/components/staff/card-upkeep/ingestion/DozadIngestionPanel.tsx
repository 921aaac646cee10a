import { useQuery } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Loaded } from '@/components/providers/Loaded'
import { Stats } from '@/components/providers/Stats'
import { Button } from '@/components/ui/button'
import type { SetCoverage } from '@/lib/providers/catalogue-imports/one-piece/set-coverage'
import { setCoverageQuery } from '@/lib/staff/card-upkeep/card-upkeep-queries'
import { BackfillBox, type BackfillForm } from './BackfillBox'
import { SetCoverageTable } from './SetCoverageTable'

export function DozadIngestionPanel() {
  const coverage = useQuery(setCoverageQuery())
  const [form, setForm] = useState<BackfillForm>({ setCode: 'OP13', from: '1', to: '130' })
  // Goes beyond the highest known number, since a set's last cards are its secret rares, which may be
  // missing.
  const pickSet = ({ set, maxNumber }: SetCoverage) =>
    setForm({ setCode: set, from: '1', to: String(Math.max(130, (maxNumber ?? 0) + 30)) })
  return (
    <ConsoleCard
      title="One Piece card ingestion"
      note="Audit canonical card coverage and pull missing rows directly from the official DOZAD API. Manga rares and alt arts are preserved as separate variants."
      actions={
        <Button size="sm" busy={coverage.isFetching} onClick={() => coverage.refetch()}>
          <RefreshCwIcon aria-hidden /> Re-audit
        </Button>
      }
    >
      {!coverage.isLoadingError && <Totals sets={coverage.data} />}
      <BackfillBox form={form} onChange={setForm} />
      <Loaded query={coverage} waiting="Auditing…">
        {(sets) => <SetCoverageTable sets={sets} onPick={pickSet} />}
      </Loaded>
    </ConsoleCard>
  )
}

/** Shows dashes until the sets have loaded. */
function Totals({ sets }: { sets?: SetCoverage[] }) {
  const sum = (countOf: (set: SetCoverage) => number) =>
    sets?.reduce((total, set) => total + countOf(set), 0) ?? '—'
  const missing = sum((set) => set.missingCount)
  return (
    <Stats
      stats={[
        ['Total cards', sum((set) => set.rows)],
        ['Sets present', sets?.length ?? '—'],
        ['Sets w/ images', sum((set) => Number(set.withImage > 0))],
        ['Missing numbers', missing, Number(missing) > 0 && 'bad'],
      ]}
    />
  )
}
