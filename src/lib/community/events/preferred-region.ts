import { useEffect, useState } from 'react'
import { browserText } from '@/lib/base/browser-store'
import { REGIONS } from './event-terms'

const store = browserText('holvane:preferred-region')

export function getPreferredRegion(): string {
  const region = store.read()
  return REGIONS.includes(region) ? region : 'all'
}

export function setPreferredRegion(region: string): void {
  store.tryWrite(region)
}

/** The value of a region picker. It starts with the last choice in any region picker of this browser. */
export function usePreferredRegion() {
  const [region, setRegion] = useState('all')
  useEffect(() => setRegion(getPreferredRegion()), [])

  function choose(next: string) {
    setRegion(next)
    setPreferredRegion(next)
  }

  return [region, choose] as const
}
