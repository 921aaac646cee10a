import type { User } from '@supabase/supabase-js'
import { useSyncExternalStore } from 'react'

/**
 * Somebody is to sign in above the open page, because leaving it would cost what they have entered there: a visitor
 * whose form needs an account at its end, or a member whose session has ended.
 */
type SignInRequest = {
  /** Whose session has ended. */
  member?: User
  answer: Promise<boolean>
  settle: (isSignedIn: boolean) => void
}

let request: SignInRequest | null = null
const listeners = new Set<() => void>()

export const useSignInRequest = () =>
  useSyncExternalStore(
    subscribe,
    () => request,
    () => null,
  )

/** Tells whether they have signed in. */
export function askToSignIn(member?: User): Promise<boolean> {
  if (request) return request.answer
  let settle = (_isSignedIn: boolean) => {}
  const answer = new Promise<boolean>((resolve) => {
    settle = resolve
  })
  show({ member, answer, settle })
  return answer
}

export function closeSignInRequest(isSignedIn: boolean) {
  if (!request) return
  request.settle(isSignedIn)
  show(null)
}

/** For a dialog that can't be shown. A visitor presses their button again; the page of a member waits for them. */
export function dropVisitorRequest() {
  if (!request?.member) closeSignInRequest(false)
}

/** For what acts in the name of a member whose session has ended: it goes on when they are back. */
export async function waitForMember() {
  if (!request?.member || (await request.answer)) return
  throw new Error('Your session has ended. Please sign in again.')
}

function show(next: SignInRequest | null) {
  request = next
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
