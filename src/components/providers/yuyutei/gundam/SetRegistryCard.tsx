/*
 * Lists the registered Gundam sets with buttons to sync, edit or delete each one, and offers a
 * bulk sync in the card's header. The rows come from `setsQuery`; syncing and removing a single
 * set run here as mutations, while editing and the bulk sync are handed to the parent through
 * callbacks. The table and the card layout share one column list and one action renderer, so a
 * change to either shows in both.
 */
import { useQuery } from '@tanstack/react-query'
import { type Column, ColumnTable, RowFacts } from '@/components/providers/ColumnTable'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { formatTime } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Button } from '@/components/ui/button'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { removeSet, setsQuery, syncSet } from '@/lib/providers/yuyutei/gundam-queries'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { SyncAllLimitButton } from './SyncAllLimitButton'

/**
 * Sits between the Set and Actions columns in the table and feeds `RowFacts` in the card layout.
 * Sections use `||` where the counts use `??`: an empty list joins to an empty string, which must
 * also become a dash, while a count of 0 is a real value and stays.
 */
const SYNC_COLUMNS: Column<RegistrySet>[] = [
  { title: 'Last sync', kind: 'time', cell: (set) => <LastSync set={set} /> },
  { title: 'Tiles', kind: 'figure', cell: (set) => set.last_tiles_found ?? 0 },
  { title: 'Imported', kind: 'figure', cell: (set) => set.last_imported ?? 0 },
  { title: 'Failed', kind: 'figure', cell: (set) => set.last_failed ?? 0 },
  { title: 'Sections', kind: 'prose', cell: (set) => set.last_sections_detected?.join(', ') || '—' },
]

type SetRegistryCardProps = {
  onEdit: (set: RegistrySet) => void
  syncAllPending: boolean
  /**
   * Receives `undefined` when the admin picks all sets instead of a number.
   */
  onSyncAll: (limit: number | undefined) => void
}

export function SetRegistryCard({ onEdit, syncAllPending, onSyncAll }: SetRegistryCardProps) {
  const registry = useQuery(setsQuery())
  // One `sync` and one `remove` serve the whole table, so while a set is syncing, Sync Set is
  // disabled in every row, and likewise Delete during a removal.
  const sync = useConsoleAction(syncSet)
  const remove = useConsoleAction(removeSet)
  // Stays 0 until the registry has loaded, which keeps the Sync All button disabled. Inactive sets
  // don't count: 12 sets of which 2 are inactive give 10.
  const activeCount = registry.data?.sets.filter((set) => set.is_active).length ?? 0

  // Syncing sends the set's code and URL, removing sends only its row id, and editing passes the
  // whole row to the parent.
  const renderActions = (set: RegistrySet) => (
    <div className="flex gap-1.5 *:whitespace-nowrap *:px-2.5 max-md:*:flex-1 md:justify-end">
      <Button
        size="sm"
        variant="ghost"
        disabled={sync.isPending}
        onClick={() => sync.mutate({ setCode: set.set_code, url: set.yuyutei_url })}
      >
        Sync Set
      </Button>
      {/* Disabled while refetching: right after a save, the form would start from the old values. */}
      <Button size="sm" disabled={registry.isFetching} onClick={() => onEdit(set)}>
        Edit
      </Button>
      <AlertDialog
        title={`Remove ${set.set_code}?`}
        description="Stored prices are kept."
        confirmLabel="Remove"
        onConfirm={() => remove.mutateAsync(set.id)}
        trigger={
          <Button size="sm" disabled={remove.isPending}>
            Delete
          </Button>
        }
      />
    </div>
  )

  return (
    <ConsoleCard
      title="Gundam Set Registry"
      note="Sequential bulk sync available. Sync All runs sets one at a time and continues on per-set errors."
      actions={
        <SyncAllLimitButton activeCount={activeCount} pending={syncAllPending} onConfirm={onSyncAll} />
      }
    >
      <Loaded query={registry}>
        {({ sets }) => (
          <ColumnTable<RegistrySet>
            label="Sets"
            columns={[
              { title: 'Set', kind: 'prose', cell: (set) => <SetName set={set} /> },
              ...SYNC_COLUMNS,
              { title: 'Actions', kind: 'controls', cell: renderActions },
            ]}
            rows={sets}
            keyOf={(set) => set.id}
            empty="No sets yet. Add GD04 above to test."
            renderCard={(set) => (
              <>
                <SetName set={set} />
                <RowFacts columns={SYNC_COLUMNS} row={set} />
                {renderActions(set)}
              </>
            )}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * The name is optional and falls back to a dash. An inactive set is only marked here; its row
 * keeps all the actions.
 */
function SetName({ set }: { set: RegistrySet }) {
  return (
    <div className="text-ink-soft text-xs">
      <p>
        <span className="font-bold font-mono text-ink text-sm">{set.set_code}</span>
        {!set.is_active && ' (inactive)'}
      </p>
      <p>{set.set_name ?? '—'}</p>
      <a
        href={set.yuyutei_url}
        target="_blank"
        rel="noreferrer"
        className="touch-target relative whitespace-nowrap text-gold"
      >
        Open Yuyutei URL
      </a>
    </div>
  )
}

/**
 * A status other than `success` turns red. A missing status is not a failure, so it gets a dash in
 * the soft colour, as for a set that shows "Never".
 */
function LastSync({ set: { last_sync_at, last_sync_status: status } }: { set: RegistrySet }) {
  return (
    <>
      <p>{last_sync_at ? formatTime(last_sync_at) : 'Never'}</p>
      <p className={status && status !== 'success' ? 'text-bad text-xs' : 'text-ink-soft text-xs'}>
        {status ?? '—'}
      </p>
    </>
  )
}
