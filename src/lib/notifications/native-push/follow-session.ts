import type { AnyRouter } from '@tanstack/react-router'
import { supabase } from '@/lib/backend/supabase'
import { initNativePush, registerCurrentPushToken } from './native-push'

/** Registers the phone for the stored session and for every account that signs in later. Returns how to stop. */
export function followSessionWithPush(router: AnyRouter): () => void {
  let lastUserId: string | undefined
  const { data } = supabase.auth.onAuthStateChange((_event, session) => {
    const userId = session?.user.id
    const hasArrived = userId !== undefined && userId !== lastUserId
    lastUserId = userId
    if (!hasArrived) return
    // The auth client holds a lock while it reports an event, and every server function asks it for the token.
    setTimeout(() => {
      // The shell reports its token once. If it has already, that was for the account before.
      void registerCurrentPushToken()
      void initNativePush(router)
    }, 0)
  })
  return () => data.subscription.unsubscribe()
}
