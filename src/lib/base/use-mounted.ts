import { useSyncExternalStore } from 'react'

const subscribe = () => () => {}

/** False on the server and while the browser takes over its page, then true: both must draw the same first frame. */
export function useMounted(): boolean {
  return useSyncExternalStore(
    subscribe,
    () => true,
    () => false,
  )
}
