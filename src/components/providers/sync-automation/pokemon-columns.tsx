/*
 * Holds table columns and a move button for lists of sets. The columns are plain objects that only
 * format a row, while the button is a component, since it runs an action.
 */
import { Button } from '@/components/ui/button'
import { moveSet } from '@/lib/providers/sync-automation/automation-queries'
import type { ListedSet } from '@/lib/providers/sync-automation/set-filter'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import type { SetLane } from '@/lib/sync-automation-shared'
import type { Column } from '../ColumnTable'
import { formatTime, NameWithId } from '../cells'

export const NAMED_SET: Column<ListedSet> = {
  title: 'Set',
  kind: 'prose',
  // A set without a name is shown by its id.
  cell: (set) => <NameWithId name={set.name ?? set.expansion_id} id={set.expansion_id} />,
}

export const LANGUAGE: Column<{ language_code?: string | null }> = {
  title: 'Lang',
  // Uses || so that an empty code also becomes a dash; "ja" becomes "JA".
  cell: (set) => set.language_code?.toUpperCase() || '—',
}

export const LAST_SYNC: Column<ListedSet> = {
  title: 'Last sync',
  kind: 'time',
  // The older lane keeps its own sync time, so the set's lane decides which of the two is shown.
  cell: (set) =>
    formatTime(set.sync_lane === 'older' ? set.last_auto_price_sync_at_older : set.last_auto_price_sync_at),
}

/**
 * Each button owns its action, so moving one set doesn't make the others busy.
 */
export function MoveButton({ set, lane, label }: { set: ListedSet; lane: SetLane; label: string }) {
  const move = useConsoleAction(moveSet)
  return (
    <Button
      size="sm"
      busy={move.isPending}
      onClick={() => move.mutate({ expansionId: set.expansion_id, lane })}
    >
      {label}
    </Button>
  )
}
