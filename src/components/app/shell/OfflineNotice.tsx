import { onlineManager } from '@tanstack/react-query'
import { useSyncExternalStore } from 'react'

/** Without a connection no query fails: each waits for it, and its page shows placeholders meanwhile. */
export function OfflineNotice() {
  const isOnline = useSyncExternalStore(
    (onChange) => onlineManager.subscribe(onChange),
    () => onlineManager.isOnline(),
    () => true,
  )
  if (isOnline) return null
  return (
    <p role="alert" className="bg-warn/13 px-4 py-2 text-center text-sm text-warn">
      No connection. The rest loads when it's back.
    </p>
  )
}
