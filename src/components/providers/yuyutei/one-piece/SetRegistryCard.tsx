/*
 * Lists the One Piece sets with their health, coverage and last sync, and lets the admin add,
 * edit, sync or remove them. `SetRegistryCard` loads the rows and starts the bulk sync, while the
 * actions for a single set live in `SetActions`, which works on its own. Each set can be drawn as
 * a table row from `COLUMNS` or as a `SetCard`; both are built from the same small components.
 */
import { useQuery } from '@tanstack/react-query'
import { ExternalLinkIcon, PencilIcon, PlusIcon, RefreshCwIcon, Trash2Icon } from 'lucide-react'
import { type Column, ColumnTable, RowFacts } from '@/components/providers/ColumnTable'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Loaded } from '@/components/providers/Loaded'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { cn } from '@/lib/base/cn'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { fromNow } from '@/lib/providers/yuyutei/console-texts'
import { removeSet, setsQuery, syncAllSets, syncSet } from '@/lib/providers/yuyutei/one-piece-queries'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { coveragePct, formatCoverage } from '@/lib/providers/yuyutei/set-health'
import { HealthBadge } from './HealthBadge'
import { SetDetailDialog } from './SetDetailDialog'
import { SetFormDialog } from './SetFormDialog'

/**
 * Kept apart from `COLUMNS` because `SetCard` shows these facts through `RowFacts`. A column added
 * here appears in both layouts.
 */
const HISTORY_COLUMNS: Column<RegistrySet>[] = [
  { title: 'Last Sync', kind: 'prose', cell: (set) => fromNow(set.last_sync_at) ?? 'Never' },
  {
    title: 'Coverage',
    kind: 'prose',
    // The colour and the text are both worked out from the same set, one from the percentage and
    // the other from the formatted coverage.
    cell: (set) => (
      <span className={cn('font-mono text-xs', coverageColor(coveragePct(set)))}>{formatCoverage(set)}</span>
    ),
  },
]

/**
 * Used by the table only. Anything added directly to this list must also be added to `SetCard` to
 * appear there.
 */
const COLUMNS: Column<RegistrySet>[] = [
  { title: 'Set', kind: 'prose', cell: (set) => <SetName set={set} /> },
  { title: 'URL', cell: (set) => <PageLink url={set.yuyutei_url} className="max-w-28" /> },
  { title: 'Status', cell: (set) => <SetStatus set={set} /> },
  ...HISTORY_COLUMNS,
  { title: 'Actions', kind: 'controls', cell: (set) => <SetActions set={set} /> },
]

/**
 * The limits are inclusive: 100 is good, 99.9 and 90 are a warning, and 89.9 is bad.
 */
function coverageColor(coverage: number | null) {
  // Must come first: null counts as 0 in a comparison, so an unknown coverage would end up in the
  // bad colour.
  if (coverage === null) return 'text-ink-soft'
  if (coverage >= 100) return 'text-good'
  return coverage >= 90 ? 'text-warn' : 'text-bad'
}

export function SetRegistryCard() {
  // Sync All Sets stays disabled until this has loaded at least one set.
  const registry = useQuery(setsQuery())
  const syncAll = useConsoleAction(syncAllSets)
  // Becomes the trigger of `SetFormDialog`. With no `initial` passed there, the dialog opens in
  // its adding mode.
  const addButton = (
    <Button size="sm">
      <PlusIcon aria-hidden />
      Add Set
    </Button>
  )
  return (
    <ConsoleCard
      title="One Piece Set Registry"
      actions={
        <>
          <SetFormDialog trigger={addButton} />
          <Button
            size="sm"
            variant="main"
            disabled={!registry.data?.sets.length}
            busy={syncAll.isPending}
            busyLabel="Sync All Sets"
            onClick={() => syncAll.mutate()}
          >
            <RefreshCwIcon aria-hidden />
            Sync All Sets
          </Button>
        </>
      }
    >
      <Loaded query={registry}>
        {({ sets }) => (
          <ColumnTable
            label="Sets"
            columns={COLUMNS}
            rows={sets}
            keyOf={(set) => set.id}
            renderCard={(set) => <SetCard set={set} />}
            empty={
              <>
                No sets registered yet. Click <b>Add Set</b>.
              </>
            }
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * Puts the name and status side by side and gives the link the full width, which is why it doesn't
 * loop over `COLUMNS`.
 */
function SetCard({ set }: { set: RegistrySet }) {
  return (
    <>
      <div className="flex items-start justify-between gap-2">
        <SetName set={set} />
        <SetStatus set={set} />
      </div>
      <PageLink url={set.yuyutei_url} />
      <RowFacts columns={HISTORY_COLUMNS} row={set} />
      <SetActions set={set} />
    </>
  )
}

function SetName({ set }: { set: RegistrySet }) {
  return (
    <div className="min-w-0">
      <div className="font-bold font-mono">{set.set_code}</div>
      <div className="break-words text-ink-soft text-xs">{set.set_name}</div>
    </div>
  )
}

/**
 * The visible address is cut off when it doesn't fit, so `title` carries it in full. The table
 * passes a maximum width through `className`, while the card lets the link use the space it has.
 * The icon doesn't shrink, so it stays visible beside a long address.
 */
function PageLink({ url, className }: { url: string; className?: string }) {
  return (
    <a
      href={url}
      title={url}
      target="_blank"
      rel="noreferrer noopener"
      className={cn('touch-target relative flex items-center gap-1 text-gold text-xs', className)}
    >
      <span className="truncate">{url}</span>
      <ExternalLinkIcon aria-hidden className="size-3.5 shrink-0" />
    </a>
  )
}

/**
 * Health and activity are independent, so an inactive set keeps its health badge and gets a second
 * one.
 */
function SetStatus({ set }: { set: RegistrySet }) {
  return (
    <div className="flex shrink-0 flex-wrap gap-1">
      <HealthBadge set={set} />
      {!set.is_active && <Badge>Inactive</Badge>}
    </div>
  )
}

/**
 * The hooks are called once for each set shown, so a running sync marks only its own button as
 * busy and other sets can be started meanwhile.
 */
function SetActions({ set }: { set: RegistrySet }) {
  const sync = useConsoleAction(syncSet)
  const remove = useConsoleAction(removeSet)
  // The details button must stay the first child: on narrow screens `first:me-auto` pushes it to
  // the start and leaves the icon buttons at the end. The details are fetched by set code, whereas
  // the edit form starts from the row passed to it, and removal goes by the row's id.
  return (
    <div className="flex items-center justify-end max-md:*:first:me-auto">
      <SetDetailDialog setCode={set.set_code} />
      <IconButton
        label="Sync now"
        busy={sync.isPending}
        onClick={() => sync.mutate({ setCode: set.set_code, url: set.yuyutei_url })}
      >
        <RefreshCwIcon />
      </IconButton>
      <SetFormDialog
        initial={set}
        trigger={
          <IconButton label="Edit">
            <PencilIcon />
          </IconButton>
        }
      />
      <AlertDialog
        title={`Remove ${set.set_code} from registry?`}
        description="Stored prices are kept."
        confirmLabel="Remove"
        onConfirm={() => remove.mutateAsync(set.id)}
        trigger={
          <IconButton label="Delete">
            <Trash2Icon />
          </IconButton>
        }
      />
    </div>
  )
}
