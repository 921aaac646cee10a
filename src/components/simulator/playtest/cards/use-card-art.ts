import { useState } from 'react'
import type { NormalizedCard } from '@/lib/dozad-cards'

/** Returns the card's art. Without art, or after it has failed to load, there is no `src`. */
export function useCardArt(data: NormalizedCard | undefined) {
  const [failed, setFailed] = useState<string>()
  const address = data?.imageUrl || data?.image || undefined
  return { src: address === failed ? undefined : address, onError: () => setFailed(address) }
}
