/*
 * Asks for confirmation before a bulk sync and lets the admin cap how many sets it covers. The
 * select's text is kept as state, turned into a limit on each render, and used both for the
 * dialog's wording and for the value given to `onConfirm`. The sync itself runs in the parent,
 * which reports back through `pending`.
 */
import { ZapIcon } from 'lucide-react'
import { useId, useState } from 'react'
import { SmallSelect } from '@/components/providers/SmallSelect'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Button } from '@/components/ui/button'

const LIMITS = [3, 5, 10]

type SyncAllLimitButtonProps = {
  activeCount: number
  pending: boolean
  /** Without a limit, the saved "Max sets per run" applies. */
  onConfirm: (limit: number | undefined) => void
}

export function SyncAllLimitButton({ activeCount, pending, onConfirm }: SyncAllLimitButtonProps) {
  const selectId = useId()
  // Option values are strings, so the state is one too. The start value must be one of `LIMITS` or
  // `all`.
  const [choice, setChoice] = useState('10')
  // "5" becomes 5 and "all" becomes `undefined`.
  const limit = choice === 'all' ? undefined : Number(choice)
  // This tests for a truthy limit, so `LIMITS` must not contain 0, which would be announced as
  // "all".
  const scope = limit ? `the next ${limit}` : 'all'
  return (
    <div className="flex items-center gap-2">
      <label htmlFor={selectId} className="text-ink-soft text-sm">
        Limit
      </label>
      <SmallSelect
        id={selectId}
        value={choice}
        disabled={pending}
        onChange={(event) => setChoice(event.target.value)}
      >
        {LIMITS.map((count) => (
          <option key={count} value={count}>
            Next {count}
          </option>
        ))}
        <option value="all">All ({activeCount})</option>
      </SmallSelect>
      <AlertDialog
        title="Sync All"
        description={`You are about to sync ${scope} active Gundam Yuyutei sets sequentially. This may take a few minutes. Continue?`}
        confirmLabel="Continue"
        danger={false}
        onConfirm={() => onConfirm(limit)}
        trigger={
          <Button size="sm" disabled={activeCount === 0} busy={pending} busyLabel="Sync All">
            <ZapIcon aria-hidden />
            Sync All
          </Button>
        }
      />
    </div>
  )
}
