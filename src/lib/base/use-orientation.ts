import { useSyncExternalStore } from 'react'

const landscape = () => window.matchMedia('(orientation: landscape)')

function subscribe(onChange: () => void) {
  const query = landscape()
  query.addEventListener('change', onChange)
  return () => query.removeEventListener('change', onChange)
}

export function useOrientation(): 'landscape' | 'portrait' {
  return useSyncExternalStore(
    subscribe,
    () => (landscape().matches ? 'landscape' : 'portrait'),
    () => 'portrait',
  )
}
