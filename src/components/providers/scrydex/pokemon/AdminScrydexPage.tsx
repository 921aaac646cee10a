/*
 * Puts together the Pokémon admin console and holds the state its parts share. The status query
 * decides whether the page counts as configured, and that flag goes to the cards and tabs that
 * start work. One expansion sync action and one history id are kept here because components in
 * different places of the page use them.
 */
import { useQuery } from '@tanstack/react-query'
import { TriangleAlertIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { toast } from '@/lib/base/toast'
import { statusQuery, syncExpansionCards } from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleFrame } from '../../ConsoleFrame'
import { ConsoleTabs } from '../../ConsoleTabs'
import { ApiStatusCard } from './ApiStatusCard'
import { BatchSyncCard } from './BatchSyncCard'
import { CatalogueTab } from './CatalogueTab'
import { CoverageTab } from './CoverageTab'
import { ImportedCardsTab } from './ImportedCardsTab'
import { HistoryTab, UnmatchedTab, WebhooksTab } from './LogTabs'
import { RawApiTestCard } from './RawApiTestCard'
import { SyncControls } from './SyncControls'

export function AdminScrydexPage() {
  const status = useQuery(statusQuery())
  // Also false while the status is loading or after its query has failed, so the page shows the
  // dry-run badge until a successful answer says otherwise.
  const configured = status.isSuccess && status.data.configured
  // Shared by SyncControls and CatalogueTab, so both see the same pending state and variables.
  const syncExp = useConsoleAction(syncExpansionCards)
  const [historyId, setHistoryId] = useState('')

  // Connects the Imported Cards tab to the input in SyncControls. It only fills in the id, and the
  // toast tells the user so, because that input sits outside the tab.
  function loadIntoHistory(scrydexId: string) {
    setHistoryId(scrydexId)
    toast.message(`Loaded ${scrydexId} into Price History input`)
  }

  const badge = configured ? (
    <Badge tone="good">Live</Badge>
  ) : (
    <Badge tone="warn">
      <TriangleAlertIcon aria-hidden />
      Dry-run mode
    </Badge>
  )
  return (
    <ConsoleFrame title="Pokémon Scrydex" backLabel="Back to Admin" badge={badge}>
      <ApiStatusCard configured={configured} />
      <SyncControls
        configured={configured}
        syncExp={syncExp}
        historyId={historyId}
        onHistoryIdChange={setHistoryId}
      />
      <RawApiTestCard />
      <BatchSyncCard configured={configured} />
      <ConsoleTabs
        tabs={[
          { label: 'Sync Coverage', content: <CoverageTab />, startsAfresh: true },
          { label: 'Expansion Catalog', content: <CatalogueTab configured={configured} syncExp={syncExp} /> },
          { label: 'Imported Cards', content: <ImportedCardsTab onUseInHistory={loadIntoHistory} /> },
          { label: 'Sync History', content: <HistoryTab /> },
          { label: 'Unmatched Cards', content: <UnmatchedTab /> },
          { label: 'Webhooks', content: <WebhooksTab /> },
        ]}
      />
    </ConsoleFrame>
  )
}
