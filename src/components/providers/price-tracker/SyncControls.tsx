/*
 * Gathers the sync buttons of the price provider: connection test and set list, operations on a
 * single card, and the raw probe. The card id belongs to the parent, which can fill it in from
 * another tab.
 */
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import {
  syncCard,
  syncHistory,
  syncPops,
  syncSets,
  testConnection,
  usePptAction,
} from '@/lib/providers/price-tracker/ppt-queries'
import { ConsoleCard } from '../ConsoleCard'
import { RawProbe } from './RawProbe'

export function SyncControls({
  cardId,
  onCardIdChange,
}: {
  /**
   * Controlled by the parent: typing only calls onCardIdChange, and the field changes once the new
   * value comes back as a prop.
   */
  cardId: string
  onCardIdChange: (id: string) => void
}) {
  const test = usePptAction(testConnection)
  const sets = usePptAction(syncSets)
  // Each key is both the button's label and its React key. The hooks run in the order written on
  // every render, so entries mustn't be added conditionally. Every action here takes the card id
  // as its only argument, which lets one loop draw all the buttons.
  const cardActions = {
    'Sync card': usePptAction(syncCard),
    'Sync price history': usePptAction(syncHistory),
    'Sync pop reports': usePptAction(syncPops),
  }
  // An empty card id disables the single card buttons, so none of them sends a request without an
  // id.
  return (
    <div className="grid grid-cols-1 gap-4">
      <ConsoleCard title="Connection & Catalog">
        <div className="flex flex-wrap gap-2">
          <Button size="sm" variant="ghost" busy={test.isPending} onClick={() => test.mutate()}>
            Test connection
          </Button>
          <Button size="sm" variant="main" busy={sets.isPending} onClick={() => sets.mutate()}>
            Sync sets
          </Button>
        </div>
      </ConsoleCard>
      <ConsoleCard title="Single Card Operations">
        <Input
          aria-label="Provider card ID"
          placeholder="Provider card ID (e.g. sv8-150)"
          value={cardId}
          onChange={(event) => onCardIdChange(event.target.value)}
        />
        <div className="flex flex-wrap gap-2">
          {Object.entries(cardActions).map(([label, action]) => (
            <Button
              key={label}
              size="sm"
              variant="ghost"
              disabled={!cardId}
              onClick={() => action.mutate(cardId)}
            >
              {label}
            </Button>
          ))}
        </div>
      </ConsoleCard>
      <RawProbe />
    </div>
  )
}
