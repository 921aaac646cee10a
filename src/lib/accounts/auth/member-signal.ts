let member = new AbortController()

/**
 * Returns a signal that aborts when the current member is no longer signed in: signed out here, in another
 * tab or on another device, or replaced by another member. Requests started in their name must not continue
 * as a visitor or as the next member.
 */
export const memberSignal = () => member.signal

/** Aborts the current member's signal. Only for the auth context and tests. */
export function endMemberSignal() {
  const gone = member
  member = new AbortController()
  gone.abort(new Error('This was not saved, because you were signed out meanwhile.'))
}
