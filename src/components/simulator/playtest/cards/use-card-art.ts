import { useState } from 'react'
import type { NormalizedCard } from '@/lib/dozad-cards'

/** No `src` while there is no art or it has failed to load; another address gets its own try. */
export function useCardArt(data: NormalizedCard | undefined) {
  const [failed, setFailed] = useState<string>()
  const address = data?.imageUrl || data?.image || undefined
  return { src: address === failed ? undefined : address, onError: () => setFailed(address) }
}
