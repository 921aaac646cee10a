/*
 * Compares the Japanese source with what has been imported, and offers ways to fill the gaps. The
 * query's result feeds the counts and the list of watched sets. The alias backfill and the
 * children, such as the manual import, stand outside Loaded, so they stay usable while the source
 * is being checked or when that check fails.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code } from '@/components/providers/cells'
import { FactBox } from '@/components/providers/FactBox'
import { Loaded } from '@/components/providers/Loaded'
import { faults, Stats } from '@/components/providers/Stats'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import {
  backfillAliases,
  japaneseSourceQuery,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'

export function JapaneseSource({ children }: { children: ReactNode }) {
  // There are two kinds of failure. If the query itself fails, Loaded shows the error. If it
  // succeeds with a sourceError, that text appears between the counts and the watched sets.
  const source = useQuery(japaneseSourceQuery())
  // The count of missing watched sets is derived from the same list as the badges: with three
  // watched sets, one of them not in the source, it is 1 and red. The two badges are independent,
  // so a set can be both missing from the source and imported.
  return (
    <ConsoleCard
      title="Japanese Source Coverage (TCGdex)"
      note="TCGdex's Japanese catalog is community-maintained. Some recent Japanese sets may not be available yet — use Manual Import below to add a missing set."
    >
      <Loaded query={source} waiting="Checking source…">
        {({ sourceSetsDetected, importedSets, importedFromManual, sourceError, watched }) => (
          <>
            <Stats
              stats={[
                ['Source sets detected', sourceSetsDetected],
                ['Imported JP sets', importedSets, 'gold'],
                ['Imported manually', importedFromManual],
                faults('Watched sets missing', watched.filter((set) => !set.presentInSource).length),
              ]}
            />
            {sourceError && <p className="wrap-anywhere text-bad text-sm">Source error: {sourceError}</p>}
            <FactBox title="Watched sets">
              {watched.map(({ id, label, presentInSource, imported }) => (
                <p key={id} className="flex flex-wrap items-center gap-2">
                  <Code>{id}</Code> {label}
                  <Badge tone={presentInSource ? 'good' : 'warn'}>
                    {presentInSource ? 'in source' : 'missing from TCGdex'}
                  </Badge>
                  {imported && <Badge tone="good">imported</Badge>}
                </p>
              ))}
            </FactBox>
          </>
        )}
      </Loaded>
      <AliasBackfill />
      {children}
    </ConsoleCard>
  )
}

/**
 * Runs for all imported Japanese cards at once, so it takes no arguments. It also replaces what
 * was saved for single cards in AliasDialog.
 */
function AliasBackfill() {
  // Held in this component, so that a running backfill renders only this box again and not the
  // whole card.
  const backfill = useConsoleAction(backfillAliases)
  return (
    <FactBox title="English alias backfill">
      <p>
        Re-derive English search aliases for all imported JP cards (e.g. スピンロトム → Rotom). Run after
        expanding the JP→EN name map or importing new JP sets. This overwrites edited aliases, too.
      </p>
      <Button
        size="sm"
        className="mt-1.5 justify-self-start"
        busy={backfill.isPending}
        busyLabel="Backfilling…"
        onClick={() => backfill.mutate()}
      >
        <RefreshCwIcon aria-hidden /> Backfill aliases
      </Button>
    </FactBox>
  )
}
