/*
 * Starts the two imports of a language's catalogue: the list of all sets, and the cards of one set
 * picked from that list. The button for the sets stands outside Loaded, so it can be used while
 * the list is loading, empty or failed. The picker below it depends on the stored sets, and asks
 * to import them first when there are none.
 */
import { useQuery } from '@tanstack/react-query'
import { DownloadIcon } from 'lucide-react'
import { useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Loaded } from '@/components/providers/Loaded'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'
import {
  catalogueSetsQuery,
  importSetCards,
  importSets,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import type { CatalogueLanguage } from '@/lib/providers/catalogue-imports/pokemon/pokemon-schemas'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { KeptChoice } from './KeptChoice'

export function CatalogueImports({ language }: { language: CatalogueLanguage }) {
  // An empty string means that no set is picked, and disables the card import. The choice stays
  // after an import, so the same set can be run again. It also outlives a change of language, when
  // KeptChoice adds an option for a set that the new list lacks.
  const [setId, setSetId] = useState('')
  const sets = useQuery(catalogueSetsQuery(language))
  // Each import has its own action, so that only the button that was clicked shows as busy. The
  // first takes just the language, the second also the set id.
  const setsImport = useConsoleAction(importSets)
  const cardsImport = useConsoleAction(importSetCards)
  return (
    <ConsoleCard
      title="Import / Backfill"
      note="Imports are idempotent — re-running upserts by stable card ID."
    >
      <Button
        variant="main"
        className="sm:justify-self-start"
        busy={setsImport.isPending}
        busyLabel="Importing sets…"
        onClick={() => setsImport.mutate(language)}
      >
        <DownloadIcon aria-hidden /> Import All Sets (catalog)
      </Button>
      <Loaded query={sets}>
        {(rows) => (
          <div className="grid grid-cols-1 items-end gap-2 sm:grid-cols-[1fr_auto]">
            <Field label="Import a specific set's cards">
              <Select value={setId} onChange={(event) => setSetId(event.target.value)}>
                <option value="">{rows.length > 0 ? 'Pick a set…' : 'Import sets first'}</option>
                <KeptChoice value={setId} among={rows.map((set) => set.set_id)} />
                {rows.map((set) => (
                  <option key={set.set_id} value={set.set_id}>
                    {set.name} ({set.set_id})
                  </option>
                ))}
              </Select>
            </Field>
            <Button
              busy={cardsImport.isPending}
              busyLabel="Importing…"
              disabled={!setId}
              onClick={() => cardsImport.mutate({ language, setId })}
            >
              <DownloadIcon aria-hidden /> Import Set Cards
            </Button>
          </div>
        )}
      </Loaded>
      <p className="text-ink-faint text-sm">
        Tip: import the sets catalog first, then pick individual sets to load card data. Use Card Images to
        backfill Holvane-hosted artwork.
      </p>
    </ConsoleCard>
  )
}
