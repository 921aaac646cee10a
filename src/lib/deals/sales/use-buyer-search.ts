import { useEffect, useState } from 'react'
import type { Tables } from '@/lib/backend/database-types'
import { containsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { logQueryError } from '@/lib/base/log-query-error'

const PAUSE_MS = 250

export type Buyer = Pick<Tables<'profiles'>, 'id' | 'username' | 'display_name' | 'avatar_url' | 'verified'>

/** Returns the name to search for, or an empty string if the typed text is too short. */
export function toBuyerSearch(text: string): string {
  const name = text.trim().replace(/^@/, '')
  return name.length < 2 ? '' : name.replaceAll(/[",()\s]+/g, ' ').trim()
}

/** Finds members whose name contains the text, debounced. After a failed search, the earlier results stay. */
export function useBuyerSearch(text: string, sellerId: string) {
  const search = toBuyerSearch(text)
  const [found, setFound] = useState({ search: '', buyers: [] as Buyer[], hasFailed: false })

  useEffect(() => {
    if (!search) return setFound({ search, buyers: [], hasFailed: false })
    let isWanted = true
    const timer = setTimeout(async () => {
      const buyers = await findBuyers(search, sellerId).catch((error) =>
        logQueryError('mark-sold', 'buyers', error),
      )
      if (isWanted) setFound((earlier) => ({ search, buyers: buyers ?? earlier.buyers, hasFailed: !buyers }))
    }, PAUSE_MS)
    return () => {
      isWanted = false
      clearTimeout(timer)
    }
  }, [search, sellerId])

  return {
    buyers: search ? found.buyers : [],
    isSearching: search !== '' && search !== found.search,
    hasFailed: found.hasFailed,
  }
}

export async function findBuyers(search: string, sellerId: string): Promise<Buyer[]> {
  // At sign-up, members get their name as username, without accents, spaces and punctuation.
  const asUsername = search.normalize('NFD').replace(/[^\p{L}\p{N}_]/gu, '') || search
  const { data } = await supabase
    .from('profiles')
    .select('id, username, display_name, avatar_url, verified')
    .or(`${containsText('username', asUsername)},${containsText('display_name', search)}`)
    .neq('id', sellerId)
    // Lists "John P." before "John Paul"
    .order('display_name')
    .limit(8)
    .throwOnError()
  return data
}
