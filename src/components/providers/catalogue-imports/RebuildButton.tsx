import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'

type RebuildButtonProps = { label: string; isFetching: boolean; refreshes: QueryKey }

/** Marks all queries under a key as stale, and refetches those in use. */
export function RebuildButton({ label, isFetching, refreshes }: RebuildButtonProps) {
  const queryClient = useQueryClient()
  return (
    <Button
      size="sm"
      busy={isFetching}
      busyLabel="Refreshing…"
      onClick={() => queryClient.invalidateQueries({ queryKey: refreshes })}
    >
      <RefreshCwIcon aria-hidden /> {label}
    </Button>
  )
}
