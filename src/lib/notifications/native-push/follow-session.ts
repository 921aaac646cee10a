import type { AnyRouter } from '@tanstack/react-router'
import { supabase } from '@/lib/backend/supabase'
import { initNativePush, registerCurrentPushToken } from './native-push'

/**
 * Registers the phone for the saved session's account and for every account that signs in later. Returns a
 * function that stops this.
 */
export function followSessionWithPush(router: AnyRouter): () => void {
  let lastUserId: string | undefined
  const { data } = supabase.auth.onAuthStateChange((_event, session) => {
    const userId = session?.user.id
    const hasArrived = userId !== undefined && userId !== lastUserId
    lastUserId = userId
    if (!hasArrived) return
    // The auth client holds a lock during this callback, and server functions need that lock to get the
    // token. So they are called after the callback.
    setTimeout(() => {
      // The shell reports its token only once. If it already did so, the token was registered for the
      // previous account.
      void registerCurrentPushToken()
      void initNativePush(router)
    }, 0)
  })
  return () => data.subscription.unsubscribe()
}
