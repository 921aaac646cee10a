/*
 * Offers the controls for copying card images: two batch buttons and a table of failed copies with
 * a retry for each row. Both parts work on a mutation handed in by the parent, and the shape of
 * the request tells the kinds of run apart: an empty one syncs, retryFailed repeats the failures,
 * and ids names single cards. When both get the same mutation, a run started in one disables the
 * buttons of the other.
 */
import type { UseMutationResult } from '@tanstack/react-query'
import { ImageDownIcon, RotateCcwIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import type { CopyRequest } from '@/lib/providers/catalogue-imports/images/image-copy-action'
import { CardTable } from '../CardTable'
import { Code, ErrorLine } from '../cells'

/**
 * Only the parts of a mutation that are used here, so mutations with different results fit.
 */
type Copy = Pick<UseMutationResult<unknown, Error, CopyRequest>, 'isPending' | 'variables'> & {
  mutate: (request: CopyRequest) => void
}

/**
 * The batch number only appears in the label and isn't sent with the request.
 */
type CopyButtonsProps = { copy: Copy; batch: number; canSync?: boolean; canRetry: boolean }

export function CopyButtons({ copy, batch, canSync = true, canRetry }: CopyButtonsProps) {
  // The variables of the pending request show which button started it. With {} the sync button is
  // busy, with { retryFailed: true } the retry button is. With { ids: ['x'] } neither is busy, but
  // both are disabled.
  const isBatch = copy.isPending && !copy.variables?.ids
  const isRetrying = isBatch && Boolean(copy.variables?.retryFailed)
  const isSyncing = isBatch && !isRetrying
  return (
    <div className="flex flex-wrap gap-2 max-sm:*:grow">
      <Button
        variant="main"
        busy={isSyncing}
        busyLabel="Syncing…"
        disabled={!isSyncing && (copy.isPending || !canSync)}
        onClick={() => copy.mutate({})}
      >
        <ImageDownIcon aria-hidden /> Sync Missing Images ({batch})
      </Button>
      <Button
        busy={isRetrying}
        busyLabel="Retrying…"
        disabled={!isRetrying && (copy.isPending || !canRetry)}
        onClick={() => copy.mutate({ retryFailed: true })}
      >
        <RotateCcwIcon aria-hidden /> Retry Failed Images
      </Button>
    </div>
  )
}

type FailedCopy = { id: string; name: string; image_sync_error: string | null }

export function FailedCopies({ idTitle, rows, copy }: { idTitle: string; rows: FailedCopy[]; copy: Copy }) {
  return (
    <CardTable
      label="Failed syncs"
      rows={rows}
      keyOf={(row) => row.id}
      empty="No failed syncs."
      columns={[
        { title: idTitle, cell: (row) => <Code>{row.id}</Code> },
        { title: 'Name', kind: 'prose', cell: (row) => row.name },
        {
          title: 'Error',
          cell: (row) => (row.image_sync_error ? <ErrorLine message={row.image_sync_error} /> : '—'),
        },
        {
          title: 'Action',
          kind: 'controls',
          // Any pending run disables the retry of every row, since the rows share one mutation.
          cell: (row) => (
            <Button size="sm" disabled={copy.isPending} onClick={() => copy.mutate({ ids: [row.id] })}>
              Retry
            </Button>
          ),
        },
      ]}
    />
  )
}
