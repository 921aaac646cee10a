import { Code } from '@/components/providers/cells'
import { Button } from '@/components/ui/button'
import { STARTER_DECKS } from '@/data/starter-decks'
import { type StarterRun, useStarterRuns } from '@/lib/staff/card-upkeep/use-starter-runs'
import { MetadataResult, StarterSetsResult } from './metadata-results'
import { CoverageResult, ResolutionResult } from './name-results'

const BUTTONS: { run: StarterRun; label: string; busyLabel: string }[] = [
  { run: 'seed', label: 'Seed Starter Deck Cards', busyLabel: 'Working…' },
  { run: 'coverage', label: 'Audit Starter Deck Coverage', busyLabel: 'Audit Starter Deck Coverage' },
  { run: 'resolution', label: 'Audit Resolution Sources', busyLabel: 'Auditing…' },
  { run: 'metadata', label: 'Audit Gameplay Metadata Completeness', busyLabel: 'Auditing…' },
  { run: 'starterSets', label: 'Audit ST Metadata', busyLabel: 'Auditing…' },
  { run: 'st07', label: 'Seed ST07 Starter Metadata', busyLabel: 'Seeding…' },
]

export function StarterDecksTab() {
  const { results, running, start } = useStarterRuns()
  const { coverage, seed, resolution, metadata, st07, starterSets } = results
  return (
    <>
      <div className="grid gap-1 rounded-sm bg-ground p-3 text-ink-soft text-sm">
        <p>
          Treats <Code>STARTER_DECKS</Code> (Bandai-authoritative) as the source of truth for the{' '}
          {STARTER_DECKS.length} built-in decks and seeds <Code>dozad_cards</Code> so{' '}
          <Code>resolveDeck()</Code> resolves starter codes locally without calling the external API.
        </p>
        <p className="text-xs">Existing rows in dozad_cards (any source) are never overwritten.</p>
      </div>
      <div className="grid grid-cols-1 gap-2 sm:grid-cols-2">
        {BUTTONS.map(({ run, label, busyLabel }) => (
          <Button
            key={run}
            className="px-2 text-sm"
            busy={running.includes(run)}
            busyLabel={busyLabel}
            disabled={running.length > 0 && !running.includes(run)}
            onClick={() => start(run)}
          >
            {label}
          </Button>
        ))}
      </div>
      {coverage && <CoverageResult cards={coverage} seed={seed} />}
      {resolution && <ResolutionResult cards={resolution} />}
      {metadata && <MetadataResult cards={metadata} />}
      {st07 && (
        <p className="text-sm">
          Upserted {st07.upserted} ST07 row(s) with full gameplay metadata. Preserved {st07.preserved}{' '}
          admin-curated row(s).
        </p>
      )}
      {starterSets && <StarterSetsResult cards={starterSets} />}
    </>
  )
}
