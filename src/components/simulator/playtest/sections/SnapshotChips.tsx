import { XIcon } from 'lucide-react'
import { IconButton } from '@/components/ui/icon-button'
import { useDispatch, usePlaytest } from '../playtest-context'

export function SnapshotChips() {
  const dispatch = useDispatch()
  const snapshots = usePlaytest((state) => state.snapshots)
  if (snapshots.length === 0) return null
  return (
    <ul aria-label="Snapshots" className="scrollbar-thin flex gap-2 overflow-x-auto">
      {snapshots.map(({ id, label }) => (
        <li key={id} className="flex shrink-0 rounded-full border border-line">
          <button
            type="button"
            title="Restore snapshot"
            className="rounded-full pl-3.5 text-sm -outline-offset-2 hover:text-gold"
            onClick={() => dispatch({ type: 'restoreSnapshot', id })}
          >
            {label}
          </button>
          <IconButton
            label="Delete snapshot"
            className="rounded-full -outline-offset-2"
            onClick={() => dispatch({ type: 'deleteSnapshot', id })}
          >
            <XIcon />
          </IconButton>
        </li>
      ))}
    </ul>
  )
}
