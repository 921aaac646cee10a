/*
 * Stacks the cards of the sync console inside the shared frame, below a notice on what the syncs
 * leave alone. It passes no data down: each card takes no props, so cards can be reordered or
 * removed independently.
 */
import { Notice } from '@/components/ui/notice'
import { ConsoleFrame } from '../ConsoleFrame'
import { PokemonCard } from './PokemonCard'
import { GundamCard, OnePieceCard } from './RegistryCards'
import { RiftboundCard } from './RiftboundCard'

export function SyncAutomationPage() {
  return (
    <ConsoleFrame
      title="Sync Automation"
      intro="Admin-only overview of scheduled price/catalog syncs. Public pages always read the cached database — automation never blocks them."
    >
      <Notice>
        <p className="font-semibold">Safety guarantees</p>
        No price history, no vision/image recognition, no sealed products. On provider error, last-known-good
        cached data is preserved.
      </Notice>
      <OnePieceCard />
      <PokemonCard />
      <GundamCard />
      <RiftboundCard />
    </ConsoleFrame>
  )
}
