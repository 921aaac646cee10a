import { onlineManager } from '@tanstack/react-query'
import { useSyncExternalStore } from 'react'

/**
 * Tells users that they are offline. Queries pause instead of failing, so pages would only show placeholders.
 */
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
